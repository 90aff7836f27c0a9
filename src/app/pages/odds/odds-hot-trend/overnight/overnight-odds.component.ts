/*
 * Loads the captures of one race and holds them for the template. A load starts when raceId
 * changes, when refreshes changes, or on db:updated; changes of the other inputs load nothing. All
 * three go through loadData, which uses a single LatestRequest and replaces captures as a whole.
 */
import {
  Component,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type HorseFavRequest, type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { type Capture } from '#app/providers/odds/odds-engine/overnight-odds';
import { LatestRequest } from '#app/util/latest-request';
import { OvernightOddsWinPlaceComponent } from './overnight-odds-win-place.component';

/** The odds of the hours before the race: how win and place came along, then each capture with all its pools. */
@Component({
  selector: 'overnight-odds',
  imports: [OvernightOddsWinPlaceComponent, TranslatePipe],
  templateUrl: './overnight-odds.component.html',
  styleUrl: './overnight-odds.component.scss',
})
export class OvernightOddsComponent implements OnChanges {
  private readonly odds = inject(OddsChangeProvider);

  @Input({ required: true }) raceId = -1;
  @Input({ required: true }) raceNum = 0;
  /** "YYYY-MM-DD HH:mm:ss" */
  @Input({ required: true }) raceDateTime = '';
  /** 0 key times, 1 the last 24 hours. */
  @Input() listingType = 0;
  /** 0 win, else place. */
  @Input() currentToggle = 0;
  @Input() isRaceEnded = false;
  /** Grows when the user asks for newer odds. */
  @Input() refreshes = 0;

  @Output() readonly showPopup = new EventEmitter<OddsPopupRequest>();
  @Output() readonly popover = new EventEmitter<HorseFavRequest>();

  protected readonly night = new LatestRequest();
  protected captures: readonly Capture[] = [];

  constructor() {
    whileShown().on('db:updated', () => this.loadData());
  }

  ngOnChanges({ raceId, refreshes }: SimpleChanges): void {
    const { oddsList } = this.odds;
    // A new race starts with what the engine already holds, if that is for the same race, and
    // otherwise with an empty list, so that figures of the former race don't stand under the new
    // one during the load. On a mere refresh the present captures stay until others arrive.
    if (raceId) this.captures = oddsList.raceId === this.raceId ? oddsList.captures : [];
    // Angular reports the first binding of raceId as a change too, so the first load also starts
    // here.
    if (raceId || refreshes) void this.loadData();
  }

  async loadData(): Promise<void> {
    await this.night.run(
      () => this.odds.loadOvernightOdds(this.raceId),
      ({ captures }) => (this.captures = captures),
    );
  }
}

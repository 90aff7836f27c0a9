/*
 * Has the engine fetch the overseas ratings whenever the race changes, and decides whether there
 * is a table to show for it. The answer is not kept here: `showOverseasWinPlace` reads the
 * engine's own list, and `load` follows the request.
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
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { OddsHotTrendTabs } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { HotTrendNoOddsComponent } from '../no-odds/no-odds.component';
import { OverseasOddsWinPlaceComponent } from './overseas-odds-win-place.component';

/** What the markets abroad think of a race, with what their signs mean. */
@Component({
  selector: 'overseas-odds',
  imports: [HotTrendNoOddsComponent, OverseasOddsWinPlaceComponent, TranslatePipe],
  templateUrl: './overseas-odds.component.html',
  styleUrl: './overseas-odds.component.scss',
})
export class OverseasOddsComponent implements OnChanges {
  protected readonly odds = inject(OddsChangeProvider);

  @Input({ required: true }) raceId = -1;
  @Input({ required: true }) raceNum = 0;
  /** "YYYY-MM-DD HH:mm:ss" */
  @Input({ required: true }) raceDateTime = '';
  @Input() isRaceEnded = false;

  @Output() readonly showPopup = new EventEmitter<OddsPopupRequest>();
  @Output() readonly popover = new EventEmitter<HorseFavRequest>();

  protected readonly OddsHotTrendTabs = OddsHotTrendTabs;
  protected readonly load = new LatestRequest();
  protected readonly currentYear = Util.getCurrentYear();
  /**
   * From best to worst. 'Best' gives the key `overseasLegendBest` and the image
   * `overseas-legend-best.svg`, so a new rating needs both.
   */
  protected readonly legend = ['Best', 'Good', 'Average', 'Bad'].map((rating) => ({
    text: `overseasLegend${rating}`,
    image: `./assets/imgs/overseas-legend-${rating.toLowerCase()}.svg`,
  }));

  ngOnChanges({ raceId }: SimpleChanges): void {
    // `raceId` is among the changes only when it was bound first or has a new value; a change of
    // the other inputs alone fetches nothing.
    if (raceId) void this.loadData();
  }

  /** Shows what the engine knows of the race at once, and the rest as it comes. */
  loadData(): Promise<unknown> {
    return this.load.run(
      () => this.odds.setAllOverseasOdds(this.raceId, true),
      () => undefined,
    );
  }

  /** Also for those who hide its result, to whom `isRaceEnded` says nothing. */
  protected get isOver(): boolean {
    // A race that the engine does not list counts as not over.
    return !!this.odds.races.find(({ RaceID }) => RaceID === this.raceId)?.IsOver;
  }

  protected showOverseasWinPlace(): boolean {
    const race = this.odds.overseasOddsAll[this.raceNum - 1];
    // The place in the list goes by race number, which races of different meetings share;
    // comparing the id keeps the ratings of another race off the screen. A race without horses
    // counts as having nothing to show.
    return race?.raceId === this.raceId && race.horses.length > 0;
  }
}

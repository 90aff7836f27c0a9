/*
 * Makes the columns and rows of a time grid from the captures of the night, for one pool at a
 * time. Everything shown comes from build(), which runs when an input changes, when the odds
 * settings change while the view is shown, and when ngDoCheck finds other runners in the list. A
 * tap on a figure goes out through showPopup, a tap on a runner through popover.
 */
import { Component, type DoCheck, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type HorseFavRequest, type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { TimeGridComponent } from '#app/components/odds/scrolling-time-grid/time-grid.component';
import {
  type TimeCellTap,
  type TimeColumn,
  type TimeRow,
} from '#app/components/odds/scrolling-time-grid/time-table';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { type Capture } from '#app/providers/odds/odds-engine/overnight-odds';
import { captureTime } from './capture-time';
import { listedCaptures, type OvernightCell, overnightRequest, overnightRows } from './overnight-lines';

/** The win or the place odds of the night, from capture to capture. */
@Component({
  selector: 'overnight-odds-win-place',
  imports: [TimeGridComponent],
  template: `
    <time-grid
      corner="timeBeforeRace"
      [columns]="columns"
      [rows]="rows"
      [isRaceEnded]="isRaceEnded"
      (cellTap)="oddsChangeClick($event)"
      (runnerTap)="popover.emit({ horse: $event })"
    />
  `,
  styles: `
    /* Six captures beside the names on a phone: back to twelve hours before the start. */
    time-grid {
      --least-column: 2.8125rem;
    }
  `,
})
export class OvernightOddsWinPlaceComponent implements OnChanges, DoCheck {
  private readonly odds = inject(OddsChangeProvider);
  private readonly translate = inject(TranslateService);

  /** The newest first. */
  @Input({ required: true }) captures: readonly Capture[] = [];
  /** By number less one; sometimes read anew, in place. */
  @Input({ required: true }) runners: readonly Runner[] = [];
  @Input({ required: true }) raceDateTime = '';
  /** 0 key times, 1 the last 24 hours. */
  @Input() listingType = 0;
  /** 0 win, else place. */
  @Input() currentToggle = 0;
  @Input() isRaceEnded = false;

  @Output() readonly showPopup = new EventEmitter<OddsPopupRequest>();
  @Output() readonly popover = new EventEmitter<HorseFavRequest>();

  protected columns: TimeColumn[] = [];
  protected rows: TimeRow<OvernightCell>[] = [];
  /**
   * A copy of the list last built from. The input array may be refilled in place, so holding on to
   * the array itself would reveal no difference.
   */
  private seen: readonly Runner[] = [];

  constructor() {
    // The limits that decide the marks come from the provider and not from an input, so
    // ngOnChanges does not hear of a change to them.
    whileShown().on('oddsSettings:update', () => this.build());
  }

  ngOnChanges(): void {
    this.build();
  }

  /** The engine reads its runners anew after a change of language, and once there is a result. */
  ngDoCheck(): void {
    const { runners, seen } = this;
    // Compares by identity: a replaced runner object leads to a rebuild, a changed field on the
    // same object does not. The lengths are needed too, since `some` finds nothing when [a, b] has
    // shrunk to [a]. After ngOnChanges the copy is already fresh, so the grid is not built twice.
    if (runners.length !== seen.length || runners.some((runner, i) => runner !== seen[i])) this.build();
  }

  protected oddsChangeClick({ cell, column, target }: TimeCellTap<OvernightCell>): void {
    const request = overnightRequest(cell?.line, target, column);
    // The request is null for a missing cell or one without odds, so a tap on "--" opens nothing.
    if (request) this.showPopup.emit(request);
  }

  private build(): void {
    const { odds, runners } = this;
    // The toggle counts from 0 and the pools from 1. The result picks both the captured figures
    // and the limits, which have to belong to the same pool.
    const pool = this.currentToggle === 0 ? 1 : 2;
    this.seen = [...runners];
    // Has to come before the rows are made: a figure is measured against the next capture in this
    // list, so with key times alone a move spans the captures left out.
    const captures = listedCaptures(this.captures, this.listingType);
    this.columns = captures.map(({ time }) => captureTime(time, this.raceDateTime, this.translate));
    // Cells are keyed by the same time strings as the columns, so both must come from the one
    // filtered list.
    this.rows = overnightRows(captures, runners, pool, odds.getUserOddSettings(pool, 1));
  }
}

/*
 * Lays out one capture of the night: win and place in one list, then quinella and quinella place
 * in tables that stand side by side where the width allows. An empty pair pool is left out with
 * its heading, and place depends on win, as the list appears only when oddW has entries. Requests
 * from the pair tables go straight out through showPopup, those from the list are first rewritten
 * by popup, and requests for the favourite popover pass unchanged.
 */
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { OddsListComponent } from '#app/components/odds/odds-list/odds-list.component';
import { type HorseFavRequest, type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { HotTrendQqpOddsTableComponent } from '#app/components/odds/pair-grid/hot-trend-qqp-odds-table.component';
import { type LastOdds } from '#app/model/last-odds';
import { type CaptureSection } from './capture-sections';
import { overnightRequest } from './overnight-lines';

/** All pools of one race at one time of the night. */
@Component({
  selector: 'overnight-odds-wpqqp',
  imports: [HotTrendQqpOddsTableComponent, OddsListComponent],
  template: `
    @if (odds.oddW.length) {
      <odds-list
        [oddsList]="odds.oddW"
        [oddsList2]="odds.oddP"
        [raceNum]="raceNum"
        [fromOvernight]="true"
        [isRaceEnded]="isRaceEnded"
        (favPopover)="popover.emit($event)"
        (showPopup)="popup($event)"
      />
    }
    <div class="pairs">
      @if (odds.oddQ.length) {
        <hot-trend-qqp-odds-table
          tableHeaderKey="quinella"
          [raceNum]="raceNum"
          [qqpOddsList]="odds.oddQ"
          (showPopup)="showPopup.emit($event)"
        />
      }
      @if (odds.oddQP.length) {
        <hot-trend-qqp-odds-table
          tableHeaderKey="quinellaPlace"
          [raceNum]="raceNum"
          [qqpOddsList]="odds.oddQP"
          (showPopup)="showPopup.emit($event)"
        />
      }
    </div>
  `,
  styles: `
    .pairs {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 22rem), 1fr));
      gap: 0 var(--space-3);
    }
  `,
})
export class OvernightOddsWpqqpComponent {
  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  @Input({ required: true }) odds!: CaptureSection;

  @Input() isRaceEnded = false;

  @Output() readonly showPopup = new EventEmitter<OddsPopupRequest>();
  @Output() readonly popover = new EventEmitter<HorseFavRequest>();

  /** The list asks as it does for live odds. */
  protected popup({ odds, target }: OddsPopupRequest): void {
    // The cast is not checked at run time, so this handler fits only odds-list; the pair tables
    // send requests that are ready to pass on. When overnightRequest gives nothing for the figure,
    // no event goes out and no popup is asked for.
    const request = overnightRequest(odds as LastOdds, target);
    if (request) this.showPopup.emit(request);
  }
}

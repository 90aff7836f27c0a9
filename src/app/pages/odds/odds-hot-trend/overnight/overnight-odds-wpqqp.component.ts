import { Component, EventEmitter, Input, Output } from '@angular/core';
import { type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { HotTrendQqpOddsTableComponent } from '#app/components/odds/pair-grid/hot-trend-qqp-odds-table.component';
import { type CaptureSection } from './capture-sections';

/** All pools of one race at one time of the night. */
@Component({
  selector: 'overnight-odds-wpqqp',
  imports: [HotTrendQqpOddsTableComponent],
  template: `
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
      gap: 0 var(--space-3);
    }

    @container (width >= 44rem) {
      .pairs {
        grid-template-columns: repeat(2, minmax(0, 1fr));
      }
    }
  `,
})
export class OvernightOddsWpqqpComponent {
  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  @Input({ required: true }) odds!: CaptureSection;

  @Output() readonly showPopup = new EventEmitter<OddsPopupRequest>();
}

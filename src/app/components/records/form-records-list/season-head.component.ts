/*
 * Draws the heading row of a season from a SeasonEntry and, where given, a Rest. The name of the
 * season comes first, then the ratings, then the rest pushed to the far end. A rest of 0 days
 * leaves out the day count, so a new horse without a trial shows its label alone. With { isNew:
 * true, days: 10 } the label is followed by the text for days since a trial; with isNew false the
 * text for days between races stands by itself.
 */
import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Rest } from './rest';
import { type SeasonEntry } from './timeline';

/** Stands above a season in a horse's life. */
@Component({
  selector: 'season-highlight-header',
  imports: [TranslatePipe],
  template: `
    <h3 data-fits-row>
      <b data-fits="always">
        @if (entry.season; as season) {
          {{ 'seasonOf' | translate: { season: season | translate } }}
        } @else {
          {{ 'beforeHongKong' | translate }}
        }
      </b>
      @if (entry.ratings) {
        <span data-fits="always">{{ 'ratingsInSeason' | translate: { ratings: entry.ratings } }}</span>
      }
      @if (rest) {
        <span class="rest" data-fits="always">
          {{ rest.isNew ? ('newHorse' | translate) : '' }}
          @if (rest.days) {
            <span>{{
              (rest.isNew ? 'daysBetweenPreviousTrial' : 'daysBetweenTwoRaceDate')
                | translate: { days: rest.days }
            }}</span>
          }
        </span>
      }
    </h3>
  `,
  styles: `
    h3 {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      gap: 0 var(--space-3);
      margin: 0;
      padding: var(--space-2) var(--space-3);
      border-top: 2px solid var(--line-strong);
      background: var(--card-sunk);
      color: var(--ink-soft);
      font-size: var(--text-s);
      font-weight: inherit;
      line-height: var(--lead-tight);
      font-variant-numeric: tabular-nums;
    }

    b {
      color: var(--ink);
      font-size: var(--text-m);
      font-weight: var(--bold);
    }

    .rest {
      margin-inline-start: auto;

      span {
        display: inline-block;
        margin-inline-start: var(--space-2);
      }
    }
  `,
})
export class SeasonHighlightHeaderComponent {
  /**
   * The season is a translation key, translated before it goes into the heading; null gives the
   * heading for races before Hong Kong. Empty ratings draw nothing.
   */
  @Input({ required: true }) entry!: SeasonEntry;
  /** Above the newest season alone. */
  @Input() rest?: Rest;
}

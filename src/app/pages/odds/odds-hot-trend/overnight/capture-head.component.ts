/*
 * Heads one capture with its distance from the start, its clock time and an amount for each pool
 * in pools. The amounts are looked up in money by pool number, so order and choice come from pools
 * alone. Each one goes through inMoneyOfLanguage, is rounded to a whole number and gets the unit
 * of the language. A pool that is absent from money, or stands at zero, shows two dashes.
 */
import { DecimalPipe } from '@angular/common';
import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type TimeColumn } from '#app/components/odds/time-grid/time-table';
import { PoolTypeShort } from '#app/util/enums/odds';
import { Util } from '#app/util/util';

/** Stands over the odds of one capture: how long before the start it was, and the money in the pools by then. */
@Component({
  selector: 'capture-head',
  imports: [DecimalPipe, TranslatePipe],
  template: `
    <h3 data-fits-row>
      <span data-fits="always">{{ 'timeBeforeStart' | translate: { time: at.before } }}</span>
      <small data-fits="always">{{ at.clock }}</small>
    </h3>
    <p>
      @for (pool of pools; track pool) {
        @let amount = money[pool] || 0;
        <span data-fits-row>
          <span data-fits="always"
            >{{ PoolTypeShort[pool]! | translate }}:&nbsp;{{
              amount > 0
                ? (inMoneyOfLanguage(amount) | number: '1.0-0') + ('oddsChangeUnit' | translate)
                : '--'
            }}</span
          >
        </span>
      }
    </p>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      gap: 0 var(--space-4);
      padding: var(--space-2) var(--space-3);
      background: var(--brand-tint);
    }

    h3,
    p {
      margin: 0;
    }

    h3 {
      font-size: var(--text-l);
    }

    small {
      margin-inline-start: var(--space-2);
      font-weight: normal;
    }

    small,
    p {
      color: var(--ink-soft);
      font-size: var(--text-s);
    }

    p {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-3);
    }
  `,
})
export class CaptureHeadComponent {
  /**
   * The template puts before into a translated phrase and prints clock as it stands, so both must
   * arrive as finished text.
   */
  @Input({ required: true }) at!: TimeColumn;
  /** Totals by pool, in ten-thousands of dollars. */
  @Input({ required: true }) money: Readonly<Record<number, number>> = {};
  /** In the order to name them. */
  @Input({ required: true }) pools: readonly number[] = [];

  /**
   * Maps a pool number to its translation key. Each number in pools needs an entry, since the
   * template asserts that there is one.
   */
  protected readonly PoolTypeShort = PoolTypeShort;
  /**
   * Called from the template as a member of this component, so inside it "this" is the component
   * and not Util.
   */
  protected readonly inMoneyOfLanguage = Util.inMoneyOfLanguage;
}

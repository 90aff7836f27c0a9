/*
 * Renders the head of one capture: a line with the time before the start and the clock time, then
 * a wrapping row of pool totals. It only displays what its three required inputs give it, and
 * emits nothing. Its host has display: contents, so the h3 and the p take part in the parent's
 * layout as if they were its own children, and the h3 is not confined to a box of this component.
 */
import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type TimeColumn } from '#app/components/odds/scrolling-time-grid/time-table';
import { PoolTypeShort } from '#app/util/enums/odds';
import { Util } from '#app/util/util';

/** Stands over the odds of one capture: how long before the start it was, and the money in the pools by then. */
@Component({
  selector: 'capture-head',
  imports: [TranslatePipe],
  template: `
    <h3 class="sticks-below-header" data-fits-row>
      <span data-fits="always">{{ 'timeBeforeStart' | translate: { time: at.before } }}</span>
      <small data-fits="always">{{ at.clock }}</small>
    </h3>
    <p>
      @for (pool of pools; track pool) {
        @let amount = money[pool] || 0;
        <span data-fits-row>
          <span data-fits="always"
            >{{ PoolTypeShort[pool]! | translate }}:&nbsp;{{
              amount > 0 ? poolTotalText(amount) + ('oddsChangeUnit' | translate) : '--'
            }}</span
          >
        </span>
      }
    </p>
  `,
  styles: `
    :host {
      display: contents;
    }

    /* Stays in sight while its odds are read: as high as the views below it leave free. */
    h3 {
      /* above the heads of its lists, which move up behind it at their end */
      z-index: 4;
      box-sizing: border-box;
      height: var(--capture);
      margin: 0;
      padding: 0 var(--space-3);
      background: var(--brand-tint);
      font-size: var(--text-m);
      line-height: var(--capture);
      white-space: nowrap;
    }

    @media (height < 480px) {
      h3 {
        position: static;
      }
    }

    small {
      margin-inline-start: var(--space-2);
      color: var(--ink-soft);
      font-size: var(--text-s);
      font-weight: normal;
    }

    p {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-3);
      margin: 0;
      padding: var(--space-1) var(--space-3);
      color: var(--ink-soft);
      font-size: var(--text-s);
    }
  `,
})
export class CaptureHeadComponent {
  /**
   * Has no default, and the template reads at.before and at.clock without a guard, so the parent
   * must bind it before the first rendering.
   */
  @Input({ required: true }) at!: TimeColumn;
  /** Totals by pool, in ten-thousands of dollars. */
  @Input({ required: true }) money: Readonly<Record<number, number>> = {};
  /** In the order to name them. */
  @Input({ required: true }) pools: readonly number[] = [];

  /**
   * A template resolves names against the component, so the enum has to be a member here to turn a
   * pool number into its translation key.
   */
  protected readonly PoolTypeShort = PoolTypeShort;
  /**
   * Held without its class: when the template calls it, `this` is the component and not Util. It
   * is called for amounts above 0; a pool that is missing from `money` counts as 0 and shows "--".
   */
  protected readonly poolTotalText = Util.poolTotalText;
}

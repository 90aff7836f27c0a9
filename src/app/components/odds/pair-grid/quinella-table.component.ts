import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { type LastOdds } from '#app/model/last-odds';
import { OddsPopoverType, PoolType } from '#app/util/enums/odds';
import { Util } from '#app/util/util';
import { type Pair } from './fold-pairs';
import { figureOf } from './pair-figures';
import { type Figures, PairGrid } from './pair-grid';

/** The quinella or quinella-place odds of a race, live or as they were in the night. */
@Component({
  selector: 'last-odds-qqp-table',
  imports: [TranslatePipe],
  templateUrl: './pair-grid.html',
  styleUrl: './pair-grid.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LastOddsQqpTableComponent extends PairGrid {
  /** In the order of `getQpIdx`. The odds engine renews the records in its lists. */
  @Input({ required: true }) qqpOddsList: readonly LastOdds[] = [];
  @Input({ required: true }) poolType: PoolType = PoolType.Dividend_Quinella;
  @Input() fromOvernight = false;

  protected read(): number {
    // n runners make n (n - 1) / 2 pairs.
    return Math.ceil(Math.sqrt(2 * this.qqpOddsList.length));
  }

  protected figuresOf(pair: Pair): Figures {
    return [figureOf(this.qqpOddsList[this.placeOf(pair)], this.isRaceEnded)];
  }

  protected requestOf(pair: Pair, target: Element): OddsPopupRequest | null {
    const idx = this.placeOf(pair);
    const odds = this.qqpOddsList[idx];
    if (!odds || odds.odd <= 0) return null;
    const type = this.fromOvernight ? OddsPopoverType.Overnight : OddsPopoverType.HotTrend;
    return {
      target,
      type,
      odds,
      oddsDetail: { type: this.poolType, idx, fromLastOdds: !this.fromOvernight },
    };
  }

  private placeOf({ a, b }: Pair): number {
    return Util.getQpIdx(a, b, this.table.rows.length);
  }
}

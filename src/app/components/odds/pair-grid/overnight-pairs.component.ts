/*
 * Fills the shared pair grid with odds taken at one time of the night. On each draw `read` indexes
 * the list by pair, and the grid then looks up every cell's figure, and the record that a tap asks
 * about, in that index. The list may therefore come in any order, but `read` has to run before the
 * lookups.
 */
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type OddsPopupRequest, type OvernightRecord } from '#app/components/odds/odds-requests';
import { OddsPopoverType } from '#app/util/enums/odds';
import { type Pair } from './fold-pairs';
import { type Figure, type Figures, PairGrid } from './pair-grid';

/** A pair's odds at one time of the night. */
export interface QQPOdds extends OvernightRecord, Figure {
  Horse1: number;
  Horse2: number;
}

const NONE: Figure = { text: '--', mark: '' };

/** The quinella or quinella-place odds of a race at one time of the night. */
@Component({
  selector: 'hot-trend-qqp-odds-table',
  imports: [TranslatePipe],
  templateUrl: './pair-grid.html',
  styleUrl: './pair-grid.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HotTrendQqpOddsTableComponent extends PairGrid {
  /** In any order; a new list for new odds. */
  @Input({ required: true }) qqpOddsList: readonly QQPOdds[] = [];

  private readonly pairs = new Map<string, QQPOdds>();

  protected read(): number {
    this.pairs.clear();
    let runners = 0;
    for (const odds of this.qqpOddsList) {
      // Sorted as numbers, so runners 10 and 2 give the key "2-10"; the default sort compares text
      // and would put 10 first.
      const [a, b] = [odds.Horse1, odds.Horse2].sort((one, other) => one - other);
      this.pairs.set(`${a}-${b}`, odds);
      runners = Math.max(runners, b!);
    }
    return runners;
  }

  protected figuresOf({ a, b }: Pair): Figures {
    const { text, mark } = this.pairs.get(`${a}-${b}`) ?? NONE;
    // A fresh object, because the grid overwrites text and mark of scratched or hidden runners in
    // place; that must reach neither the record nor the shared `NONE`.
    return [{ text, mark: this.isRaceEnded ? '' : mark }];
  }

  protected requestOf({ a, b }: Pair, target: Element): OddsPopupRequest | null {
    const odds = this.pairs.get(`${a}-${b}`);
    return Number(odds?.OddValue) > 0 ? { target, type: OddsPopoverType.Overnight, odds } : null;
  }
}

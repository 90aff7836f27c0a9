import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { type LastOdds } from '#app/model/last-odds';
import { OddsPopoverType, PoolType } from '#app/util/enums/odds';
import { type Pair } from './fold-pairs';
import { figureOf } from './pair-figures';
import { type Figures, PairGrid } from './pair-grid';

/** So the pool says that nobody offers an order. */
const NOT_OFFERED = 9999;

/** The forecast odds of a race. A cell has both orders of its pair: above, the lower number comes in first. */
@Component({
  selector: 'last-odds-fct-table',
  host: { class: 'orders' },
  imports: [TranslatePipe],
  templateUrl: './pair-grid.html',
  styleUrl: './pair-grid.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LastOddsFctTableComponent extends PairGrid {
  /** One record for each order, some may be missing. The odds engine renews them in its list. */
  @Input({ required: true }) fctOddsList: readonly LastOdds[] = [];
  @Input() fromOvernight = false;

  /** Places in the list by first and second runner. */
  private places: number[][] = [];

  protected read(): number {
    const places: number[][] = [];
    this.fctOddsList.forEach(({ horseNum1, horseNum2 }, i) => {
      (places[Number(horseNum1)] ??= [])[Number(horseNum2)] = i;
    });
    this.places = places;
    return Math.max(0, places.length - 1);
  }

  protected figuresOf(pair: Pair): Figures {
    const [place, reverse] = this.ordersOf(pair);
    const figureAt = (i: number) => figureOf(this.fctOddsList[i], this.isRaceEnded);
    return [figureAt(place), figureAt(reverse)];
  }

  protected requestOf(pair: Pair, target: Element): OddsPopupRequest | null {
    const isOffered = (place: number) => {
      const { odd = 0 } = this.fctOddsList[place] ?? {};
      return odd > 0 && odd !== NOT_OFFERED;
    };
    const [idx, reverse] = this.ordersOf(pair).filter(isOffered);
    if (idx === undefined) return null;
    return {
      target,
      type: this.fromOvernight ? OddsPopoverType.Overnight : OddsPopoverType.HotTrend,
      odds1: this.fctOddsList[idx],
      odds2: reverse === undefined ? undefined : this.fctOddsList[reverse],
      oddsDetail: { type: PoolType.Dividend_Forecast, idx, fromLastOdds: !this.fromOvernight },
      fromForecast: true,
    };
  }

  private ordersOf({ a, b }: Pair): [number, number] {
    return [this.places[a]?.[b] ?? -1, this.places[b]?.[a] ?? -1];
  }
}

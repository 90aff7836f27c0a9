import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type LastOdds } from '#app/model/last-odds';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { PoolType } from '#app/util/enums/odds';
import { PoolHeadComponent } from '../pool-head/pool-head.component';
import { SharpMovesComponent } from '../sharp-moves/sharp-moves.component';
import { SharpMovesView } from '../sharp-moves/sharp-moves-view';

/** Moves on a card, until the user asks for more. */
const FIRST_MOVES = 6;

/** What is bet on winners stands above what is bet on places. */
const ORDER = [
  PoolType.Dividend_Win,
  PoolType.Dividend_Quinella,
  PoolType.Dividend_Place,
  PoolType.Dividend_QuinellaPlace,
];

interface PoolCard {
  pool: PoolType;
  moves: readonly LastOdds[];
  /** More than fit at first. */
  hasMore: boolean;
}

/** The sharp moves of a race on a card for each pool. */
@Component({
  selector: 'odds-history-thumb-view',
  imports: [IconComponent, PoolHeadComponent, SharpMovesComponent, TranslatePipe],
  templateUrl: './sharp-moves-card.component.html',
  styleUrl: './sharp-moves-card.component.scss',
})
export class OddsHistoryThumbViewComponent extends SharpMovesView {
  protected readonly PoolType = PoolType;
  /** All cards at once show all that they have. */
  protected isExpanded = false;
  protected cards: PoolCard[] = [];

  override ngOnChanges(): void {
    this.changeOdds(false);
  }

  protected changeOdds(isExpanded: boolean): void {
    this.isExpanded = isExpanded;
    this.filterOddsList();
  }

  /** A pool that the user has switched off has no card: an empty one would say that nothing moved. */
  protected override filterOddsList(): void {
    super.filterOddsList();
    this.cards = ORDER.filter((pool) => this.currentCheckbox[pool - 1]).map((pool) => {
      const moves = this.moves.filter(({ poolType }) => poolType === pool);
      const hasMore = moves.length > FIRST_MOVES;
      return { pool, hasMore, moves: this.isExpanded ? moves : moves.slice(0, FIRST_MOVES) };
    });
  }
}

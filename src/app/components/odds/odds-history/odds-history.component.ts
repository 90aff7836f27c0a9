/*
 * Gives the template of the race's sharp moves what it needs beyond the inherited
 * `SharpMovesView`: the pool enum, four pools and a formatter for pool totals. It keeps no state
 * of its own.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PoolType } from '#app/util/enums/odds';
import { Util } from '#app/util/util';
import { SharpMovesComponent } from '../sharp-moves/sharp-moves.component';
import { SharpMovesView } from '../sharp-moves/sharp-moves-view';

const { Dividend_Win, Dividend_Place, Dividend_Quinella, Dividend_QuinellaPlace } = PoolType;

/** The sharp moves of a race, those of all pools together, and what was bet on it. */
@Component({
  selector: 'odds-history',
  imports: [SharpMovesComponent, TranslatePipe],
  templateUrl: './odds-history.component.html',
  styleUrl: './odds-history.component.scss',
})
export class OddsHistoryComponent extends SharpMovesView {
  protected readonly PoolType = PoolType;
  /**
   * Called through the component, so the function must not count on `this` being `Util`.
   */
  protected readonly poolTotalText = Util.poolTotalText;
  protected readonly pools = [Dividend_Win, Dividend_Place, Dividend_Quinella, Dividend_QuinellaPlace];
}

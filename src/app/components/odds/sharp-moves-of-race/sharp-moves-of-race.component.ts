/*
 * Lists the moves of all pools in one run, where the moves, their filter and the refresh on new
 * inputs or changed key records all come from SharpMovesView; the class itself adds only pool
 * constants and a text helper for its template.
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
  templateUrl: './sharp-moves-of-race.component.html',
  styleUrl: './sharp-moves-of-race.component.scss',
})
export class OddsHistoryComponent extends SharpMovesView {
  protected readonly PoolType = PoolType;
  protected readonly poolTotalText = Util.poolTotalText;
  /**
   * Same order as the flags in currentCheckbox.
   */
  protected readonly pools = [Dividend_Win, Dividend_Place, Dividend_Quinella, Dividend_QuinellaPlace];
}

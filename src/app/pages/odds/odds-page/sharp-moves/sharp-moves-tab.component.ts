import { Component, inject, Input } from '@angular/core';
import { OddsHistoryThumbViewComponent } from '#app/components/odds/sharp-moves-card/sharp-moves-card.component';
import { OddsHistoryComponent } from '#app/components/odds/sharp-moves-of-race/sharp-moves-of-race.component';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { ALL_POOLS, SharpMovesFilters, type PoolFlags } from '../sharp-moves-filters';

/** The sharp moves that the user has asked for, in the form chosen. */
@Component({
  selector: 'sharp-moves-tab',
  imports: [OddsHistoryComponent, OddsHistoryThumbViewComponent],
  templateUrl: './sharp-moves-tab.component.html',
})
export class SharpMovesTabComponent {
  protected readonly filters = inject(SharpMovesFilters);
  private readonly responsive = inject(ResponsiveProvider);

  /** From 1. */
  @Input({ required: true }) raceNum = 0;

  /** On a tablet pools are switched off in the list alone: above the cards nothing would bring one back. */
  protected get poolsOnCards(): PoolFlags {
    return this.responsive.isMobile() ? this.filters.currentCheckbox : ALL_POOLS;
  }
}

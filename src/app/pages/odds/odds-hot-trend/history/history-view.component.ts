import { Component, inject, Input } from '@angular/core';
import { OddsHistoryThumbViewComponent } from '#app/components/odds/odds-history-thumb-view/odds-history-thumb-view.component';
import { OddsHistoryComponent } from '#app/components/odds/odds-history/odds-history.component';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { ALL_POOLS, HistoryFilters, type PoolFlags } from '../history-filters';

/** The sharp moves that the user has asked for, in the form chosen. */
@Component({
  selector: 'history-view',
  imports: [OddsHistoryComponent, OddsHistoryThumbViewComponent],
  templateUrl: './history-view.component.html',
})
export class HistoryViewComponent {
  protected readonly filters = inject(HistoryFilters);
  private readonly responsive = inject(ResponsiveProvider);

  /** From 1. */
  @Input({ required: true }) raceNum = 0;

  /** On a tablet pools are switched off in the list alone: above the cards nothing would bring one back. */
  protected get poolsOnCards(): PoolFlags {
    return this.responsive.isMobile() ? this.filters.currentCheckbox : ALL_POOLS;
  }
}

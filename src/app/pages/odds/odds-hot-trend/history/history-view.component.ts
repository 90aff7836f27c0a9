import { Component, inject, Input } from '@angular/core';
import { OddsHistoryThumbViewComponent } from '#app/components/odds/odds-history-thumb-view/odds-history-thumb-view.component';
import { OddsHistoryComponent } from '#app/components/odds/odds-history/odds-history.component';
import { HistoryFilters } from '../history-filters';

/** The sharp moves that the user has asked for, in the form chosen. */
@Component({
  selector: 'history-view',
  imports: [OddsHistoryComponent, OddsHistoryThumbViewComponent],
  templateUrl: './history-view.component.html',
})
export class HistoryViewComponent {
  protected readonly filters = inject(HistoryFilters);

  /** From 1. */
  @Input({ required: true }) raceNum = 0;
}

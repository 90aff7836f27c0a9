import { Component, EventEmitter, Input, Output } from '@angular/core';
import { OddsListComponent } from '#app/components/odds/odds-list/odds-list.component';
import { type HorseFavRequest, type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { LastOddsQqpTableComponent } from '#app/components/odds/pair-grid/quinella-table.component';
import { type RaceOdds } from '#app/providers/odds/odds-engine/odds-in-memory';
import { PoolType } from '#app/util/enums/odds';
import { HotTrendForecastComponent } from '../forecast/forecast-odds.component';

/** The odds of a race as they are now, every pool of it. */
@Component({
  selector: 'hot-trend-qqp-odds',
  imports: [HotTrendForecastComponent, LastOddsQqpTableComponent, OddsListComponent],
  templateUrl: './odds-now.component.html',
  styleUrl: './odds-now.component.scss',
})
export class HotTrendQqpOddsComponent {
  /** From 1. */
  @Input({ required: true }) raceNum!: number;
  /** The odds engine's own lists. */
  @Input({ required: true }) data!: RaceOdds;
  @Input() isRaceEnded = false;
  @Output() readonly popupEvt = new EventEmitter<OddsPopupRequest>();
  @Output() readonly popover = new EventEmitter<HorseFavRequest>();

  protected readonly PoolType = PoolType;
}

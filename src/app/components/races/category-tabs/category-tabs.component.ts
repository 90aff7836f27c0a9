import { Component } from '@angular/core';
import { HorseViewMode, OrderByType } from '#app/util/enums/index';
import { members } from '#app/util/enums/enum';
import { RaceCardHeader } from '#app/components/races/race-card-header/race-card-header';
import { RaceFactsComponent } from '#app/components/races/race-card-header/race-facts.component';
import { RaceOrderMenuComponent } from '#app/components/races/race-card-header/race-order-menu.component';

/** Only the compare view can show these. */
const FINESSE_CATEGORIES: readonly OrderByType[] = [
  OrderByType.OrderBy_FinesseRun,
  OrderByType.OrderBy_FinesseTrackwork,
  OrderByType.OrderBy_FinesseHorse,
  OrderByType.OrderBy_FinesseJT,
  OrderByType.OrderBy_FinesseRace,
];

/** The header of the views that know the finesse scores: all orders, those by score included. */
@Component({
  selector: 'category-tabs',
  imports: [RaceFactsComponent, RaceOrderMenuComponent],
  templateUrl: './category-tabs.component.html',
  styleUrl: './category-tabs.component.scss',
})
export class CategoryTabsComponent extends RaceCardHeader {
  /** The view mode chosen last; the page answers with the one in force. */
  viewModeTemp?: HorseViewMode;

  protected readonly orders = members(OrderByType).map(({ value }) => value);

  changeViewMode(viewMode: HorseViewMode): void {
    const former = this.viewModeTemp ?? this.viewMode;
    const leavesCompare =
      former === HorseViewMode.RaceCardCompare && viewMode !== HorseViewMode.RaceCardCompare;
    if (leavesCompare && FINESSE_CATEGORIES.includes(this.selectedOrderBy))
      this.changeOrder(OrderByType.OrderBy_HorseNum);
    this.viewModeTemp = viewMode;
    this.reportViewMode(viewMode);
  }

  protected get isOneColumn(): boolean {
    return !this.isMobile && this.viewMode === HorseViewMode.RaceCardCompare;
  }
}

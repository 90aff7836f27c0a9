import { Component } from '@angular/core';
import { HorseViewMode, OrderByType } from '#app/util/enums/index';
import { members } from '#app/util/enums/enum';
import { RACE_CARD_HEADER_PARTS, RaceCardHeader } from './race-card-header';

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
  imports: RACE_CARD_HEADER_PARTS,
  templateUrl: './race-card-header.html',
  styleUrl: './race-card-header.scss',
})
export class CategoryTabsComponent extends RaceCardHeader {
  /** The view mode chosen last; the page answers with the one in force. */
  viewModeTemp?: HorseViewMode;

  protected readonly orders = members(OrderByType).map(({ value }) => value);

  override ngOnChanges(): void {
    super.ngOnChanges();
    const isCompare = this.viewMode === HorseViewMode.RaceCardCompare;
    this.isOneColumn = isCompare && !this.isMobile;
    if (!isCompare)
      this.menuOrders = this.orderByTypes.filter(({ value }) => !FINESSE_CATEGORIES.includes(value));
  }

  changeViewMode(viewMode: HorseViewMode): void {
    const former = this.viewModeTemp ?? this.viewMode;
    const leavesCompare =
      former === HorseViewMode.RaceCardCompare && viewMode !== HorseViewMode.RaceCardCompare;
    if (leavesCompare && FINESSE_CATEGORIES.includes(this.selectedOrderBy))
      this.changeOrder(OrderByType.OrderBy_HorseNum);
    this.viewModeTemp = viewMode;
    this.reportViewMode(viewMode);
  }
}

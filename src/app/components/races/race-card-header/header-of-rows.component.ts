/*
 * Limits the shared header to the orders without finesse scores and applies a choice of view by
 * itself before reporting it.
 */
import { Component } from '@angular/core';
import { type HorseViewMode, OrderByTypeWithoutFinesse } from '#app/util/enums/index';
import { members } from '#app/util/enums/enum';
import { RACE_CARD_HEADER_PARTS, RaceCardHeader } from './race-card-header';

/** The header of the rows: the plain orders. */
@Component({
  selector: 'category-tabs-responsive',
  imports: RACE_CARD_HEADER_PARTS,
  templateUrl: './race-card-header.html',
  styleUrl: './race-card-header.scss',
})
export class CategoryTabsResponsiveComponent extends RaceCardHeader {
  protected readonly orders = members(OrderByTypeWithoutFinesse).map(({ value }) => value);

  /**
   * In the order of the result the view still changes here, though reportViewMode then emits
   * nothing.
   */
  changeViewMode(viewMode: HorseViewMode): void {
    this.viewMode = viewMode;
    this.reportViewMode(viewMode);
  }
}

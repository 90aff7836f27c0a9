/*
 * Offers the orders in one or two columns and reports the one picked through `chosen`. The order
 * in force, the view and the open state are inputs, so the host holds them and passes changes back
 * in.
 */
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { DrawingDirective } from '#app/components/controls/drawing/drawing.directive';
import { TranslatePipe } from '@ngx-translate/core';
import { HorseViewMode, OrderByType } from '#app/util/enums/index';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { orderIcon, orderLabel } from './order-icons';
import { type OrderChoice } from './race-card-header';

/** So many orders stand in the first column. */
const FIRST_COLUMN = 6;

/** The button that names the order in force, and the list to choose another. */
@Component({
  selector: 'race-order-menu',
  imports: [DrawingDirective, AnchoredOverlayComponent, TranslatePipe],
  templateUrl: './race-order-menu.component.html',
  styleUrl: './race-order-menu.component.scss',
})
export class RaceOrderMenuComponent {
  @Input({ required: true }) orders: readonly OrderChoice[] = [];
  @Input({ required: true }) order: OrderByType = OrderByType.OrderBy_HorseNum;
  @Input() viewMode: HorseViewMode = HorseViewMode.RaceCardSimple;
  @Input() isOpen = false;
  /** The compare view lists all in one column. */
  @Input() isOneColumn = false;

  /**
   * Angular pairs this with `isOpen` for two-way binding by its name, which must stay the input's
   * name plus `Change`.
   */
  @Output() readonly isOpenChange = new EventEmitter<boolean>();
  @Output() readonly chosen = new EventEmitter<OrderByType>();

  /**
   * A template reaches only members of its class, so the imported functions are put on it.
   */
  protected readonly orderIcon = orderIcon;
  protected readonly orderLabel = orderLabel;

  protected get columns(): (readonly OrderChoice[])[] {
    const { orders } = this;
    // Six orders or fewer stay in one column, which also avoids an empty second one. Eight give
    // columns of six and two.
    if (this.isOneColumn || orders.length <= FIRST_COLUMN) return [orders];
    return [orders.slice(0, FIRST_COLUMN), orders.slice(FIRST_COLUMN)];
  }
}

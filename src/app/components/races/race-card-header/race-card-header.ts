import { Directive, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import { Router } from '@angular/router';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { type RaceCard } from '#app/providers/data/racing-data/queries/race-cards';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { SessionProvider } from '#app/providers/base/session/session';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { HorseViewMode, OrderByType } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { orderLabel } from './order-icons';

/** Asks for the order that was in force before that by result. */
export const FORMER_ORDER = -1;

export interface OrderChoice {
  /** Translation key. */
  label: string;
  value: OrderByType;
}

/** What the two headers of the race card share: the orders, and how a choice reaches the page. */
@Directive()
export abstract class RaceCardHeader implements OnChanges {
  private readonly session = inject(SessionProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly server = inject(WebSocketService);
  private readonly router = inject(Router);

  /** The selected race. */
  @Input() raceCard?: RaceCard;
  @Input() viewMode: HorseViewMode = HorseViewMode.RaceCardSimple;
  @Input() selectedOrderBy: OrderByType = OrderByType.OrderBy_HorseNum;

  @Output() readonly selectedOrder = new EventEmitter<OrderByType>();
  @Output() readonly viewModeEvent = new EventEmitter<HorseViewMode>();

  orderByTypes: OrderChoice[] = [];
  /** The start of the race. */
  endTime?: Date;
  /** The list of orders is open. */
  showPopup = false;
  readonly isMobile = inject(ResponsiveProvider).isMobile();

  /** The orders that this header offers, the result first. */
  protected abstract readonly orders: readonly OrderByType[];

  ngOnChanges(): void {
    const race = this.raceCard;
    if (!race) return;
    this.orderByTypes = this.orders
      .filter((order) => order !== OrderByType.OrderBy_RaceResult || race.IsRaceEnded)
      .map((value) => ({ value, label: orderLabel(value, this.viewMode) }));
    this.endTime = Util.createDateFromString(`${race.RaceDate} ${race.RaceTime}:00`);
  }

  changeOrder(selectedOrder: OrderByType | typeof FORMER_ORDER, allowToggle = true): void {
    if (allowToggle) this.showPopup = false;
    if (selectedOrder === FORMER_ORDER) {
      const former = this.session.get<OrderByType>(Constants.SESSION_KEY_RACE_CARD_ORDER_PREV);
      this.selectedOrderBy = former ?? OrderByType.OrderBy_HorseNum;
    } else {
      this.selectedOrderBy = selectedOrder;
      if (this.raceCard?.IsRaceEnded === 1)
        this.session.put(Constants.SESSION_KEY_RACE_CARD_ORDER, selectedOrder);
    }
    this.selectedOrder.emit(this.selectedOrderBy);
  }

  protected get isResultOrder(): boolean {
    return this.selectedOrderBy === OrderByType.OrderBy_RaceResult;
  }

  /** A result has no view modes: there a choice waits for the way back to the card. */
  protected reportViewMode(viewMode: HorseViewMode): void {
    if (this.isResultOrder) return;
    Util.setPageFootprint(this.server, this.storage, `${this.router.url}:changeviewmode:${viewMode}`);
    this.viewModeEvent.emit(viewMode);
  }
}

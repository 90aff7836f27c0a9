import { Directive, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TimerComponent } from '#app/components/races/timer/timer.component';
import { WeightsButtonComponent } from '#app/components/tips/pros-and-cons-weight/weights-button.component';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { type RaceCard } from '#app/providers/data/racing-data/queries/race-cards';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { SessionProvider } from '#app/providers/base/session/session';
import { UsageTrail } from '#app/providers/navigation/usage-trail/usage-trail';
import { Constants } from '#app/util/constants';
import {
  HorseCountViewMode,
  HorseViewMode,
  OrderByType,
  RaceClass,
  RaceClassShort,
  RaceTrackEnum,
} from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { orderLabel } from './order-icons';
import { RaceFactsComponent } from './race-facts.component';
import { RaceOrderMenuComponent } from './race-order-menu.component';
import { RaceViewMenuComponent } from './race-view-menu.component';

/** What the template of the headers is made of. */
export const RACE_CARD_HEADER_PARTS = [
  WeightsButtonComponent,
  RaceFactsComponent,
  RaceOrderMenuComponent,
  RaceViewMenuComponent,
  TimerComponent,
  TranslatePipe,
];

/** Asks for the order that was in force before that by result. */
export const FORMER_ORDER = -1;

/** The host names the shorter one. */
const HORSE_COUNTS = [
  { value: HorseCountViewMode.AllHorses, label: 'raceCardResultAllhorses' },
  { value: HorseCountViewMode.FourHorses },
];
const GROUP_RACES: readonly number[] = [
  RaceClass.RaceClass_G1,
  RaceClass.RaceClass_G2,
  RaceClass.RaceClass_G3,
];

export interface OrderChoice {
  /** Translation key. */
  label: string;
  value: OrderByType;
}

/**
 * The race at a glance, the way between card and result, the view and the order of the runners. Its two heirs differ in
 * the orders that they offer, and in how they take a choice of the view.
 */
@Directive()
export abstract class RaceCardHeader implements OnChanges {
  private readonly session = inject(SessionProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly trail = inject(UsageTrail);

  /** The selected race. */
  @Input() raceCard?: RaceCard;
  /** The races of the meeting. */
  @Input() raceInfo: readonly RaceInfo[] = [];
  @Input() selectedRaceNum?: number;
  /** The views to choose from. */
  @Input() viewModes: readonly HorseViewMode[] = [];
  @Input() viewMode: HorseViewMode = HorseViewMode.RaceCardSimple;
  @Input() selectedOrderBy: OrderByType = OrderByType.OrderBy_HorseNum;
  /** Offers the result also before the race has ended. */
  @Input() showOrderTabs = false;
  /** Offers to shorten the result. */
  @Input() showHorseViewCountMode = false;
  @Input() horsesViewCount: number = HorseCountViewMode.AllHorses;
  /** Translation key of the shorter result. */
  @Input() topHorseTitle = 'raceCardResultTopHorses';
  /** 1 while the dividends of an ended race are on their way. */
  @Input() IsRaceEndedWithoutDevidend?: number;

  @Output() readonly selectedOrder = new EventEmitter<OrderByType>();
  @Output() readonly viewModeEvent = new EventEmitter<HorseViewMode>();
  @Output() readonly horsesViewCountEvent = new EventEmitter<number>();

  currentRaceInfo?: RaceInfo;
  orderByTypes: OrderChoice[] = [];
  /** Those of them that the view can show. */
  protected menuOrders: readonly OrderChoice[] = [];
  protected isOneColumn = false;
  /** The start of the race. */
  endTime?: Date;
  /** The list of orders is open. */
  showPopup = false;
  readonly isMobile = inject(ResponsiveProvider).isMobile();

  protected readonly displayTextZoomClass = Util.displayTextZoomClass(this.storage);
  protected readonly horseCounts = HORSE_COUNTS;
  protected readonly OrderByType = OrderByType;
  protected readonly HorseViewMode = HorseViewMode;
  protected readonly FORMER_ORDER = FORMER_ORDER;

  /** The orders that this header offers, the result first. */
  protected abstract readonly orders: readonly OrderByType[];

  abstract changeViewMode(viewMode: HorseViewMode): void;

  ngOnChanges(): void {
    const race = this.raceCard;
    if (!race) return;
    this.orderByTypes = this.orders
      .filter((order) => order !== OrderByType.OrderBy_RaceResult || race.IsRaceEnded)
      .map((value) => ({ value, label: orderLabel(value, this.viewMode) }));
    this.menuOrders = this.orderByTypes;
    this.endTime = Util.createDateFromString(`${race.RaceDate} ${race.RaceTime}:00`);
    this.currentRaceInfo = this.raceInfo.findLast(({ RaceNum }) => RaceNum === this.selectedRaceNum);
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

  protected get raceClass(): string {
    const labels = this.isMobile ? RaceClassShort : RaceClass;
    return labels[this.currentRaceInfo!.Class] ?? '';
  }

  protected get isGroupRace(): boolean {
    return GROUP_RACES.includes(this.currentRaceInfo!.Class);
  }

  protected get isDirt(): boolean {
    return this.currentRaceInfo!.RaceTrack === RaceTrackEnum.AllWeatherTrack;
  }

  /** A result has no view modes: there a choice waits for the way back to the card. */
  protected reportViewMode(viewMode: HorseViewMode): void {
    if (this.isResultOrder) return;
    this.trail.add('changeviewmode', viewMode);
    this.viewModeEvent.emit(viewMode);
  }
}

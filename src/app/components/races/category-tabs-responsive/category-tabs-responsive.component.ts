/*
 * Extends the shared race header with the plain orders, fixed choices of view and result length,
 * and details of the selected race. When inputs change, the base class prepares the orders and
 * start time first, then the race is looked up by its number. The getters read that lookup for the
 * template, while choices of order and view go out through the base class.
 */
import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import {
  HorseCountViewMode,
  HorseViewMode,
  OrderByType,
  OrderByTypeWithoutFinesse,
  RaceClass,
  RaceClassShort,
  RaceTrackEnum,
} from '#app/util/enums/index';
import { members } from '#app/util/enums/enum';
import { Util } from '#app/util/util';
import { FORMER_ORDER, RaceCardHeader } from '#app/components/races/race-card-header/race-card-header';
import { RaceFactsComponent } from '#app/components/races/race-card-header/race-facts.component';
import { RaceOrderMenuComponent } from '#app/components/races/race-card-header/race-order-menu.component';
import { TimerComponent } from '#app/components/races/timer/timer.component';

const VIEW_MODES = [
  { mode: HorseViewMode.RaceCardSimple, label: 'raceCardSimple' },
  { mode: HorseViewMode.RaceCardDetail, label: 'detail' },
];
/** The host names the shorter one. */
const HORSE_COUNTS = [
  { value: HorseCountViewMode.AllHorses, label: 'raceCardResultAllhorses' },
  { value: HorseCountViewMode.FourHorses },
];
/**
 * Typed as plain numbers so that includes accepts whatever class number a race carries.
 */
const GROUP_RACES: readonly number[] = [
  RaceClass.RaceClass_G1,
  RaceClass.RaceClass_G2,
  RaceClass.RaceClass_G3,
];

/** The race at a glance, the way between card and result, and the order of the runners. */
@Component({
  selector: 'category-tabs-responsive',
  imports: [RaceFactsComponent, RaceOrderMenuComponent, TimerComponent, TranslatePipe],
  templateUrl: './category-tabs-responsive.component.html',
  styleUrl: './category-tabs-responsive.component.scss',
})
export class CategoryTabsResponsiveComponent extends RaceCardHeader {
  /** The races of the meeting. */
  @Input() raceInfo: readonly RaceInfo[] = [];
  @Input() selectedRaceNum?: number;
  /** Offers the result also before the race has ended. */
  @Input() showOrderTabs = false;
  /** Offers to shorten the result. */
  @Input() showHorseViewCountMode = false;
  @Input() horsesViewCount: number = HorseCountViewMode.AllHorses;
  /** Translation key of the shorter result. */
  @Input() topHorseTitle = 'raceCardResultTopHorses';
  /** 1 while the dividends of an ended race are on their way. */
  @Input() IsRaceEndedWithoutDevidend?: number;

  @Output() readonly horsesViewCountEvent = new EventEmitter<number>();

  currentRaceInfo?: RaceInfo;

  protected readonly orders = members(OrderByTypeWithoutFinesse).map(({ value }) => value);
  /**
   * The base class keeps its storage private, so it is injected again here. inject works only
   * while the component is being constructed, which a field initialiser satisfies.
   */
  protected readonly displayTextZoomClass = Util.displayTextZoomClass(inject(CustomStorageProvider));
  protected readonly viewModes = VIEW_MODES;
  protected readonly horseCounts = HORSE_COUNTS;
  protected readonly OrderByType = OrderByType;
  protected readonly FORMER_ORDER = FORMER_ORDER;

  /**
   * The base class returns early without a race card, but the lookup here still runs. A number
   * that is not on the list gives undefined, and of two races with the same number the later one
   * wins.
   */
  override ngOnChanges(): void {
    super.ngOnChanges();
    this.currentRaceInfo = this.raceInfo.findLast((race) => race.RaceNum === this.selectedRaceNum);
  }

  /**
   * The view changes here at once, even in the order of the result, where reportViewMode tells the
   * host nothing.
   */
  changeViewMode(viewMode: HorseViewMode): void {
    this.viewMode = viewMode;
    this.reportViewMode(viewMode);
  }

  /**
   * Like the two getters below, this throws while currentRaceInfo is undefined, so read it only
   * once a race is found. A class without a label gives an empty text.
   */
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
}

import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, ViewChild } from '@angular/core';
import { IonContent, IonFooter, IonHeader, type ViewWillEnter, type ViewWillLeave } from '#app/platform/kit';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { type HorseFavRequest, type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { type MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { OddsChangePopoverComponent } from '#app/components/odds/odds-change-popover/odds-change-popover.component';
import { RaceStepsComponent } from '#app/components/races/previous-and-next/previous-and-next.component';
import { ProAnalysisPopoverComponent } from '#app/components/tips/race-analysis/race-analysis-popover.component';
import { TimerComponent } from '#app/components/races/timer/timer.component';
import { MarkPopover } from '#app/components/runners/mark-popover/open-mark-popover';
import { type ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { DbProvider } from '#app/providers/data/db';
import { type RaceTab } from '#app/providers/data/racing-data/queries/races';
import { AnalyticsProvider } from '#app/providers/navigation/analytics/analytics';
import { TickedTabs } from '#app/providers/navigation/auto-navigation/ticked-tabs';
import { type StackChild } from '#app/providers/navigation/page-stack/steps-to-restore';
import { PatentNotice } from '#app/providers/notices/patent-notice/patent-notice';
import { announceMoves } from '#app/providers/odds/move-alerts/move-alerts';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { raceToBeginWith } from '#app/providers/races/race-reader/race-reader';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import {
  AnalyticsOddsHotTrend,
  AutomationSettingPages,
  OddsHotTrendTabs,
  StackChildrenType,
} from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { OddsHotTrendHeaderComponent } from './header/odds-header.component';
import { SharpMovesTabComponent } from './sharp-moves/sharp-moves-tab.component';
import { SharpMovesFilters } from './sharp-moves-filters';
import { HotTrendNoOddsComponent } from './no-odds/no-odds.component';
import { NoConnectionComponent } from './no-odds/no-newer-odds.component';
import { HotTrendQqpOddsComponent } from './now/odds-now.component';
import { ODDS_TABS, ODDS_TABS_BY_NAME } from './odds-tabs';
import { OddsRefresh } from './refresh-button/odds-refresh';
import { OddsSettingsRefreshBtnComponent } from './refresh-button/refresh-button.component';
import { OverseasOddsComponent } from './overseas/overseas-odds.component';
import { OvernightOddsComponent } from './overnight/overnight-odds.component';

/** The odds of one race: every pool now, how they came, the night before, and the markets abroad. */
@Component({
  selector: 'page-odds-hot-trend',
  imports: [
    SharpMovesTabComponent,
    HotTrendNoOddsComponent,
    HotTrendQqpOddsComponent,
    IonContent,
    IonFooter,
    IonHeader,
    NgTemplateOutlet,
    NoConnectionComponent,
    OddsChangePopoverComponent,
    OddsHotTrendHeaderComponent,
    OddsSettingsRefreshBtnComponent,
    OvernightOddsComponent,
    OverseasOddsComponent,
    ProAnalysisPopoverComponent,
    RaceStepsComponent,
    TimerComponent,
  ],
  providers: [SharpMovesFilters, OddsRefresh],
  templateUrl: './odds.page.html',
  styleUrl: './odds.page.scss',
})
export class OddsHotTrendPage extends RaceDayPage implements ViewWillEnter, ViewWillLeave {
  protected readonly filters = inject(SharpMovesFilters);
  protected readonly odds = inject(OddsChangeProvider);
  private readonly db = inject(DbProvider);
  private readonly results = inject(ShownResults);
  private readonly analytics = inject(AnalyticsProvider);
  protected readonly refresh = inject(OddsRefresh);
  private readonly markPopover = inject(MarkPopover);
  private readonly patent = inject(PatentNotice);
  private readonly ticked = inject(TickedTabs);

  @ViewChild(OddsHotTrendHeaderComponent) private readonly oddsHotTrendHeader!: OddsHotTrendHeaderComponent;

  protected readonly OddsHotTrendTabs = OddsHotTrendTabs;
  protected readonly meeting = new LatestRequest();
  private readonly race = new LatestRequest();
  protected raceList: RaceTab[] = [];
  protected selectedRaceId = -1;
  /** The race shown. */
  protected raceCard?: RaceTab;
  protected isRaceEnded = false;
  /** All is known that tells whether the race has odds. */
  protected raceUpdated = false;
  protected currentTab: OddsHotTrendTabs = OddsHotTrendTabs.None;
  /** The night's odds: 0 win, 1 place, 2 quinella, 3 quinella place. */
  protected currentToggle = 0;
  /** The night's captures: 0 those of key times, 1 those of every hour. */
  protected listingType = 0;
  /** Grows when the user asks for the night's odds anew. */
  protected nightRefreshes = 0;
  /** The newest odds when the user closed the notice about the connection. */
  protected seenUntil?: Date | null;
  /** The figure that the user asks about. */
  protected tapped?: OddsPopupRequest;

  constructor() {
    super();
    const { shown } = this;
    shown.onBack(({ type, state }) => {
      if (type !== StackChildrenType.Category) return;
      // Said outright, as `changedRace` does it.
      this.oddsHotTrendHeader.selectedTab = tabOf(state);
      this.changeTab(tabOf(state));
    });
    shown.on('db:updated', () => this.reload());
    shown.on('dividend:broadcastReceived', () => this.setRaceEnded());
    // Whoever has scrolled down must see that the odds stand still.
    shown.follow(
      inject(WebSocketService).connectionStatusSubject,
      (isOpen) => isOpen || this.resetHeader(false),
    );
    announceMoves(() => this.raceNum);
    void this.filters.restore();
  }

  protected get header(): MainHeaderComponent {
    return this.oddsHotTrendHeader.mainHeader;
  }

  /** From 1, as the odds engine knows the race; 0 for one of another meeting, of which it has nothing. */
  protected get raceNum(): number {
    return this.odds.getRaceNumFromID(this.selectedRaceId);
  }

  /** Neither now nor later. Those of the night may still be on the device. */
  protected get hasNoOdds(): boolean {
    const isKnown = this.raceUpdated && !!this.odds.raceDate;
    return isKnown && !this.raceNum && this.currentTab !== OddsHotTrendTabs.overnightTracking;
  }

  protected get raceTime(): string {
    return this.raceCard?.RaceDateTime.slice(11, 16) ?? '';
  }

  /** How old the odds on screen are; the night's say so themselves. */
  protected get oddsTime(): number | undefined {
    const hasAge = this.currentTab !== OddsHotTrendTabs.overnightTracking && !this.showHotNoTrend();
    return hasAge ? this.odds.oddsTimes[this.raceNum - 1] : undefined;
  }

  protected get isResultShown(): boolean {
    return this.isRaceEnded && this.results.areShown(this.raceDate);
  }

  /** The view on screen has nothing to show for the race, and it is known. */
  protected showHotNoTrend(): boolean {
    const { odds, raceNum } = this;
    if (!this.raceUpdated || (odds.isLive && odds.isCatchingUp)) return false;
    const totals = odds.betMoneys[raceNum - 1]?.slice(0, 4);
    switch (this.currentTab) {
      case OddsHotTrendTabs.immediateOdds:
        return odds.racesOdds[raceNum - 1]?.oddW.length === 0;
      case OddsHotTrendTabs.oddsHistory:
        // Those that the device has kept come without totals.
        if (odds.racesOddsKeyRecords[raceNum - 1]?.odd.length) return false;
        return !!totals && totals.reduce((sum, total) => sum + total, 0) <= 0;
      default:
        return false;
    }
  }

  /** A view without odds says it in their place; on a phone on its side the strip at the foot does. */
  protected get isNoticeShown(): boolean {
    const { odds, raceNum } = this;
    if (!raceNum || odds.isLive || this.seenUntil === odds.updatedTime || this._responsiveProvider.isFlat())
      return false;
    if (this.currentTab !== OddsHotTrendTabs.overseasOdds) return !this.showHotNoTrend();
    return !!odds.overseasOddsAll[raceNum - 1]?.horses.length;
  }

  override canPageAutoHide(responsive: ResponsiveProvider): boolean {
    return super.canPageAutoHide(responsive) && !this.isNoticeShown;
  }

  ionViewWillEnter(): void {
    const raceId = this.takeRace() ?? this.selectedRaceId;
    const lastTab =
      this.ticked.first(AutomationSettingPages.Odds, ODDS_TABS_BY_NAME) ??
      this.session.get<OddsHotTrendTabs>(Constants.SESSION_ODDS_HOT_TREND_SELECTED_TAB);
    const isKnown = ODDS_TABS.some(({ tab }) => tab === lastTab);
    this.changeTab(isKnown ? lastTab! : OddsHotTrendTabs.immediateOdds);
    void this.begin(raceId);
  }

  ionViewWillLeave(): void {
    this.tapped = undefined;
    this.odds.setOddChangePage(OddsHotTrendTabs.None);
    void this.filters.leave();
  }

  protected async openRace(raceId: number): Promise<void> {
    const race = this.raceList.find(({ RaceID }) => RaceID === raceId);
    if (!race) return;
    if (raceId !== this.selectedRaceId) {
      this.resetHeader();
      this.tapped = undefined;
      this.raceUpdated = this.isRaceEnded = false;
      this.filters.currentHorse = '';
    }
    this.selectedRaceId = raceId;
    this.raceCard = race;
    this.tellEngine();
    await this.setRaceEnded();
    this.raceUpdated ||= this.selectedRaceId === raceId;
  }

  protected changeTab(tab: OddsHotTrendTabs): void {
    this.tapped = undefined;
    if (tab !== this.currentTab) this.resetHeader();
    this.currentTab = tab;
    this.session.put(Constants.SESSION_ODDS_HOT_TREND_SELECTED_TAB, tab);
    this.tellEngine();
    const screen = AnalyticsOddsHotTrend.tabNames.value[tab];
    if (screen) this.analytics.screenView(screen);
    if (tab === OddsHotTrendTabs.overseasOdds) void this.patent.showPatentInfoMessage('odds');
  }

  /** Newer odds than those on screen, whatever the view shows. */
  protected refreshData(): void {
    const { currentTab, selectedRaceId, raceNum } = this;
    if (currentTab === OddsHotTrendTabs.overnightTracking) this.nightRefreshes++;
    else void this.refresh.refreshData(currentTab, selectedRaceId, raceNum);
  }

  protected popup(request: OddsPopupRequest): void {
    this.tapped = request;
  }

  protected async showPopover({ horse }: HorseFavRequest): Promise<void> {
    await this.markPopover.open(horse);
  }

  private async begin(raceId: number): Promise<void> {
    if (await this.goToDayOf(raceId)) await this.reload(raceId);
  }

  /** The races as they are now. The one on screen stays while the meeting has it. */
  private async reload(raceId = this.selectedRaceId): Promise<void> {
    const former = this.selectedRaceId;
    await this.meeting.run(
      () => this.db.getRaceNum(this.raceDate),
      async (races) => {
        this.raceList = races;
        const byId = (id: number) => races.find(({ RaceID }) => RaceID === id);
        // The user may have gone to another race meanwhile.
        const wanted = this.selectedRaceId === former ? raceId : this.selectedRaceId;
        const race = byId(wanted) ?? byId(this.state.selectedRaceId) ?? raceToBeginWith({ races });
        if (race) await this.openRace(race.RaceID);
      },
    );
  }

  private async setRaceEnded(): Promise<void> {
    await this.race.run(
      () => this.db.checkRaceEnd(this.raceDate, this.raceCard?.RaceNum ?? 0),
      (race) => (this.isRaceEnded = race?.IsRaceEnded === 1),
    );
  }

  private tellEngine(): void {
    this.odds.setOddChangePage(this.currentTab, true, this.selectedRaceId, this.raceNum);
  }
}

const tabOf = ({ payload }: StackChild['state']): OddsHotTrendTabs =>
  (payload as { tab: OddsHotTrendTabs }).tab;

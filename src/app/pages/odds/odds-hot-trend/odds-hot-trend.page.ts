/*
 * Drives the odds page: which race, which view, and whether the server is connected. Entering
 * settles the date and the view first, then reload fetches the races and hands one to openRace; a
 * database update takes the same road again. The race list and the end-of-race check each have
 * their own LatestRequest, so neither counts as a newer request of the other. A change of race or
 * view reaches the odds engine through tellEngine, and leaving sets the engine to no view, which
 * entering undoes.
 */
import { Component, inject, ViewChild } from '@angular/core';
import { IonContent, IonHeader, type ViewWillEnter, type ViewWillLeave } from '@ionic/angular';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { type HorseFavRequest, type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { type MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { FavPopover } from '#app/components/runners/horse-fav-popover/open-fav-popover';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { SessionProvider } from '#app/providers/base/session/session';
import { DbProvider } from '#app/providers/data/db';
import { type RaceTab } from '#app/providers/data/racing-data/queries/races';
import { AnalyticsProvider } from '#app/providers/navigation/analytics/analytics';
import { type StackChild } from '#app/providers/navigation/page-stack/route-stack';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { AnalyticsOddsHotTrend, ArrowKeys, OddsHotTrendTabs, StackChildrenType } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { OddsHotTrendHeaderComponent } from './header/odds-hot-trend-header.component';
import { HistoryFilters } from './history-filters';
import { ODDS_TABS } from './odds-tabs';

/** The odds of one race: every pool now, how they came, the night before, and the markets abroad. */
@Component({
  selector: 'page-odds-hot-trend',
  imports: [IonContent, IonHeader, OddsHotTrendHeaderComponent],
  providers: [HistoryFilters],
  templateUrl: './odds-hot-trend.page.html',
  styleUrl: './odds-hot-trend.page.scss',
})
export class OddsHotTrendPage extends RaceDayPage implements ViewWillEnter, ViewWillLeave {
  protected readonly filters = inject(HistoryFilters);
  protected readonly odds = inject(OddsChangeProvider);
  private readonly db = inject(DbProvider);
  private readonly session = inject(SessionProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly analytics = inject(AnalyticsProvider);
  private readonly server = inject(WebSocketService);
  private readonly favPopover = inject(FavPopover);

  @ViewChild(OddsHotTrendHeaderComponent) private readonly oddsHotTrendHeader!: OddsHotTrendHeaderComponent;

  protected readonly OddsHotTrendTabs = OddsHotTrendTabs;
  protected readonly meeting = new LatestRequest();
  private readonly race = new LatestRequest();
  protected raceDate = '';
  protected raceList: RaceTab[] = [];
  protected selectedRaceId = -1;
  /** The race shown. */
  protected raceCard?: RaceTab;
  protected isRaceEnded = false;
  /** All is known that tells whether the race has odds. */
  protected raceUpdated = false;
  protected currentTab: OddsHotTrendTabs = OddsHotTrendTabs.None;
  protected isForecastExpanded = false;
  protected isConnected = true;
  /** The figure that the user asks about. */
  protected tapped?: OddsPopupRequest;

  constructor() {
    super();
    const { shown } = this;
    // The test of the type comes first because tabOf casts the payload unchecked: only a Category
    // entry may be read as a tab.
    shown.onBack(({ type, state }) => type === StackChildrenType.Category && this.changeTab(tabOf(state)));
    shown.on('db:updated', () => this.reload());
    shown.on('dividend:broadcastReceived', () => this.setRaceEnded());
    shown.on('connectionService:change', () => this.lookAtConnection());
    void this.filters.restore();
  }

  protected get header(): MainHeaderComponent {
    return this.oddsHotTrendHeader.mainHeader;
  }

  /** From 1. */
  protected get raceNum(): number {
    return this.raceCard?.RaceNum ?? 0;
  }

  ionViewWillEnter(): void {
    this.lookAtConnection();
    const raceId = this.takeRace();
    // The device's own page of the day, unless a link names another one.
    this.raceDate = this.navParams.get<string>('raceDate') || this.raceDate || this.state.raceDate;
    // The view kept in the session counts only if the header offers it. A missing one, or one
    // outside ODDS_TABS such as lastTenMinSummary, gives way to immediateOdds.
    const lastTab = this.session.get<OddsHotTrendTabs>(Constants.SESSION_ODDS_HOT_TREND_SELECTED_TAB);
    const isKnown = ODDS_TABS.some(({ tab }) => tab === lastTab);
    // The engine hears of the view here with the race id known so far, -1 until a race has been
    // opened. openRace tells it again once the reload has found the race.
    this.changeTab(isKnown ? lastTab! : OddsHotTrendTabs.immediateOdds);
    void this.reload(raceId ?? this.selectedRaceId);
  }

  ionViewWillLeave(): void {
    this.tapped = undefined;
    this.odds.setOddChangePage(OddsHotTrendTabs.None);
    void this.filters.leave();
  }

  /**
   * Opens a race of raceList; an id that isn't in it changes nothing. A reload comes through here
   * with the same race too: its card and the end check are then renewed, while the tapped figure
   * and the chosen horse stay.
   */
  protected async openRace(raceId: number): Promise<void> {
    const race = this.raceList.find(({ RaceID }) => RaceID === raceId);
    if (!race) return;
    if (raceId !== this.selectedRaceId) {
      this.resetHeader();
      this.tapped = undefined;
      this.raceUpdated = this.isRaceEnded = false;
      this.filters.currentHorse = '';
    }
    // Id and card must be set before the next two calls: the engine is told both, and the end
    // check takes raceNum from the card.
    this.selectedRaceId = raceId;
    this.raceCard = race;
    this.tellEngine();
    await this.setRaceEnded();
    // Another race may have been opened during the wait, so only the one still selected is marked
    // as known. If 11 is opened and then 12, the late return for 11 finds 12 selected and leaves
    // the flag alone. The ||= keeps a true that the same race had before a reload.
    this.raceUpdated ||= this.selectedRaceId === raceId;
  }

  /**
   * Sets currentTab before tellEngine, which reads it from the field. The tapped figure belongs to
   * the view being left, so it goes even when the same tab is chosen again.
   */
  protected changeTab(tab: OddsHotTrendTabs): void {
    this.lookAtConnection();
    this.tapped = undefined;
    this.currentTab = tab;
    this.isForecastExpanded = !!this.storage.get(Constants.STORAGE_KEY_ODDS_FORECAST_EXPANDED);
    this.tellEngine();
    // A tab without an analytics name, as None may be, sends no screen view.
    const screen = AnalyticsOddsHotTrend.tabNames.value[tab];
    if (screen) this.analytics.screenView(screen);
  }

  /** The race before or after this one. The list goes round at its ends. */
  protected arrowHandler(key: ArrowKeys): void {
    const { raceList: races } = this;
    const index = races.findIndex(({ RaceID }) => RaceID === this.selectedRaceId);
    // Without this stop, an index of -1 would lead right to the first race and left to the last
    // but one.
    if (index < 0) return;
    // Going left needs no remainder, since at(-1) is the last race. Going right does, as
    // at(length) gives undefined: with 9 races, index 8 leads to 9 % 9 = 0.
    this.choose(races.at(key === ArrowKeys.Left ? index - 1 : (index + 1) % races.length)!);
  }

  protected popup(request: OddsPopupRequest): void {
    this.tapped = request;
  }

  protected async showPopover({ horse }: HorseFavRequest): Promise<void> {
    await this.favPopover.open(horse);
  }

  /** The races as they are now. The one on screen stays while the meeting has it. */
  private async reload(raceId = this.selectedRaceId): Promise<void> {
    await this.meeting.run(
      () => this.db.getRaceNum(this.raceDate),
      async (races) => {
        // Must come before openRace, which looks the id up in this list. That holds for a race
        // from getUpcomingRace as well: if the list lacks it, nothing is opened.
        this.raceList = races;
        const wanted = [raceId, this.state.selectedRaceId];
        const race = races.find(({ RaceID }) => wanted.includes(RaceID)) ?? Util.getUpcomingRace(this.state);
        if (race) await this.openRace(race.RaceID);
      },
    );
  }

  private async setRaceEnded(): Promise<void> {
    // Asks about the race on the current card, with number 0 while there is none. Only an
    // IsRaceEnded of exactly 1 counts as ended; a missing record gives false.
    await this.race.run(
      () => this.db.checkRaceEnd(this.raceDate, this.raceNum),
      (race) => (this.isRaceEnded = race?.IsRaceEnded === 1),
    );
  }

  private tellEngine(): void {
    this.odds.setOddChangePage(this.currentTab, true, this.selectedRaceId, this.raceNum);
  }

  private lookAtConnection(): void {
    this.isConnected = this.server.isConnected();
  }
}

/**
 * The constructor can name this constant although it stands below the class, because it is read
 * only when a back step calls the handler, after the module has loaded.
 */
const tabOf = ({ payload }: StackChild['state']): OddsHotTrendTabs =>
  (payload as { tab: OddsHotTrendTabs }).tab;

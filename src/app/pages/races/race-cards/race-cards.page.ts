import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectorRef, Component, inject, ViewChild } from '@angular/core';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import {
  IonContent,
  IonFooter,
  IonHeader,
  type RefresherCustomEvent,
  type ViewDidEnter,
  type ViewWillEnter,
  type ViewWillLeave,
} from '#app/platform/kit';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { RunnerBoxesComponent } from '#app/components/runners/runner-boxes/runner-boxes.component';
import { CategoryTabsComponent } from '#app/components/races/race-card-header/header-of-boxes-and-comparison.component';
import { CategoryTabsResponsiveComponent } from '#app/components/races/race-card-header/header-of-rows.component';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { LatestSharpMovesButtonComponent } from '#app/components/odds/latest-sharp-moves/latest-sharp-moves-button.component';
import { OddsHistoryPopoverComponent } from '#app/components/odds/latest-sharp-moves/latest-sharp-moves.component';
import { RaceCardFabComponent } from '#app/components/races/hide-results-button/hide-results-button.component';
import { HoldToNoteHintComponent } from '#app/components/notes/hold-to-note/hold-to-note-hint.component';
import { ViewportWidthComponent } from '#app/components/controls/viewport-width/viewport-width.component';
import { RaceStepsComponent } from '#app/components/races/previous-and-next/previous-and-next.component';
import { ProAnalysisPopoverComponent } from '#app/components/tips/race-analysis/race-analysis-popover.component';
import { ReplaysAndPhotosComponent } from '#app/components/results/replays-and-photos/replays-and-photos.component';
import { RunnerListComponent } from '#app/components/runners/runner-list/runner-list.component';
import { FirstPaint } from '#app/providers/base/first-paint/first-paint';
import { TickedTabs } from '#app/providers/navigation/auto-navigation/ticked-tabs';
import { NewerVersion } from '#app/providers/lifecycle/newer-version/newer-version';
import { ReadAhead } from '#app/providers/data/read-ahead/read-ahead';
import { AnalyticsProvider } from '#app/providers/navigation/analytics/analytics';
import { announceMoves } from '#app/providers/odds/move-alerts/move-alerts';
import { UsedFeatures } from '#app/providers/notices/banners/used-features';
import { PushNoticesProvider } from '#app/providers/notices/push-notices/push-notices';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { ArticlesAndLikes } from '#app/providers/tips/articles-and-likes/articles-and-likes';
import { SpeedMaps } from '#app/providers/tips/speed-maps/speed-maps';
import { Constants } from '#app/util/constants';
import { OneAtATime } from '#app/util/one-at-a-time';
import {
  AnalyticsRaceCards,
  AutomationSettingPages,
  EventTopic,
  HorseViewMode,
  OrderByType,
} from '#app/util/enums/index';
import { RaceCardCache } from './race-card-cache';
import { RaceLoadingMessage } from './race-loading-message';
import { OddsInRows } from './odds-in-rows';
import { RaceLoader } from './race-loader';
import { RaceComparisonComponent } from './race-comparison.component';
import { RunnerSorting } from './runner-sorting';
import { VisibleRowsFirst } from './visible-rows-first';
import { BelowTheRunnersComponent } from './below-the-runners.component';
import { SteadyHeightDirective } from '#app/directives/steady-height.directive';
import { SteadyRowsDirective } from './steady-rows.directive';
import { VIEW_MODES } from './sections-to-load';
import { TabletSuggestion } from './tablet-suggestion';

/** How long a pull holds the list down before the odds are asked for: shorter, and it looks as if nothing happened. */
const PULL = 1000;

const ALL_RESULTS_FROM = 1728;

/** What an unattended run shows of a race. */
const { RaceCardSimple, RaceCardDetail } = HorseViewMode;
const AUTO_RUN_VIEWS = { RaceCardSimple, RaceCardDetail };

/** The home screen: one race of the meeting at a time, its runners and their odds. */
@Component({
  selector: 'page-race-cards',
  imports: [
    NotReadComponent,
    RunnerBoxesComponent,
    CategoryTabsComponent,
    CategoryTabsResponsiveComponent,
    HoldToNoteHintComponent,
    IonContent,
    IonFooter,
    IonHeader,
    IonRefresher,
    IonRefresherContent,
    MainHeaderComponent,
    NgTemplateOutlet,
    LatestSharpMovesButtonComponent,
    OddsHistoryPopoverComponent,
    ProAnalysisPopoverComponent,
    RaceCardFabComponent,
    RaceComparisonComponent,
    ReplaysAndPhotosComponent,
    BelowTheRunnersComponent,
    RaceStepsComponent,
    RunnerListComponent,
    SteadyHeightDirective,
    SteadyRowsDirective,
    ViewportWidthComponent,
  ],
  providers: [
    RaceCardCache,
    RaceLoadingMessage,
    OddsInRows,
    RaceLoader,
    ReadAhead,
    RunnerSorting,
    VisibleRowsFirst,
    TabletSuggestion,
  ],
  templateUrl: './race-cards.page.html',
  styleUrl: './race-cards.page.scss',
})
export class RaceCardsPage extends RaceDayPage implements ViewDidEnter, ViewWillEnter, ViewWillLeave {
  protected readonly loader = inject(RaceLoader);
  protected readonly odds = inject(OddsInRows);
  private readonly ahead = inject(ReadAhead);
  private readonly visibleRows = inject(VisibleRowsFirst);
  protected readonly firstPaint = inject(FirstPaint);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly sorting = inject(RunnerSorting);
  private readonly analytics = inject(AnalyticsProvider);
  private readonly features = inject(UsedFeatures);
  private readonly pushNotices = inject(PushNoticesProvider);
  private readonly newerVersion = inject(NewerVersion);
  private readonly tabletSuggestion = inject(TabletSuggestion);
  private readonly storage = inject(CustomStorageProvider);
  private readonly results = inject(ShownResults);
  private readonly ticked = inject(TickedTabs);

  @ViewChild(MainHeaderComponent) protected readonly header!: MainHeaderComponent;

  protected readonly HorseViewMode = HorseViewMode;
  protected readonly VIEW_MODES = VIEW_MODES;

  private readonly reloading = new OneAtATime(() => this.reload());
  /** What the next reload is asked for beside the race. */
  private wanted = { odds: false, dbUpdated: false };
  /** The view is one of an unattended run. */
  private isOfRun = false;

  constructor() {
    super();
    const { shown } = this;
    // One reload, however many of these come together.
    shown.on('db:updated', () => this.initUIForViewWillEnter(true, true));
    shown.on('dividend:broadcastReceived', () => this.initUIForViewWillEnter(true));
    shown.on('userSettings:changeLanguage', () => {
      this.loader.forgetTexts();
      return this.initUIForViewWillEnter();
    });
    shown.on('db:raceDateChanged', () =>
      this.state.checkNewRaceCard().catch((error) => console.warn('[checkNewRaceCard]', error)),
    );
    for (const topic of ['dataChanged:horse', 'dataChanged:finesse'] as const)
      shown.on(topic, () => this.reloadHorse());
    shown.on('odds:updated', () => this.odds.reloadOdds());
    shown.on(EventTopic.RefreshOddsCompleted, () => this.odds.reloadOdds());
    shown.on(
      'db:completed',
      () => (this.navParams.get('refreshOdds') ?? true) && this.odds.loadOverseasOdds(),
    );
    announceMoves(() => this.odds.raceNum);
    const speedMaps = inject(SpeedMaps);
    shown.on('db:completed', () => speedMaps.downloadDateSpeedMap(this.state.raceDate));
    const articles = inject(ArticlesAndLikes);
    for (const topic of ['db:completed', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => articles.fetchAll(this.state.raceDate));
  }

  ionViewWillEnter(): void {
    this.showView(this.ticked.first(AutomationSettingPages.RaceCard, AUTO_RUN_VIEWS));
    const raceId = this.takeRace();
    const { races, selectedRaceId } = this.state;
    // From a page about another day one comes back to the race that one had left.
    const isOfMeeting = !races.length || races.some(({ RaceID }) => RaceID === raceId);
    if (raceId && raceId !== selectedRaceId && isOfMeeting) {
      this.resetHeader();
      this.loader.choose(raceId);
    }
    void this.initUIForViewWillEnter(true);
  }

  /** On the return, all races are read anew: until then, the page that comes need not wait for them. */
  ionViewWillLeave(): void {
    this.ahead.stop();
  }

  ionViewDidEnter(): void {
    this.pushNotices.register();
    void this.newerVersion.performManualUpdate();
  }

  /** The latest meeting's, whatever day the user has read about elsewhere. */
  override get raceDate(): string {
    return this.state.raceDate;
  }

  /** How the races ended. */
  protected get raceResultsShowHide(): boolean {
    return this.results.areShown(this.state.raceDate);
  }

  protected set raceResultsShowHide(isShown: boolean) {
    this.results.show(this.state.raceDate, isShown);
    // An order by result would still tell it.
    this.sorting.arrange();
  }

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  protected get isMobile(): boolean {
    return this._responsiveProvider.isMobile();
  }

  protected get isResultOrder(): boolean {
    return this.state.selectedOrder === OrderByType.OrderBy_RaceResult;
  }

  /** Who has seen the race looks at its result. */
  protected get hasMoves(): boolean {
    return !!this.loader.card && !this.loader.card.race.IsOver;
  }

  /** How the runners stand. A result has rows alone. */
  protected get view(): HorseViewMode {
    const viewMode = this.state.viewMode!;
    return this.isResultOrder && viewMode !== RaceCardDetail ? RaceCardSimple : viewMode;
  }

  protected get isInRows(): boolean {
    return this.view === HorseViewMode.RaceCardSimple || this.view === HorseViewMode.RaceCardDetail;
  }

  /** How many rows of the result show. A wide screen has room for all of them in Chinese. */
  protected get rowLimit(): number {
    const { limit } = this.visibleRows;
    if (!this.isResultOrder) return limit;
    const count = this.state.horsesViewCount;
    const isWide = !this.isEnglish && this._responsiveProvider.currentScreenWidth.value >= ALL_RESULTS_FROM;
    return isWide || !count ? limit : Math.min(count, limit);
  }

  /**
   * Shows the selected race as it is now. Notices that come together, as after a return to the page, make one load;
   * those that come during a load make one more.
   */
  initUIForViewWillEnter(forceRefreshOdds = false, dbUpdated = false): Promise<void> {
    this.wanted.odds ||= forceRefreshOdds;
    this.wanted.dbUpdated ||= dbUpdated;
    return this.reloading.run();
  }

  /**
   * The rows of the selected race, with the user's marks on them. Marks come several at a time, so the other races
   * are read when they are wanted: else each mark would wait for all of them.
   */
  async reloadHorse(): Promise<void> {
    await this.loader.reloadCard();
  }

  protected async openRace(raceId: number): Promise<void> {
    // Where the race is named: half way down, its runners look like those of the former one.
    if (raceId !== this.state.selectedRaceId) this.resetHeader();
    if (await this.loader.open(raceId)) this.readAhead();
  }

  sortRaceCard(order: OrderByType): void {
    this.sorting.setSelectedOrder(order);
    if (order === OrderByType.OrderBy_RaceResult) this.results.show(this.state.raceDate, true);
    this.sorting.arrange();
    this.analytics.screenView(AnalyticsRaceCards.viewOrder.value[order]!);
    if (order === OrderByType.OrderBy_RaceResult) return;
    const views = this.isMobile ? AnalyticsRaceCards.viewModeMobile : AnalyticsRaceCards.viewModeTablet;
    this.analytics.screenView(views.value[this.state.viewMode!]!);
  }

  changeViewMode(viewMode: HorseViewMode): void {
    this.state.viewMode = viewMode;
    this.storage.set(Constants.STORAGE_KEY_RACE_CARD_VIEW_MODE, viewMode);
    // What was marked in the former view finds its place.
    this.sorting.arrange();
    const wantsMore = viewMode === RaceCardDetail || viewMode === HorseViewMode.RaceCardCompare;
    if (this.isMobile && wantsMore) void this.tabletSuggestion.presentAlert();
  }

  protected readonly showNextView = (): boolean =>
    this.ticked.showNext(
      AutomationSettingPages.RaceCard,
      AUTO_RUN_VIEWS,
      (view) => view === this.state.viewMode,
      (view) => this.showView(view),
    );

  changeHorseCountView(count: number): void {
    this.state.horsesViewCount = count;
    this.storage.set(Constants.STORAGE_KEY_RACE_CARD_HORSES_EXPANDED, count);
  }

  async doRefresh({ target }: RefresherCustomEvent): Promise<void> {
    this.features.note('refresh');
    try {
      await new Promise((resolve) => setTimeout(resolve, PULL));
      await this.odds.refresh();
    } finally {
      await target.complete();
    }
  }

  /** A view of the unattended run; without one, the user's own again. */
  private showView(view: HorseViewMode | undefined): void {
    if (view === undefined && !this.isOfRun) return;
    this.isOfRun = view !== undefined;
    this.state.viewMode = view ?? this.loader.storedViewMode();
    this.sorting.arrange();
  }

  /** For the very next frame: the rows, where they stay once the header has its races. */
  private showAtOnce(): void {
    this.changes.detectChanges();
    this.measure();
  }

  private async reload(): Promise<void> {
    const { odds, dbUpdated } = this.wanted;
    this.wanted = { odds: false, dbUpdated: false };
    const { raceDate } = this;
    const isShown = await this.loader.reload();
    // Half way down, its runners would look like those of the former meeting.
    if (raceDate && raceDate !== this.raceDate) this.resetHeader();
    if (!this.firstPaint.isPainted()) this.showAtOnce();
    void this.firstPaint.show();
    // A slow phone may take half a minute for them: a new race card or result does not wait so long.
    const opening = isShown && odds ? this.odds.openMeeting(dbUpdated) : Promise.resolve();
    void opening.then(() => this.readAhead());
  }

  private readAhead(): void {
    if (this.shown.isOnScreen) this.loader.readAhead();
  }
}

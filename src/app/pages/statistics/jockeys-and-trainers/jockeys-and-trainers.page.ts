/*
 * Shows the board of a meeting and keeps it up to date while it is open. The switches say what is
 * wanted, the board in view holds what was read, and on each change detection the races and
 * records in view are derived from these two. Events either read the board again, for changed
 * data, or only pass on new odds. Turns of a switch go through `change`, which decides whether to
 * sort, to read or to do neither.
 */
import { Component, type DoCheck, inject, ViewChild } from '@angular/core';
import { IonContent, IonHeader, type ViewWillEnter, type ViewWillLeave } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { MAIN_HEADER_DISPLAY_MODE } from '#app/components/frame/main-header/header-host';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { JockeySuspensionComponent } from '#app/components/races/jockey-suspension/jockey-suspension.component';
import { JockeyTrainerPopoverComponent } from '#app/components/runners/runner-popover/runner-popover.component';
import { type BoardRow, type BoardRunner } from '#app/model/board-row';
import { DbProvider } from '#app/providers/data/db';
import { TickedTabs } from '#app/providers/navigation/auto-navigation/ticked-tabs';
import { AnalyticsProvider } from '#app/providers/navigation/analytics/analytics';
import {
  AnalyticsJockeyTrainer,
  AutomationSettingPages,
  EventTopic,
  IN_RACE_HORSE_MENU,
} from '#app/util/enums/index';
import { BoardCategory, BoardReader } from './board/board-reader';
import { type BoardRequest, BoardTableComponent, BoardView } from './board/board-table.component';
import { BoardInView } from './board-in-view';
import { BoardRemarksComponent } from './board-remarks.component';
import { AUTO_RUN_BOARDS } from './auto-run-boards';
import { BoardSwitches, type Switches } from './board-switches';
import { DesktopRebuild } from './desktop-rebuild';
import { PersonPopoverComponent } from './person-popover.component';
import { RacesInView } from './races-in-view';
import { RecordsInView } from './records-in-view';

/** Who rides and trains at a meeting: a row for each of them, a column for each race. */
@Component({
  selector: 'page-jockey-trainer',
  imports: [
    BoardRemarksComponent,
    BoardTableComponent,
    IconComponent,
    IonContent,
    IonHeader,
    JockeySuspensionComponent,
    JockeyTrainerPopoverComponent,
    MainHeaderComponent,
    NotReadComponent,
    PersonPopoverComponent,
    TranslatePipe,
  ],
  providers: [BoardInView, BoardReader, BoardSwitches, DesktopRebuild, RacesInView, RecordsInView],
  templateUrl: './jockeys-and-trainers.page.html',
  styleUrl: './jockeys-and-trainers.page.scss',
})
export class JockeyTrainerPage extends RaceDayPage implements DoCheck, ViewWillEnter, ViewWillLeave {
  protected readonly switches = inject(BoardSwitches);
  protected readonly board = inject(BoardInView);
  protected readonly races = inject(RacesInView);
  protected readonly records = inject(RecordsInView);
  private readonly db = inject(DbProvider);
  private readonly analytics = inject(AnalyticsProvider);
  private readonly rebuild = inject(DesktopRebuild);
  private readonly ticked = inject(TickedTabs);

  @ViewChild(MainHeaderComponent) protected readonly header!: MainHeaderComponent;
  /**
   * Undefined until the view has rendered a table, so odds that come earlier pass it by.
   */
  @ViewChild(BoardTableComponent) private readonly table?: BoardTableComponent;

  protected readonly MAIN_HEADER_DISPLAY_MODE = MAIN_HEADER_DISPLAY_MODE;
  protected readonly BoardCategory = BoardCategory;
  /** On which the header opens the other pages. None on the board of a meeting that has just come. */
  protected selectedRaceId =
    this.takeRace() ?? (this.navParams.get('raceDate') ? -1 : this.state.selectedRaceId);
  /** What a horse's page is opened with. */
  protected readonly horsePage = {
    isEntryCard: this.isEntryCard,
    isInRace: !this.isEntryCard,
    selectedCategory: IN_RACE_HORSE_MENU.SUMMARY_N_PAST_RESULT,
  };
  protected runner?: BoardRequest<BoardRunner>;
  protected person?: BoardRequest<BoardRow>;

  /**
   * The listeners come first, then the switches, and reading last: `sort` and `openBoard` take
   * their settings from the switches.
   */
  constructor() {
    super();
    const { shown, board } = this;
    // Back takes the same way as a tap, so the board is sorted or read again where the former step
    // needs it.
    shown.onBack((step) => this.change(this.switches.before(step)));
    shown.on('db:updated', () => this.followMeeting());
    for (const topic of ['dataChanged:horse', 'secretModeUpdated', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => board.reload());
    for (const topic of ['odds:updated', 'oddsChange:overseasOdds', EventTopic.RefreshOddsCompleted] as const)
      shown.on(topic, () => this.followOdds());
    shown.onResize(() => {
      // Read at the time of the resize, so the page made anew gets the race selected by then. An
      // entry card ends here with true and is never rebuilt.
      const { isEntryCard, raceDate, selectedRaceId } = this;
      return isEntryCard || this.rebuild.follow({ raceDate, selectedRaceId });
    });
    // Set directly and not by `change`, which would open the board before `begin` has settled the
    // day.
    this.switches.set(this.ticked.first(AutomationSettingPages.JTCombo, AUTO_RUN_BOARDS) ?? {});
    board.sort(this.switches.now.isChallenge);
    void this.begin();
  }

  /**
   * Runs on every change detection, so both calls must cost little when nothing is new: for the
   * same list and window, or the same board, they return early and keep their objects.
   */
  ngDoCheck(): void {
    this.races.follow(this.board.shown?.races ?? [], this.switches.isInWindows);
    // Outside the records view nothing is read; turning to it later reads them for the board shown
    // by then.
    this.records.follow(this.board.shown, this.switches.view === BoardView.Records);
  }

  ionViewWillEnter(): void {
    this.board.followResults();
  }

  ionViewWillLeave(): void {
    // Both hold on to an element of this page as their anchor, so neither is kept once the page is
    // left.
    this.runner = this.person = undefined;
  }

  protected openRace(raceId: number): void {
    this.selectedRaceId = raceId;
  }

  /** A switch of the header, turned by the user, by Back, or in an unattended run. */
  protected change(changed: Partial<Switches>): void {
    // Comes before everything else, because `openBoard` reads the category from the switches and
    // not from `changed`.
    this.switches.set(changed);
    const { category, isChallenge } = changed;
    // Compared with undefined, since false is a real value of `isChallenge`. A change of the view
    // alone ends here: the table needs neither a new order nor a new reading.
    if (category === undefined && isChallenge === undefined) return;
    this.resetHeader();
    if (isChallenge !== undefined) this.board.sort(isChallenge);
    if (category !== undefined) void this.openBoard();
  }

  /**
   * For choices by the user only. Back and the unattended run call `change` themselves and so
   * report no screen view. The category is also the index into the list of names.
   */
  protected chooseCategory(category: number): void {
    this.change({ category: category as BoardCategory });
    this.analytics.screenView(AnalyticsJockeyTrainer.category.value[category]!);
  }

  /**
   * An arrow function, so that `this` still holds when it is handed on as a callback.
   */
  protected readonly showNextView = (): boolean =>
    this.ticked.showNext(
      AutomationSettingPages.JTCombo,
      AUTO_RUN_BOARDS,
      (board) => this.switches.stand(board),
      (board) => this.change(board),
    );

  private async begin(): Promise<void> {
    // The day has to be settled first, because `openBoard` reads the date. Without one nothing is
    // opened.
    if (await this.goToDayOf(this.selectedRaceId)) await this.openBoard();
  }

  private openBoard(): Promise<void> {
    const { raceDate, isEntryCard } = this;
    return this.board.open({ raceDate, isEntryCard, category: this.switches.now.category });
  }

  /** From the meeting of the race cards to the next one; whoever reads a past day stays there. */
  private async followMeeting(): Promise<void> {
    const isLatest = !this.isEntryCard && this.raceDate === this.state.raceDate;
    // The database is asked only for a reader of the latest meeting. A past day, a failed query
    // and an unchanged date all end in a plain reload.
    const day = isLatest && (await this.db.getLastRaceDate().catch(() => null));
    if (!day || day === this.raceDate) return this.board.reload();
    this.day = day;
    // The race selected so far belongs to the former meeting; -1 stands for none, as at the start.
    this.selectedRaceId = -1;
    await this.openBoard();
  }

  private followOdds(): void {
    // The board goes first, as the table takes the odds from the runners' records.
    this.board.followOdds();
    this.table?.followOdds();
  }
}

/*
 * Shows the statistics tables of one race and keeps them in step with the data, the odds and the
 * user's arrangement. On entering, the page opens the race it was given, or else the selected one,
 * and meanwhile loads the arrangement; if it was opened for one table, that table is then held
 * below the header. The race, the arrangement and the hold are provided here, so each page
 * instance has its own and shares them with the tables inside it.
 */
import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, Component, type ElementRef, inject, Injector, ViewChild } from '@angular/core';
import { IonContent, IonFooter, IonHeader, type ViewWillEnter, type ViewWillLeave } from '#app/platform/kit';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { ViewportWidthComponent } from '#app/components/controls/viewport-width/viewport-width.component';
import { RaceStepsComponent } from '#app/components/races/previous-and-next/previous-and-next.component';
import { SpeedMapButtonComponent } from '#app/components/tips/speed-map/speed-map-button.component';
import { ProAnalysisPopoverComponent } from '#app/components/tips/race-analysis/race-analysis-popover.component';
import { JockeyTrainerPopoverComponent } from '#app/components/runners/runner-popover/runner-popover.component';
import { type RunnerRequest } from '#app/components/statistics/statistics-table/statistics-table';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { VIEW_PORT_INDICATOR } from '#app/util/constants/display';
import { OddsHotTrendTabs, StatComponent } from '#app/util/enums/index';
import { RaceInView } from '#app/providers/statistics/race-in-view/race-in-view';
import { StatHeaderComponent } from './runner-selector.component';
import { StatTableDirective } from './stat-table.directive';
import { TableArrangement } from './table-arrangement';
import { TableOnTop } from './table-on-top';
import { TABLES } from './tables';

/** Twelve tables that set the runners of a race against the last seasons. */
@Component({
  selector: 'page-stats',
  imports: [
    IonContent,
    IonFooter,
    IonHeader,
    JockeyTrainerPopoverComponent,
    MainHeaderComponent,
    NgTemplateOutlet,
    ProAnalysisPopoverComponent,
    RaceStepsComponent,
    SpeedMapButtonComponent,
    StatHeaderComponent,
    StatTableDirective,
    ViewportWidthComponent,
  ],
  providers: [RaceInView, TableArrangement, TableOnTop],
  templateUrl: './statistics.page.html',
  styleUrl: './statistics.page.scss',
})
export class StatsPage extends RaceDayPage implements ViewWillEnter, ViewWillLeave {
  protected readonly race = inject(RaceInView);
  protected readonly arrangement = inject(TableArrangement);
  /**
   * Provided by this component, so the ElementRef it injects is the page's own element, on which
   * it listens for the user's touches.
   */
  private readonly onTop = inject(TableOnTop);
  private readonly odds = inject(OddsChangeProvider);
  private readonly injector = inject(Injector);

  @ViewChild(MainHeaderComponent) protected readonly header!: MainHeaderComponent;
  @ViewChild('tables') private readonly tables!: ElementRef<HTMLElement>;

  protected readonly StatComponent = StatComponent;
  protected readonly TABLES = TABLES;
  protected readonly VIEW_PORT_INDICATOR = VIEW_PORT_INDICATOR;
  protected tapped?: { horse: RaceCardHorse; anchor: Element };

  constructor() {
    super();
    const { shown, race } = this;
    shown.on('odds:updated', () => race.followOdds());
    for (const topic of ['db:updated', 'dataChanged:horse', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => race.reload());
    // Told of all that comes from other devices, also of the order of the tables.
    shown.on('dataChanged:notes', () => this.arrangement.load());
  }

  ionViewWillEnter(): void {
    this.odds.setOddChangePage(OddsHotTrendTabs.stat, false);
    const raceId = this.takeRace();
    // A return that brings no race leaves the open one and its scroll place untouched. With none
    // open yet, the page goes on with the selected race.
    if (this.race.raceId > 0 && !raceId) return;
    void this.begin(raceId ?? this.state.selectedRaceId);
    // Before this starts, begin has run up to its first await, so an old hold is let go before a
    // new one can be set.
    void this.arrange(this.navParams.get<StatComponent>('scrollTo'));
  }

  ionViewWillLeave(): void {
    this.tapped = undefined;
    // Unlike leave, release keeps the padding below the tables, so the page does not get shorter
    // and lose its scroll place.
    this.onTop.release();
  }

  protected async openRace(raceId: number): Promise<void> {
    this.beginAtTop();
    await this.race.open(raceId);
  }

  protected showFavPopover({ horseID, anchor }: RunnerRequest): void {
    // The table hands over just an id. If the race has changed meanwhile and lacks that horse,
    // nothing opens.
    const horse = this.race.horses.find(({ HorseID }) => HorseID === horseID);
    if (horse) this.tapped = { horse, anchor };
  }

  /** On a return from another page, the race may be another one there, too. */
  private async begin(raceId: number): Promise<void> {
    // The same race again keeps its scroll place. Below, the race is opened only if goToDayOf
    // agrees.
    if (raceId !== this.race.raceId) this.beginAtTop();
    if (await this.goToDayOf(raceId)) await this.race.open(raceId);
  }

  private beginAtTop(): void {
    this.tapped = undefined;
    this.onTop.leave();
    this.resetHeader();
  }

  /** The tables as the user wants them, with the one on top for which the page was opened. */
  private async arrange(scrollTo: StatComponent | null): Promise<void> {
    await this.arrangement.load();
    // The enum's reverse lookup turns the number into the member's name, which hold uses as the
    // element id: 2 gives "JockeyDraw". 0 is a table as well, hence the comparison with null.
    const id = scrollTo !== null && StatComponent[scrollTo];
    if (!id) return;
    const scroller = await this.autoHideHeaderPageContent.getScrollElement();
    const header = this.autoHideHeaderPageHeader.nativeElement;
    const scroll = (by: number) => {
      scroller.scrollTop += by;
      // It hides for those who read on, not for the page's own steps.
      this.resetHeader(false);
    };
    // The list of tables is unset until load has run, so the hold waits for the render that puts
    // them into the DOM. After an await there is no injection context any more, so the injector is
    // passed along.
    afterNextRender(() => this.onTop.hold(this.tables.nativeElement, id, header, scroll), {
      injector: this.injector,
    });
  }
}

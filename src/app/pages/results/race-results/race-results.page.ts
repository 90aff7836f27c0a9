/*
 * Shows one past race, found by selectedRaceID, and lets the reader move on to others. Each change
 * of race ends in getRaceHistoryInfo, which replaces the race and its standard time together;
 * until that read succeeds the former ones stay. The tabs choose between four views by number,
 * without reading the race information again.
 */
import { ChangeDetectorRef, Component, inject, type OnInit } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { AutoHideHeaderPage } from '#app/baseClasses/auto-hide-header.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { FoldHeadComponent } from '#app/components/controls/fold-head/fold-head.component';
import { DividendComponent } from '#app/components/results/dividend/dividend.component';
import { DbProvider } from '#app/providers/data/db';
import { type RaceHistoryInfo } from '#app/providers/data/racing-data/queries/race-history';
import { openedWith } from '#app/providers/navigation/page-stack/go-to-page';
import { type RaceResultsParams } from '#app/providers/results/results-opener/results-opener';
import { LatestRequest } from '#app/util/latest-request';
import { RaceHistoryCategoryTabsComponent } from './category-tabs.component';
import { RaceIncidentReportComponent } from './incident-report/incident-report.component';
import { PastRaceChooserComponent } from './race-chooser/race-chooser.component';
import { RaceHistoryInfoComponent } from './films-and-times/films-and-times.component';
import { PastRaceSummaryComponent } from './race-summary/race-summary.component';
import { RaceHistoryResultComponent } from './result-table/result-table.component';
import { RunCommentsComponent } from './running-comments/running-comments.component';
import { SectionalTimeComponent } from './sectional-times/sectional-times.component';

/** A past race as it was run and what it paid. From here every other race of every other day is near. */
@Component({
  selector: 'page-race-history-n-dividend',
  imports: [
    NotReadComponent,
    BackButtonComponent,
    DividendComponent,
    FoldHeadComponent,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    PastRaceChooserComponent,
    PastRaceSummaryComponent,
    RaceHistoryCategoryTabsComponent,
    RaceHistoryInfoComponent,
    RaceHistoryResultComponent,
    RaceIncidentReportComponent,
    RunCommentsComponent,
    SectionalTimeComponent,
    TranslatePipe,
  ],
  templateUrl: './race-results.page.html',
  styleUrl: './race-results.page.scss',
})
export class RaceHistoryNDividendPage extends AutoHideHeaderPage implements OnInit {
  private readonly db = inject(DbProvider);
  private readonly changes = inject(ChangeDetectorRef);

  private readonly param = openedWith<RaceResultsParams>();
  /**
   * It is -1 where the page was opened without a race, and the queries are then asked for -1 too.
   */
  protected selectedRaceID = this.param('raceID') ?? -1;
  /** The horse one came from; -1 for none. */
  protected selectedHorseID = this.param('horseID') ?? -1;
  /** Results, sectional times, comments, incident report. */
  protected selectedCategory = 0;
  protected showDividend = true;
  /** Of the race chosen last, or still of the one before it. */
  protected raceHistoryInfo: RaceHistoryInfo | null = null;
  protected standardTime: string | null = null;
  protected readonly reading = new LatestRequest();

  constructor() {
    super();
    for (const topic of ['db:updated', 'userSettings:changeLanguage'] as const)
      this.shown.on(topic, () => this.getRaceHistoryInfo());
  }

  ngOnInit(): void {
    void this.getRaceHistoryInfo();
  }

  protected changeRace(raceID: number): void {
    // The header is reset only for another race. Choosing the same one again still reads it, but
    // leaves the header alone.
    if (raceID !== this.selectedRaceID) this.resetHeader();
    this.selectedRaceID = raceID;
    void this.getRaceHistoryInfo();
  }

  /** To the first race of a day. Whoever picks a day by itself no longer follows the horse. */
  protected changeRaceDate(raceID: number): void {
    this.selectedHorseID = -1;
    this.changeRace(raceID);
  }

  protected choose(category: number, tabs: HTMLElement): void {
    this.selectedCategory = category;
    // The view of the new category has to be in the DOM before moveNames runs and the tabs are
    // measured; otherwise both would work on the old one.
    this.changes.detectChanges();
    this.moveNames();
    // On a phone's side hardly a runner would be in sight below them.
    const { top, bottom } = tabs.getBoundingClientRect();
    // The top edge of the scrolling content, from which the distance is counted. With the tabs at
    // 300 to 340, the content starting at 56 and a window 400 high, 340 is more than 200, so a
    // flat screen scrolls by 300 - 56 = 244, which brings the tabs to the top if there is enough
    // below them.
    const start = tabs.closest('ion-content')!.getBoundingClientRect().top;
    if (bottom > innerHeight / 2 && this._responsiveProvider.isFlat())
      void this.autoHideHeaderPageContent.scrollByPoint(0, top - start, 200);
  }

  protected getRaceHistoryInfo(): Promise<boolean> {
    // Taken once at the start, so both queries ask for the same race even if selectedRaceID
    // changes meanwhile.
    const { db, selectedRaceID } = this;
    // Both answers are awaited and then written in one step, so a new race does not stand beside
    // the standard time of the former one. If either query fails, neither field is touched.
    return this.reading.run(
      () =>
        Promise.all([db.getRaceHistoryInfo(selectedRaceID), db.getRaceHistoryStandardTime(selectedRaceID)]),
      ([race, standardTime]) => ([this.raceHistoryInfo, this.standardTime] = [race, standardTime]),
    );
  }
}

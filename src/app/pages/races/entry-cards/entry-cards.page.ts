import { Component, inject, ViewChild } from '@angular/core';
import { IonContent, IonHeader, type ViewWillEnter } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { RaceDayPage } from '#app/baseClasses/race-day.page';
import { MAIN_HEADER_DISPLAY_MODE } from '#app/components/frame/main-header/header-host';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { RaceTabsComponent } from '#app/components/races/race-tabs/race-tabs.component';
import { RunnerListComponent } from '#app/components/runners/runner-list/runner-list.component';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { DbProvider } from '#app/providers/data/db';
import { type EntryCard } from '#app/providers/data/racing-data/queries/race-cards';
import { EntryCardManagerProvider } from '#app/providers/races/entry-card-manager/entry-card-manager';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { Constants } from '#app/util/constants';
import { HeaderButtonTab } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';

const { LOADING_ENTRY_CARD, CHANGING_ENTRY_CARD } = Constants;
/** Most races are there before anyone could read a line about them, and the overlay would catch the next tap. */
const PATIENCE = 400;
const NO_CARD: EntryCard = { HorseList: [] };

/** The horses entered for the coming meeting, one race at a time. */
@Component({
  selector: 'page-entry-cards',
  imports: [
    NotReadComponent,
    IonContent,
    IonHeader,
    MainHeaderComponent,
    RaceTabsComponent,
    RunnerListComponent,
    TranslatePipe,
  ],
  templateUrl: './entry-cards.page.html',
  styleUrl: './entry-cards.page.scss',
})
export class EntryCardsPage extends RaceDayPage implements ViewWillEnter {
  private readonly db = inject(DbProvider);
  private readonly entries = inject(EntryCardManagerProvider);
  private readonly marks = inject(HorseMarksProvider);
  private readonly loadingCtrl = inject(LoadingCtrlProvider);

  @ViewChild(MainHeaderComponent) protected readonly header!: MainHeaderComponent;

  protected readonly MAIN_HEADER_DISPLAY_MODE = MAIN_HEADER_DISPLAY_MODE;
  protected readonly HeaderButtonTab = HeaderButtonTab;
  protected readonly reading = new LatestRequest();
  /** Of the entries; empty while there are none, null until that is known. */
  protected entryDate: string | null = null;
  protected card = NO_CARD;
  protected selectedEntryId = -1;
  protected selectedEntryNum = 1;
  /** The race that the page was opened with. */
  private firstEntryId: number | null = null;

  constructor() {
    super();
    const { shown } = this;
    shown.on('db:updated', () => this.reload());
    shown.on('dataChanged:horse', () => this.reload());
    shown.on('userSettings:changeLanguage', () => this.startAnew());
  }

  ionViewWillEnter(): void {
    this.firstEntryId ??= this.takeRace();
    void (this.entryDate === null ? this.startAnew() : this.reload());
  }

  override get raceDate(): string {
    return this.entryDate ?? '';
  }

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  protected async openRace(entryId: number): Promise<void> {
    this.resetHeader();
    this.selectedEntryId = entryId;
    this.card = NO_CARD;
    await this.load(CHANGING_ENTRY_CARD);
  }

  /** The race on screen as it is now. */
  protected reload(): Promise<void> {
    return this.load(LOADING_ENTRY_CARD);
  }

  /** At the race that the page was opened with, or at the first one. */
  private startAnew(): Promise<void> {
    this.navParams.currentStack()?.children.splice(0);
    return this.openRace(this.firstEntryId ?? -1);
  }

  private async load(overlay: number): Promise<void> {
    const show = () => this.card === NO_CARD && this.loadingCtrl.createCmdLoading(overlay);
    const patience = setTimeout(show, PATIENCE);
    await this.reading.run(
      (isLatest) => this.read(isLatest),
      (card) => {
        this.card = card;
        this.selectedEntryId = card.RaceID ?? this.selectedEntryId;
      },
    );
    clearTimeout(patience);
    await this.loadingCtrl.dismissCmdLoading(overlay);
  }

  private async read(isLatest: () => boolean): Promise<EntryCard> {
    const [entryDate, raceNum] = await Promise.all([
      this.db.getLastEntryRaceDate(),
      this.raceNumOf(this.selectedEntryId),
    ]);
    // The tabs are there, and the right one is active, whether or not its horses can be read.
    if (isLatest()) Object.assign(this, { entryDate: entryDate ?? '', selectedEntryNum: raceNum });
    if (!entryDate) return NO_CARD;
    const addLateMarks = this.marks.startReading();
    const card = await this.db.getEntryCard(entryDate, raceNum);
    addLateMarks(card.HorseList);
    return card;
  }

  /** Of a race that the entries no longer have, the first one. */
  private async raceNumOf(entryId: number): Promise<number> {
    return entryId > 0 ? this.entries.getRaceNumByEntryId(entryId).catch(() => 1) : 1;
  }
}

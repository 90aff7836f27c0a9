import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  type DoCheck,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadingMoreComponent } from '#app/components/controls/loading-more/loading-more.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { HoldToNoteHintComponent } from '#app/components/notes/hold-to-note/hold-to-note-hint.component';
import { HorseFormRecordsBarrierTrialComponent } from '#app/components/records/barrier-trial-rows/barrier-trial-rows.component';
import { HorseFormRecordsRaceComponent } from '#app/components/records/past-race-row/past-race-row-chinese.component';
import { HorseFormRecordsRaceEngComponent } from '#app/components/records/past-race-row/past-race-row-english.component';
import { OverseasHorseFormRecordsComponent } from '#app/components/records/races-abroad/race-abroad-row.component';
import { NearEndDirective } from '#app/directives/near-end.directive';
import { type HorseHeader } from '#app/model/horse-header';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { DbProvider } from '#app/providers/data/db';
import { FormRecordsView } from '#app/providers/records/form-records-view/form-records-view';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { PatentNotice } from '#app/providers/notices/patent-notice/patent-notice';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { Constants } from '#app/util/constants';
import { FILTER_MODE, ScreenBreakpoint, VIEW_MODE } from '#app/util/enums/index';
import { raceToday } from '#app/util/helpers/clock';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { DaysBetweenComponent } from './days-between.component';
import { DeveloperStripComponent } from './developer-strip.component';
import { detailedRaces } from './detailed-races';
import { filterOf } from './race-filters';
import { ReadingPlace } from './reading-place';
import { type Rest, restBefore } from './rest';
import { SeasonHighlightHeaderComponent } from './season-head.component';
import { type HorseLife, isRun, timelineOf, type TimelineEntry, withRuns } from './timeline';

const PAGE_SIZE = 10;
/** Percent of the older trackwork, from which on all of it is there. */
const IMPORTED = 99;

/** All that a horse has done, newest first: races here and abroad, trials, and the days between. */
@Component({
  selector: 'horse-form-records',
  imports: [
    NotReadComponent,
    DaysBetweenComponent,
    DeveloperStripComponent,
    HoldToNoteHintComponent,
    HorseFormRecordsBarrierTrialComponent,
    HorseFormRecordsRaceComponent,
    HorseFormRecordsRaceEngComponent,
    LoadingMoreComponent,
    NearEndDirective,
    OverseasHorseFormRecordsComponent,
    SeasonHighlightHeaderComponent,
    TranslatePipe,
  ],
  providers: [ReadingPlace],
  templateUrl: './form-records-list.component.html',
  styleUrl: './form-records-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HorseFormRecordsComponent implements OnChanges, DoCheck {
  @Input({ required: true }) horse!: HorseHeader;
  /** The race that the page is about; -1 when it is only an entry. */
  @Input({ required: true }) selectedRaceId!: number;
  @Input({ required: true }) raceDate!: string;

  private readonly db = inject(DbProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly results = inject(ShownResults);
  private readonly patent = inject(PatentNotice);
  private readonly place = inject(ReadingPlace);
  /** The page has moved, though nobody has scrolled. */
  @Output() readonly moved = this.place.moved;
  private readonly changes = inject(ChangeDetectorRef);
  protected readonly view = inject(FormRecordsView);
  protected readonly reading = new LatestRequest();
  protected readonly currentYear = Util.getCurrentYear();
  protected isSecretMode = !!this.storage.get(Constants.STORAGE_KEY_ENABLED_SECRET_MODE);

  protected rest?: Rest;
  protected entries: readonly TimelineEntry[] = [];
  /** As many of them as the reader has come to. */
  protected shown: readonly TimelineEntry[] = [];
  /** They lead to the explanation of the marks. */
  protected firstDays?: TimelineEntry;
  protected detailed: ReadonlySet<string> = new Set();
  protected life?: HorseLife;
  private horseId?: number;
  private limit = PAGE_SIZE;
  private filter: FILTER_MODE = FILTER_MODE.ALL;
  private settings = '';

  constructor() {
    const shown = whileShown();
    shown.on('readLine:trackworkImportProgress', ({ progress = 0 }) => {
      if (progress >= IMPORTED) void this.reload();
    });
    shown.on('secretModeUpdated', (isSecretMode) => {
      this.isSecretMode = isSecretMode;
      this.changes.markForCheck();
    });
  }

  /** The page gives another record of the horse whenever the data have changed. */
  ngOnChanges({ horse }: SimpleChanges): void {
    if (horse) void this.reload();
  }

  /** What decides how the records are listed is chosen elsewhere. */
  ngDoCheck(): void {
    const { view, filter, results } = this;
    const settings = [
      view.filter,
      view.viewMode,
      view.areDaysOpen,
      this.isMobile,
      results.areShown(raceToday()),
      this.hasRacesAbroad,
      this.hasShortTimes,
    ].join();
    if (settings === this.settings) return;
    this.settings = settings;
    if (view.filter !== filter && filter === FILTER_MODE.ALL) this.place.leave();
    this.arrange();
    if (view.filter !== filter && view.filter === FILTER_MODE.ALL) this.place.comeBack();
  }

  /** The former horse's rows keep their room, unseen, until the next one's are there. */
  protected get isOfHorse(): boolean {
    return this.horseId === this.horse.HorseID;
  }

  protected get isFiltered(): boolean {
    return this.filter !== FILTER_MODE.ALL;
  }

  protected get hasRuns(): boolean {
    return this.entries.some(isRun);
  }

  /** The runs one below the other, as many as fit. */
  protected get isBrief(): boolean {
    return this.view.viewMode === VIEW_MODE.SUMMARY;
  }

  /** A small phone has room for tenths of a second beside Chinese letters. */
  protected get hasShortTimes(): boolean {
    return !this.isEnglish && this.responsive.screeSize <= ScreenBreakpoint.Screen500;
  }

  private get hasRacesAbroad(): boolean {
    return this.storage.isShowOverseasFormRecords.value;
  }

  protected get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  protected showAll(): void {
    this.view.filter = FILTER_MODE.ALL;
  }

  protected showMore(): void {
    this.cut(this.limit + PAGE_SIZE);
  }

  protected async reload(): Promise<void> {
    const { db, horse, raceDate } = this;
    await this.reading.run(
      async (): Promise<HorseLife> => {
        const [races, { records: trials }, abroad, trackwork] = await Promise.all([
          db.getHorseFormRecords(horse.HorseID),
          db.getBarrierTrialForFormRecords(horse.HorseID, raceDate),
          db.getHorseOverseasFormRecords(horse.HorseID),
          db.getTrackworkRecord(horse.HorseID),
        ]);
        return { races, trials, abroad, trackwork };
      },
      (life) => this.take(life),
    );
    this.changes.markForCheck();
  }

  private take(life: HorseLife): void {
    this.life = life;
    if (this.isOfHorse) return this.arrange();
    const isFirst = this.horseId === undefined;
    this.horseId = this.horse.HorseID;
    this.limit = PAGE_SIZE + (isFirst ? 0 : this.place.hold());
    this.arrange();
    this.showSelectedRace();
    void this.patent.showPatentInfoMessage('formRecords');
  }

  /** Whoever looks at a past race finds each runner's part in it on screen. Today, the reader's own place counts. */
  private showSelectedRace(): void {
    if (this.raceDate >= raceToday()) return;
    const runs = this.entries.filter(isRun);
    const number = runs.findIndex((run) => run.kind === 'race' && run.race.RaceID === this.selectedRaceId);
    if (number < 0) return;
    // At the top of the page, the newest run is in sight, unless the screen is small.
    if (number === 0 && this.place.isAtTop) return this.place.show('.selected', 'nearest');
    // Less would leave a tablet's page too short for the run to come up.
    this.cut(number + 2 * PAGE_SIZE);
    this.place.show('.selected');
  }

  private arrange(): void {
    const { life, horse, raceDate, results, view } = this;
    this.filter = view.filter;
    if (!life) return;
    const races = life.races.filter(({ RaceDateTime }) => results.areShown(RaceDateTime.slice(0, 10)));
    const abroad = this.hasRacesAbroad ? life.abroad : [];
    this.rest = restBefore(raceDate, { ...life, races });
    this.entries = timelineOf({ ...life, races, abroad }, raceToday(), filterOf(view.filter, horse));
    this.firstDays = this.entries.find(({ kind }) => kind === 'days');
    if (!this.isFiltered) view.beginsWithDays = this.entries[1] === this.firstDays;
    this.cut(this.limit);
    this.changes.markForCheck();
  }

  private cut(limit: number): void {
    this.limit = limit;
    this.shown = withRuns(this.entries, limit);
    this.detailed = detailedRaces(this.shown, this.view.viewMode, this.isMobile);
  }
}

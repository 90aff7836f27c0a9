import { Directive, inject, type OnInit } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { AutoHideHeaderPage } from '#app/baseClasses/auto-hide-header.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import {
  type ListedRace,
  PastRaceListComponent,
} from '#app/components/records/past-race-list/past-race-list.component';
import { DbProvider } from '#app/providers/data/db';
import { openedWith } from '#app/providers/navigation/page-stack/go-to-page';
import {
  type JockeyDrawRecordsParams,
  type PairRecordsParams,
} from '#app/providers/statistics/stat-records-opener/stat-records-opener';
import { LatestRequest } from '#app/util/latest-request';

const PAGE_SIZE = 25;

/** What both pages are made of. */
export const RECORDS_PAGE_PARTS = [
  NotReadComponent,
  BackButtonComponent,
  IonContent,
  IonHeader,
  IonTitle,
  IonToolbar,
  PastRaceListComponent,
  TranslatePipe,
];

/** A part of the figure that the races explain. */
export interface Fact {
  /** Translation key. */
  label: string;
  value: string | number | null;
}

/** The figure that led here, where it is of other seasons than the races listed. */
export interface TappedFigure {
  /** Translation keys. */
  seasons: readonly string[];
  facts: readonly Fact[];
}

/** The base of the pages that list the past races behind a figure. They are read piece by piece, as one scrolls. */
@Directive()
export abstract class RecordsPage extends AutoHideHeaderPage implements OnInit {
  protected readonly db = inject(DbProvider);
  protected readonly reading = new LatestRequest();

  protected readonly raceID = openedWith<JockeyDrawRecordsParams | PairRecordsParams>()('raceID') ?? -1;

  /** Translation key. */
  protected abstract readonly title: string;
  /** Two people, each in a colour that marks their horses, too. */
  protected abstract readonly isPair: boolean;
  /** Whose figure it is. */
  protected names: readonly string[] = [];
  protected facts: readonly Fact[] = [];
  protected readonly tapped?: TappedFigure;

  /** Unset until the first are there. */
  protected records?: readonly ListedRace[];
  protected isEnableInfScroll = true;
  private offset = 0;

  constructor() {
    super();
    for (const topic of ['db:updated', 'userSettings:changeLanguage'] as const)
      this.shown.on(topic, () => this.loadData());
  }

  ngOnInit(): void {
    void this.loadData();
  }

  /** Newest first. */
  protected abstract read(limit: number, offset: number): Promise<readonly ListedRace[]>;

  /** The next ones with `append`, else all that one has come to anew. */
  protected async loadData(append = false): Promise<void> {
    // A list that is being read anew asks for its next piece when it is there.
    if (append && this.reading.isLoading) return;
    const offset = append ? this.offset : 0;
    const limit = append ? PAGE_SIZE : Math.max(this.offset, PAGE_SIZE);
    await this.reading.run(
      () => this.read(limit, offset),
      (read) => {
        this.offset = offset + read.length;
        this.isEnableInfScroll = read.length === limit;
        this.records = append ? [...(this.records ?? []), ...read] : read;
      },
    );
  }
}

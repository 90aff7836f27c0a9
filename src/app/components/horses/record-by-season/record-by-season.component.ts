import { NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, inject, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { PastRaceListComponent } from '#app/components/records/past-race-list/past-race-list.component';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type HorseHeader } from '#app/model/horse-header';
import { DbProvider } from '#app/providers/data/db';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { LatestRequest } from '#app/util/latest-request';
import { cooperationOf, type HorseRecord, recordOf, type Tally } from './record';

const PAGE_SIZE = 25;

/** A horse's record by season and course, with all of its races, each the way to its result. */
@Component({
  selector: 'horse-stat',
  imports: [NotReadComponent, NgTemplateOutlet, PastRaceListComponent, TranslatePipe],
  templateUrl: './record-by-season.component.html',
  styleUrl: './record-by-season.component.scss',
})
export class HorseStatComponent implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly results = inject(ShownResults);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly reading = new LatestRequest();

  /** The page gives another record of the horse whenever the data or the language have changed. */
  @Input({ required: true }) horse!: HorseHeader;

  /** None while those of another horse are read. */
  protected record?: HorseRecord;
  /** Keeps the place of the former horse's until then. */
  protected height = 0;
  protected cooperation?: Tally;
  private races: readonly HorseFormRecord[] = [];
  /** As many of them as the reader has come to. */
  protected drawn: readonly HorseFormRecord[] = [];
  private limit = PAGE_SIZE;

  ngOnChanges({ horse }: SimpleChanges): void {
    if (horse.previousValue?.HorseID !== this.horse.HorseID) {
      this.height = this.element.offsetHeight;
      this.record = undefined;
      this.limit = PAGE_SIZE;
    }
    void this.reload();
  }

  protected get hasMore(): boolean {
    return this.drawn.length < this.races.length;
  }

  protected showMore(): void {
    this.limit += PAGE_SIZE;
    this.drawn = this.races.slice(0, this.limit);
  }

  protected reload(): Promise<boolean> {
    const { db, horse, results } = this;
    return this.reading.run(
      () =>
        Promise.all([
          db.getHorseFormRecords(horse.HorseID),
          horse.JockeyID ? db.getInfoForJockeyTrainerTab(horse.JockeyID, horse.TrainerID) : undefined,
        ]),
      ([races, cooperation]) => {
        this.cooperation = cooperation && cooperationOf(cooperation);
        this.races = races.filter(({ RaceDateTime }) => results.areShown(RaceDateTime.slice(0, 10)));
        this.record = recordOf(this.races, horse.JockeyID);
        this.drawn = this.races.slice(0, this.limit);
      },
    );
  }
}

import { Component, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DayChooserComponent } from '#app/components/controls/day-chooser/day-chooser.component';
import { DbProvider } from '#app/providers/data/db';
import { type RaceHistoryDay, type RaceOfDay } from '#app/providers/data/racing-data/queries/race-history';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { LatestRequest } from '#app/util/latest-request';
import { daysToChoose, type RaceDay } from './race-days';

const MOST_IN_ROW = 6;

/** Every race of every day that was run. It names the race on show, and says at once which one was tapped. */
@Component({
  selector: 'past-race-chooser',
  imports: [DayChooserComponent, TranslatePipe],
  templateUrl: './race-chooser.component.html',
  styleUrl: './race-chooser.component.scss',
})
export class PastRaceChooserComponent implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly results = inject(ShownResults);
  protected readonly reading = new LatestRequest();

  @Input({ required: true }) raceID!: number;
  /** Another race of the day, or the first one of the day that another year or month leads to. */
  @Output() readonly changeRace = new EventEmitter<number>();
  /** The first race of a day that was chosen by its own name. */
  @Output() readonly changeRaceDate = new EventEmitter<number>();

  protected days: RaceDay[] = [];
  protected selectedDay?: RaceDay;
  protected racesList: RaceOfDay[] = [];
  private dayOfRaces: string | null = null;
  /** Whether days and races have to be read even for the same day. */
  private hasNews = true;

  constructor() {
    const shown = whileShown();
    for (const topic of ['db:updated', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => {
        this.hasNews = true;
        void this.genRaceList();
      });
  }

  ngOnChanges(): void {
    if (!this.isOfDay || this.hasNews) void this.genRaceList();
  }

  /** Whether the races on offer are those of the day. */
  protected get isOfDay(): boolean {
    return !!this.dayOfRaces && this.dayOfRaces === this.selectedDay?.RaceDate;
  }

  /** On a phone. */
  protected get racesInRow(): number {
    const { length } = this.racesList;
    return length > MOST_IN_ROW ? Math.ceil(length / 2) : length;
  }

  /** The day is named before its races have been read. What still comes of the day that one leaves is too late. */
  protected name(day: RaceDay): number {
    this.reading.drop();
    this.selectedDay = day;
    return day.RaceID;
  }

  protected genRaceList(): Promise<boolean> {
    const { db, raceID, hasNews } = this;
    return this.reading.run(
      async () => {
        const date = await db.getRaceDateByRaceID(raceID);
        const [days, races] = await Promise.all([
          hasNews ? db.getRaceHistoryDays(date) : undefined,
          date ? db.getRaceHistoryRaceDateRacesDropDown(date) : [],
        ]);
        return { date, days, races };
      },
      ({ date, days, races }) => {
        // Whoever wants to watch the replays first is not led to how today's races ended.
        const isOpen = ({ RaceDate }: RaceHistoryDay) => RaceDate === date || this.results.areShown(RaceDate);
        if (days) this.days = daysToChoose(days.filter(isOpen));
        this.hasNews = false;
        this.selectedDay = this.days.find(({ RaceDate }) => RaceDate === date);
        this.racesList = races;
        this.dayOfRaces = date;
      },
    );
  }
}

import { inject, Injectable } from '@angular/core';
import { type HorseHeader } from '#app/model/horse-header';
import { type Trackwork } from '#app/model/trackwork';
import { DbProvider } from '#app/providers/data/db';
import { TrackworkView } from '#app/providers/records/trackwork-view/trackwork-view';
import { GearFilterType } from '#app/util/enums/index';
import { createDateFromString, formatDateAsYYYYMMDD, getDaysBetween } from '#app/util/helpers/dates';
import { wornGear } from '#app/util/helpers/gear';
import { LatestRequest } from '#app/util/latest-request';
import { calendarDays, calendarStart, dayBefore, type HorseDays } from './calendar-days';
import { type CalendarWeek, calendarWeeks } from './calendar-weeks';

/** Weeks that are read at a time. */
const PAGE = 8;

/** What one horse did, read back into the past piece by piece. */
@Injectable()
export class TrackworkHistory {
  private readonly db = inject(DbProvider);
  private readonly view = inject(TrackworkView);

  readonly reading = new LatestRequest();
  /** This week first; none until they have been read. */
  weeks: readonly CalendarWeek[] = [];
  /** It has been read, and there is nothing on record. */
  isEmpty = false;
  /** Weeks from this one back to the first on record. */
  private allWeeks = 0;

  private horse!: HorseHeader;
  private start = calendarStart();
  private known?: Omit<HorseDays, 'gear'>;

  /** All that is on record shows. */
  get isComplete(): boolean {
    return this.weeks.length >= this.allWeeks;
  }

  /** What the horse wears now. */
  get gear(): string[] {
    return wornGear(this.horse.HorseGearList);
  }

  /** Another horse begins with this week. */
  show(horse: HorseHeader): Promise<boolean> {
    if (horse.HorseID !== this.horse?.HorseID) {
      this.known = undefined;
      [this.weeks, this.isEmpty, this.allWeeks] = [[], false, 0];
    }
    this.horse = horse;
    return this.reload();
  }

  /** As far back as it has been read. What shows stays until then. */
  reload(): Promise<boolean> {
    const { db } = this;
    const { HorseID: horse } = this.horse;
    const start = calendarStart();
    const weeks = Math.max(PAGE, this.weeks.length);
    return this.reading.run(
      () =>
        Promise.all([
          this.trackworks(start.startDate, 0, weeks),
          db.getMinWorkoutDate(horse),
          db.getTrackworkScratched(horse),
          db.getVoidedRaces(horse),
          db.getNextRaceDay(horse),
          db.getRaceOfToday(horse),
        ]),
      ([own, since, { trackworkScratched, trackworkFoul: fouls }, voidedRaces, nextRaceDay, raceOfToday]) => {
        const isOver = !!raceOfToday?.FinishPlace;
        const isRecorded = own.some(({ RaceID }) => RaceID && RaceID === raceOfToday?.RaceID);
        const trackworks = isOver && !raceOfToday.Scratched && !isRecorded ? [...own, raceOfToday] : own;
        const scratched = raceOfToday?.Scratched ? [...trackworkScratched, raceOfToday] : trackworkScratched;
        this.start = start;
        this.known = { trackworks, scratched, fouls, voidedRaces, nextRaceDay };
        this.isEmpty = since === -1;
        this.allWeeks = since === -1 ? 0 : weeksSince(since, start.startDate);
        this.draw(weeks);
      },
    );
  }

  /** The next piece of the past. */
  readOn(): Promise<boolean> {
    const from = this.weeks.length;
    return this.reading.run(
      () => this.trackworks(this.start.startDate, from, PAGE),
      (trackworks) => {
        this.known!.trackworks = [...this.known!.trackworks, ...trackworks];
        this.draw(from + PAGE, this.weeks);
      },
    );
  }

  /** Anew, by what the reader wants to see now. Former weeks that stay as they are need not be drawn again. */
  draw(weeks = this.weeks.length, former: readonly CalendarWeek[] = []): void {
    if (!this.known) return;
    const { view, known, start } = this;
    const gear = view.gearFilter === GearFilterType.GearFilterType_CurrentGear ? this.gear : [];
    const days = calendarDays(start.startDate, Math.min(weeks, this.allWeeks) * 7, { ...known, gear });
    // An absence may have begun in what has now been read.
    const changed = former.findIndex(({ days: cells }) =>
      cells.some(({ day }) => day.absentDays !== days[day.index]!.absentDays),
    );
    const kept = former.slice(0, changed < 0 ? undefined : changed);
    this.weeks = [...kept, ...calendarWeeks(days, start.todayDiff, view.kinds, kept.length)];
  }

  private trackworks(startDate: Date, fromWeek: number, weeks: number): Promise<Trackwork[]> {
    const day = (index: number) => formatDateAsYYYYMMDD(dayBefore(startDate, index));
    return this.db.getTrackworkByDate(this.horse.HorseID, day((fromWeek + weeks) * 7 - 1), day(fromWeek * 7));
  }
}

function weeksSince(first: string, startDate: Date): number {
  return Math.ceil((getDaysBetween(startDate, createDateFromString(first)) + 1) / 7);
}

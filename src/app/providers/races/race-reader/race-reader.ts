import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { type RaceCard } from '#app/providers/data/racing-data/queries/race-cards';
import { type RaceInfo, type RaceTab } from '#app/providers/data/racing-data/queries/races';
import { Util } from '#app/util/util';

export interface Meeting {
  raceDate: string;
  races: RaceTab[];
  racesInfo: RaceInfo[];
}

/** A race with its runners, and those that gave their number to another horse. */
export type RaceRows = [race: RaceCard | null, scratched: RaceCard | null];

interface FirstReading {
  meeting: Promise<Meeting>;
  race: Promise<{ id: number; rows: RaceRows } | undefined>;
  /** Each reading serves once. */
  isTaken: boolean;
}

/** The next to start, after the meeting its last. */
export const raceToBeginWith = (meeting: Pick<Meeting, 'races'>): RaceTab | undefined =>
  Util.getUpcomingRace(meeting) ?? meeting.races.at(-1);

/** Reads what the race card shows. At a start of the app it begins while the page is still being made. */
@Injectable({ providedIn: 'root' })
export class RaceReader {
  private readonly db = inject(DbAtStart);
  private readonly translate = inject(TranslateService);
  private first?: FirstReading;

  /** Reads the meeting and its race for the page that is about to come. */
  begin(): void {
    const meeting = this.readMeeting();
    const race = this.readFirst(meeting);
    this.first = { meeting, race, isTaken: false };
    // The page hears of a failure.
    race.catch(() => undefined);
  }

  /** The page does not come: until another one does, what was read would grow old. */
  drop(): void {
    this.first = undefined;
  }

  meeting(): Promise<Meeting> {
    const { first } = this;
    if (!first || first.isTaken) {
      this.drop();
      return this.readMeeting();
    }
    first.isTaken = true;
    // Together with its race: the page is laid out once.
    return first.race.then(
      () => first.meeting,
      () => first.meeting,
    );
  }

  race(id: number): Promise<RaceRows> {
    const reading = this.first?.race;
    this.drop();
    if (!reading) return this.readRace(id);
    return reading.then((first) => (first?.id === id ? first.rows : this.readRace(id)));
  }

  private async readFirst(meeting: Promise<Meeting>): FirstReading['race'] {
    const id = raceToBeginWith(await meeting)?.RaceID;
    if (id === undefined) return undefined;
    // Some of the runners' fields are words.
    await firstValueFrom(this.translate.get('loading'));
    return { id, rows: await this.readRace(id) };
  }

  private async readMeeting(): Promise<Meeting> {
    const raceDate = (await this.db.getLastRaceDate()) ?? '';
    const [races, racesInfo] = await Promise.all([
      this.db.getRaceNum(raceDate),
      this.db.getRacesInfo(raceDate),
    ]);
    return { raceDate, races, racesInfo };
  }

  private readRace(id: number): Promise<RaceRows> {
    return Promise.all([this.db.getRaceCard(id), this.db.getScratchedRaceCard(id)]);
  }
}

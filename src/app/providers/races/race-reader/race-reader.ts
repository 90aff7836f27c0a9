import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { type RaceCard } from '#app/providers/data/racing-data/queries/race-cards';
import { type RaceInfo, type RaceTab } from '#app/providers/data/racing-data/queries/races';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

export interface Meeting {
  raceDate: string;
  races: RaceTab[];
  racesInfo: RaceInfo[];
}

/** A race with its runners, and those that gave their number to another horse. */
export type RaceRows = [race: RaceCard | null, scratched: RaceCard | null];

/** In place of a race's id, on a day without races. */
const NONE = -1;

/** What tells at the next start which race will show. */
interface LikelyMeeting {
  raceDate: string;
  races: Pick<RaceTab, 'RaceID' | 'RaceDateTime' | 'IsOver'>[];
}

interface FirstReading {
  meeting: Promise<Meeting>;
  /** Without races, that of none. */
  race: Promise<{ id: number; rows: RaceRows }>;
  /** Each reading serves once. */
  isTaken: boolean;
}

/** The next to start, after the meeting its last. */
export const raceToBeginWith = <R extends Pick<RaceTab, 'RaceDateTime' | 'IsOver'>>(meeting: {
  races: R[];
}): R | undefined =>
  Util.nextToStart(meeting.races, ({ RaceDateTime }) => RaceDateTime) ?? meeting.races.at(-1);

/** Reads what the race card shows. At a start of the app it begins while the page is still being made. */
@Injectable({ providedIn: 'root' })
export class RaceReader {
  private readonly db = inject(DbAtStart);
  private readonly translate = inject(TranslateService);
  private readonly storage = inject(CustomStorageProvider);
  private first?: FirstReading;

  /**
   * Reads the meeting and its race for the page that is about to come. Both are most likely those that the last reading
   * leads to, and then everything is asked for in one go.
   */
  begin(): void {
    const likely = this.storage.get<LikelyMeeting>(Constants.STORAGE_KEY_LAST_MEETING);
    const meeting = this.readMeeting(likely?.raceDate);
    const race = this.readFirst(meeting, likely && raceToBeginWith(likely)?.RaceID);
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
    return reading.then((first) => (first.id === id ? first.rows : this.readRace(id)));
  }

  private async readFirst(meeting: Promise<Meeting>, likely?: number | null): FirstReading['race'] {
    // Some of the runners' fields are words.
    const words = firstValueFrom(this.translate.get('loading'));
    return guessed(
      likely,
      async (id) => ({ id, rows: id === NONE ? [null, null] : await words.then(() => this.readRace(id)) }),
      async () => raceToBeginWith(await meeting)?.RaceID ?? NONE,
    );
  }

  private async readMeeting(likelyDate?: string): Promise<Meeting> {
    const meeting = await guessed(
      likelyDate,
      (raceDate) => this.readRaces(raceDate),
      async () => (await this.db.getLastRaceDate()) ?? '',
    );
    this.remember(meeting);
    return meeting;
  }

  private async readRaces(raceDate: string): Promise<Meeting> {
    const [races, racesInfo] = await Promise.all([
      this.db.getRaceNum(raceDate),
      this.db.getRacesInfo(raceDate),
    ]);
    return { raceDate, races, racesInfo };
  }

  private remember({ raceDate, races }: Meeting): void {
    const likely: LikelyMeeting = {
      raceDate,
      races: races.map(({ RaceID, RaceDateTime, IsOver }) => ({ RaceID, RaceDateTime, IsOver })),
    };
    const known = this.storage.get<LikelyMeeting>(Constants.STORAGE_KEY_LAST_MEETING);
    if (JSON.stringify(known) !== JSON.stringify(likely))
      this.storage.set(Constants.STORAGE_KEY_LAST_MEETING, likely);
  }

  private readRace(id: number): Promise<RaceRows> {
    return Promise.all([this.db.getRaceCard(id), this.db.getScratchedRaceCard(id)]);
  }
}

/** Reads what is most likely wanted while it is still asked for what is. */
async function guessed<K, V>(
  likely: K | null | undefined,
  read: (key: K) => Promise<V>,
  ask: () => Promise<K>,
): Promise<V> {
  const guess = likely == null ? undefined : read(likely);
  guess?.catch(() => undefined);
  const wanted = await ask();
  return guess && wanted === likely ? guess : read(wanted);
}

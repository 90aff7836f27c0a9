import { inject, Injectable } from '@angular/core';
import { type HorseHeader } from '#app/model/horse-header';
import { DbProvider } from '#app/providers/data/db';
import { ReadAhead } from '#app/providers/data/read-ahead/read-ahead';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';

/** Whom to show. */
export interface HorseKey {
  raceId: number;
  horseId: number;
  isEntryCard: boolean;
}

interface KnownHorse {
  /** Null when the race does not have it. */
  horse: HorseHeader | null;
  isRaceVoided: number;
  /** Puts the marks on it that the user has made since it was read. */
  addLateMarks(): void;
}

/** The horses of the races on the page. They are read ahead, so that the next runner shows at once. */
@Injectable()
export class HorseCache {
  private readonly db = inject(DbProvider);
  private readonly marks = inject(HorseMarksProvider);
  private readonly ahead = inject(ReadAhead);
  private horses = new Map<string, Promise<KnownHorse>>();

  load(key: HorseKey): Promise<KnownHorse> {
    const { horses } = this;
    const name = `${key.raceId}/${key.horseId}`;
    const known = horses.get(name);
    if (known) return known;
    const horse = this.read(key);
    horses.set(name, horse);
    horse.catch(() => horses.delete(name));
    return horse;
  }

  readAhead(keys: readonly HorseKey[]): Promise<void> {
    return this.ahead.run(keys, (key) => this.load(key));
  }

  /** The data have changed. */
  expire(): void {
    this.ahead.stop();
    this.horses = new Map();
  }

  private async read({ raceId, horseId, isEntryCard }: HorseKey): Promise<KnownHorse> {
    const { db } = this;
    const addMarks = this.marks.startReading();
    const [horse, isRaceVoided] = await (isEntryCard
      ? Promise.all([db.getEntryHorseDetailHeader(raceId, horseId), 0])
      : Promise.all([db.getHorseDetailHeader(raceId, horseId), db.isRaceVoided(raceId)]));
    return { horse, isRaceVoided, addLateMarks: () => horse && addMarks([horse]) };
  }
}

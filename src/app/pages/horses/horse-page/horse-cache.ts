import { inject, Injectable } from '@angular/core';
import { type HorseHeader } from '#app/model/horse-header';
import { DbProvider } from '#app/providers/data/db';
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
  private horses = new Map<string, Promise<KnownHorse>>();
  private round = 0;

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

  /** One after the other, so that a tap never waits for more than one of them. The latest call alone goes on. */
  async readAhead(keys: readonly HorseKey[]): Promise<void> {
    const round = ++this.round;
    for (const key of keys) {
      await this.load(key).catch((error) => console.error('[HorseCache.readAhead]', error));
      if (round !== this.round) return;
    }
  }

  /** The data have changed. */
  expire(): void {
    this.round++;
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

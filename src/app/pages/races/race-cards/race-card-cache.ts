import { inject, Injectable } from '@angular/core';
import { ReadAhead } from '#app/providers/data/read-ahead/read-ahead';
import { RaceReader } from '#app/providers/races/race-reader/race-reader';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { cardOf, type LoadedCard } from './runners-and-reserves';

/**
 * The cards of the meeting. They are read ahead, so that a change of race finds its rows in memory. When the database
 * has changed, the old card still shows at once, until the new one is read.
 */
@Injectable()
export class RaceCardCache {
  private readonly reader = inject(RaceReader);
  private readonly marks = inject(HorseMarksProvider);
  private readonly ahead = inject(ReadAhead);
  private cards = new Map<number, Promise<LoadedCard>>();
  private ready = new Map<number, LoadedCard>();

  /** The card, if it can be shown at once. */
  find(raceId: number): LoadedCard | undefined {
    return this.ready.get(raceId);
  }

  isCurrent(raceId: number): boolean {
    return this.cards.has(raceId) && this.ready.has(raceId);
  }

  load(raceId: number): Promise<LoadedCard> {
    const { cards, ready } = this;
    const known = cards.get(raceId);
    if (known) return known;
    const card = this.read(raceId);
    cards.set(raceId, card);
    card.then(
      (loaded) => cards === this.cards && ready.set(raceId, loaded),
      () => cards.delete(raceId),
    );
    return card;
  }

  readAhead(raceIds: readonly number[]): Promise<void> {
    return this.ahead.run(raceIds, (raceId) => this.load(raceId));
  }

  /** The database has changed: every card is read anew when it is wanted. */
  expire(): void {
    this.ahead.stop();
    this.cards = new Map();
  }

  /** For another meeting, or another language. */
  clear(): void {
    this.expire();
    this.ready = new Map();
  }

  private async read(raceId: number): Promise<LoadedCard> {
    const addLateMarks = this.marks.startReading();
    const [race, scratched] = await this.reader.race(raceId);
    if (!race) throw new Error(`Race ${raceId} is not in the database`);
    addLateMarks(race.HorseList);
    return cardOf(race, scratched);
  }
}

import { inject, Injectable } from '@angular/core';
import { type BoardRow } from '#app/model/board-row';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { Constants } from '#app/util/constants';
import { OneAtATime } from '#app/util/one-at-a-time';
import { inOrder } from './board/challenge-order';
import { type Board, type BoardCategory, BoardReader } from './board/board-reader';

/** Whose book, of which meeting. */
export interface BoardKey {
  category: BoardCategory;
  raceDate: string;
  /** Of the entries for the coming meeting. */
  isEntryCard: boolean;
}

/** The board on screen, and the one road by which it is read. */
@Injectable()
export class BoardInView {
  private readonly reader = inject(BoardReader);
  private readonly storage = inject(CustomStorageProvider);
  private readonly results = inject(ShownResults);

  /** Names, races and runners that belong together: those of the former choice, until the new ones are read. */
  shown?: Board & BoardKey;
  /** In the order that the user has chosen. */
  rows: readonly BoardRow[] = [];
  error: unknown = null;
  /** With what only the secret mode tells. */
  isSuper = false;

  private readonly reading = new OneAtATime(() => this.read());
  private wanted?: BoardKey;
  private isChallenge = true;
  /** For those who watch the replays first. */
  private hiddenDay: string | null = null;

  open(wanted: BoardKey): Promise<void> {
    this.wanted = wanted;
    return this.reload();
  }

  /** One reading at a time: whatever asks for it meanwhile, a single one follows. */
  reload(): Promise<void> {
    return this.reading.run();
  }

  /** By the challenge, or the favourites first. */
  sort(isChallenge: boolean): void {
    this.isChallenge = isChallenge;
    const { shown } = this;
    this.rows = shown ? inOrder(shown.rows, isChallenge, shown.usesServerPoints) : [];
  }

  /** The user may have hidden or uncovered the results on another page. */
  followResults(): void {
    if (this.results.hiddenDay === this.hiddenDay) return;
    this.shown = undefined;
    void this.reload();
  }

  followOdds(): void {
    const { shown } = this;
    if (shown && !shown.isEntryCard) this.reader.putOdds(shown.rows);
  }

  private async read(): Promise<void> {
    const { wanted } = this;
    if (!wanted) return;
    const { category, raceDate, isEntryCard } = wanted;
    const isSuper = !!this.storage.get(Constants.STORAGE_KEY_ENABLED_SECRET_MODE);
    const { hiddenDay } = this.results;
    this.hiddenDay = hiddenDay;
    try {
      const board = await this.reader.read(category, raceDate, isEntryCard, isSuper);
      if (wanted !== this.wanted) return;
      this.error = null;
      this.isSuper = isSuper;
      if (raceDate === hiddenDay) hideResults(board);
      this.show({ ...wanted, ...board });
    } catch (error) {
      console.error('[BoardInView]', error);
      if (wanted !== this.wanted) return;
      this.error = error;
      if (!isSame(this.shown, wanted)) this.shown = undefined;
    }
  }

  private show(board: Board & BoardKey): void {
    const isNews = isSame(this.shown, board);
    const former = this.rows.map(({ id }) => id);
    this.shown = board;
    this.sort(this.isChallenge);
    if (!isNews || this.isChallenge) return;
    // A mark must not take the row away from under the finger: favourites are counted anew with the next choice.
    const placeOf = ({ id }: BoardRow) => (former.includes(id) ? former.indexOf(id) : former.length);
    this.rows = [...this.rows].sort((a, b) => placeOf(a) - placeOf(b));
  }
}

/** Takes out what would give away how the day's races ended: the places, and how the challenge stands after them. */
function hideResults(board: Board): void {
  board.usesServerPoints = false;
  for (const row of board.rows) {
    row.points = null;
    row.odds = row.previousOdds = '';
    row.isShorter = false;
    for (const runner of row.races.flat()) runner.FinishPlace = 0;
  }
}

const isSame = (a: BoardKey | undefined, b: BoardKey) =>
  a?.category === b.category && a.raceDate === b.raceDate && a.isEntryCard === b.isEntryCard;

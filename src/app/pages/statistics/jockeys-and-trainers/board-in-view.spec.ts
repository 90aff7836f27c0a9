/*
 * Checks how `BoardInView` copes with readings that overlap, fail or arrive too late, and how it
 * orders rows and hides results. The reader is replaced by one whose promises stay open until a
 * test settles them by number, so each test decides when an answer comes. Calls to `open` and
 * `reload` are not awaited, since they could not finish before that answer.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { type BoardRow } from '#app/model/board-row';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { type Board, BoardReader } from './board/board-reader';
import { BoardInView } from './board-in-view';

const JOCKEYS = { category: 0, raceDate: '2026-12-23', isEntryCard: false } as const;
/**
 * Differs in the category alone, which is enough for `BoardInView` to take it for another board.
 */
const TRAINERS = { ...JOCKEYS, category: 1 } as const;

/** Somebody with so many runners, of which some are favourites. */
const person = (name: string, favourites: number) => {
  // The first runners get the mark: with 1 favourite, the runner of the first race is one and the
  // other two are not.
  const runner = (_: unknown, i: number) => ({
    FavType: i < favourites ? HORSE_FAV_TYPE.FAV : HORSE_FAV_TYPE.NORMAL,
  });
  // The id comes from the first letter, 'A' giving 65, so a person read twice keeps the id by
  // which `BoardInView` finds the former place. Names in one board must therefore begin with
  // different letters.
  return {
    id: name.charCodeAt(0),
    name,
    season: [0, 0, 0, 0],
    races: Array.from({ length: 3 }, runner).map((one) => [one]),
  } as unknown as BoardRow;
};

function setUp() {
  // One entry for each call of the reader, in order: the index is the number of the reading, the
  // length tells how many were asked for.
  const asked: { resolve: (board: Board) => void; reject: (error: Error) => void }[] = [];
  // A timer fires only after the waiting promise callbacks have run, so whatever a settled promise
  // sets off has happened by then.
  const settled = () => new Promise<void>((resolve) => setTimeout(resolve));
  const read = () => new Promise<Board>((resolve, reject) => asked.push({ resolve, reject }));
  // The first wait lets the reading be asked for, as `asked[i]` would otherwise not exist yet; the
  // second lets its rows reach the board.
  const answer = async (i: number, ...rows: BoardRow[]) => {
    await settled();
    asked[i]!.resolve({ races: [], rows, usesServerPoints: false });
    await settled();
  };
  const fail = async (i: number) => {
    await settled();
    asked[i]!.reject(new Error('disk'));
    await settled();
  };
  TestBed.configureTestingModule({
    providers: [BoardInView, { provide: BoardReader, useValue: { read } }],
  });
  const board = TestBed.inject(BoardInView);
  const names = () => board.rows.map(({ name }) => name).join('');
  return { asked, answer, fail, board, names, settled };
}

// Five calls during reading 0 leave two readings in all, not six. The first answer still shows,
// because a reload keeps the same wanted key.
it('answers any number of calls for news with one more reading', async () => {
  const { asked, answer, board, names, settled } = setUp();
  void board.open(JOCKEYS);
  await settled();
  for (let i = 0; i < 5; i++) void board.reload();
  await answer(0, person('A', 0));
  expect([names(), asked.length]).toEqual(['A', 2]);
  await answer(1, person('B', 0));
  expect([names(), asked.length]).toEqual(['B', 2]);
});

// Reading 0 is answered after the wanted key has changed, so its rows are dropped and the names
// stay empty until reading 1 brings the trainers.
it('never shows jockeys that come after the trainers were asked for', async () => {
  const { answer, board, names, settled } = setUp();
  void board.open(JOCKEYS);
  await settled();
  void board.open(TRAINERS);
  await answer(0, person('J', 0));
  expect(names()).toBe('');
  await answer(1, person('T', 0));
  expect([names(), board.shown!.category]).toEqual(['T', 1]);
});

// A failure keeps the board only if it has the same key as the one wanted. The next success clears
// the error.
it('keeps what shows when news cannot be read, but no jockeys in the place of trainers', async () => {
  const error = vi.spyOn(console, 'error').mockReturnValue();
  const { answer, fail, board, names } = setUp();
  void board.open(JOCKEYS);
  await answer(0, person('J', 0));
  void board.reload();
  await fail(1);
  expect([names(), !!board.shown, !!board.error]).toEqual(['J', true, true]);
  void board.open(TRAINERS);
  await fail(2);
  expect([!!board.shown, !!board.error]).toEqual([false, true]);
  void board.reload();
  await answer(3, person('T', 0));
  expect([names(), board.error]).toEqual(['T', null]);
  error.mockRestore();
});

// Favourites first gives C, B, A for 2, 1 and 0. In the second reading A has 3 but keeps its
// place, and D, being new, goes to the end. Only the call of `sort` counts anew: 3, 2, 1, 0 gives
// A, C, B, D.
it('leaves the rows where they are when a horse is marked, until the user sorts them again', async () => {
  const { answer, board, names } = setUp();
  board.sort(false);
  void board.open(JOCKEYS);
  await answer(0, person('A', 0), person('B', 1), person('C', 2));
  expect(names()).toBe('CBA');
  void board.reload();
  await answer(1, person('A', 3), person('B', 1), person('C', 2), person('D', 0));
  expect(names()).toBe('CBAD');
  board.sort(false);
  expect(names()).toBe('ACBD');
});

it('gives no result away to those who watch the replays first, and brings it back with their consent', async () => {
  const { answer, board } = setUp();
  const results = TestBed.inject(ShownResults);
  results.show(JOCKEYS.raceDate, false);
  // Builds a new row for each reading: hiding blanks the row in place, so a shared one would come
  // back without its result.
  const winner = () => {
    const row = Object.assign(person('A', 0), { points: 12, odds: '1.9', isShorter: true });
    row.races[0]![0]!.FinishPlace = 1;
    return row;
  };
  const seen = () => {
    const { points, odds, isShorter, races } = board.rows[0]!;
    return [points, odds, isShorter, races[0]![0]!.FinishPlace];
  };
  void board.open(JOCKEYS);
  await answer(0, winner());
  expect(seen()).toEqual([null, '', false, 0]);
  results.show(JOCKEYS.raceDate, true);
  board.followResults();
  // What was read before is gone until then.
  expect(board.shown).toBeUndefined();
  await answer(1, winner());
  expect(seen()).toEqual([12, '1.9', true, 1]);
});

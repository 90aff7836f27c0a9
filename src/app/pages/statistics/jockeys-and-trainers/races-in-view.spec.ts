/*
 * Checks how the races are split into windows, and that the columns stay the same object between
 * changes.
 */
import { expect, it } from 'vitest';
import { RacesInView, windowsOf } from './races-in-view';

it.each([
  [5, ['1-5']],
  [6, ['1-6']],
  [7, ['1-5', '2-7']],
  [10, ['1-5', '5-10']],
  [11, ['1-5', '6-11']],
  [12, ['1-5', '6-12']],
])('leads to every one of %i races', (count, expected) => {
  // `from` counts from 0 and `to` is exclusive. Seven races start the second window at min(5, 7 -
  // 6) = 1, shown as 2-7.
  expect(windowsOf(count).map(({ from, to }) => `${from + 1}-${to}`)).toEqual(expected);
});

it('gives the table the same columns until they change', () => {
  const view = new RacesInView();
  // None has a RaceID, so `follow` sees no new meeting and begins with the first window.
  const races = Array.from({ length: 11 }, (_, i) => ({ RaceNum: i + 1 })) as never[];
  const follow = (isInWindows: boolean) => {
    view.follow(races, isInWindows);
    return view.columns;
  };
  const first = follow(true);
  expect(follow(true)).toBe(first);
  view.turn();
  expect([first.length, follow(true).length, view.now.from, view.other]).toEqual([
    5,
    6,
    5,
    { from: 0, to: 5 },
  ]);
  expect([follow(false).length, view.other]).toEqual([11, undefined]);
});

/*
 * Checks the order of sorted runners, read off by their numbers.
 */
import { expect, it } from 'vitest';
import { sortByKeys } from './sorting';

const runner = (num: number, win?: number | null, score?: number) => ({
  num,
  score,
  Win: win && { odds: win },
});

// In the second case runner 4's score of -1 counts as missing, so it ties with runner 1 and num
// decides.
it.each([
  [
    ['Win.odds', 'num'],
    [runner(3, 45), runner(1, null), runner(2, 45), runner(4, 12)],
    [4, 2, 3, 1],
  ],
  [
    ['-score', 'num'],
    [runner(3, 0, 5), runner(1, 0), runner(2, 0, 9), runner(4, 0, -1)],
    [2, 3, 1, 4],
  ],
  [['num'], [runner(10), runner(9)], [9, 10]],
])('sorts by %j, with missing values last', (keys, list, expected) => {
  expect(sortByKeys(list, keys).map(({ num }) => num)).toEqual(expected);
});

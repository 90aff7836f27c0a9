/*
 * Checks the arithmetic on result counts with small literal rows, where columns outside the given
 * prefixes must not matter.
 */
import { expect, it } from 'vitest';
import {
  calculateHorsePoints,
  calculatePercentagePerColumn,
  calculateTotalPerColumn,
  sumOfOtherRaceDistances,
} from './result-points';

const rows = [
  { Name: 'one', Sprint_W: 1, Sprint_Q: 0, Sprint_P: 1, Sprint_L: 0, Mile_W: 7, Stay_W: 0, Stay_L: 0 },
  { Name: 'two', Sprint_W: 0, Sprint_Q: 1, Sprint_P: 0, Sprint_L: 5, Mile_W: 1, Stay_W: 0, Stay_L: 0 },
];

it('adds results up by column and shares them out within their group', () => {
  const groups = ['Sprint_', 'Stay_'];
  const totals = { Sprint_W: 1, Sprint_Q: 1, Sprint_P: 1, Sprint_L: 5, Stay_W: 0, Stay_L: 0 };
  expect(calculateTotalPerColumn(rows, groups)).toEqual(totals);
  // 12.5 becomes 13, and where nobody ran there is 0.
  const shares = { Sprint_W: 13, Sprint_Q: 13, Sprint_P: 13, Sprint_L: 63, Stay_W: 0, Stay_L: 0 };
  // The Sprint_ columns add up to 8, so 5 of 8 is 62.5 and becomes 63. Each share is rounded
  // alone, so a group may exceed 100.
  expect(calculatePercentagePerColumn(rows, groups)).toEqual(shares);
});

it('ranks by points, then by the first result that differs elsewhere', () => {
  expect(calculateHorsePoints({ A_W: 1, A_Q: 2, A_P: 3, A_L: 4, B_W: 9 }, ['A_'])).toBe(36);
  const [a, b] = [
    { A_W: 1, A_Q: 2, A_P: 0 },
    { A_W: 1, A_Q: 1, A_P: 9 },
  ];
  // Wins are equal at 1, then seconds give 1 - 2 = -1, which sorts `a` first. The nine thirds are
  // never reached.
  expect(sumOfOtherRaceDistances(a, b, ['W', 'Q', 'P'], ['A_', 'B_'])).toBeLessThan(0);
});

/*
 * Checks the bet counts against fixed figures, then the list of all-up formulas by group, name and
 * order.
 */
import { expect, it } from 'vitest';
import { ALL_UPS, betsOf, CHANCE_TYPES, type Column } from './number-of-bets';

/**
 * Relies on the order of CHANCE_TYPES and of the tables in each: a reordering there would test the
 * wrong pool.
 */
const [[quinella, trio], [firstFour], [tierce], [quartet]] = CHANCE_TYPES.map(({ tables }) => tables);

/** Figures that every punter knows from the back of the ticket. */
it.each<[string, typeof quinella, number, Partial<Column>, number]>([
  ['a quinella of 4', quinella, 4, {}, 6],
  ['a quinella banker with 5', quinella, 5, { bankers: 1 }, 5],
  ['a trio of 5', trio, 5, {}, 10],
  ['a trio banker with 4', trio, 4, { bankers: 1 }, 6],
  ['two trio bankers with 7', trio, 7, { bankers: 2 }, 7],
  ['a first four of 5', firstFour, 5, {}, 5],
  ['a first four banker with 5', firstFour, 5, { bankers: 1 }, 10],
  ['a tierce of 4', tierce, 4, {}, 24],
  ['a tierce won by the banker, with 4', tierce, 4, { bankers: 1, isSingle: true }, 12],
  ['a tierce with the banker anywhere, with 4', tierce, 4, { bankers: 1 }, 36],
  ['a quartet of 5', quartet, 5, {}, 120],
  ['a quartet with three placed, with 6', quartet, 6, { bankers: 3, isSingle: true }, 6],
  ['a quartet with three anywhere, with 1', quartet, 1, { bankers: 3 }, 24],
  ['too few horses', quartet, 3, {}, 0],
  ['more horses than run', tierce, 13, { bankers: 2 }, 0],
])('counts %s', (_, pool, legs, column, bets) => {
  // The default comes first so that a row's own bankers replace it. For the tierce with the banker
  // anywhere, 3 places for the banker times 4 × 3 for the others gives 36.
  expect(betsOf(pool!, { bankers: 0, ...column }, legs)).toBe(bets);
});

it('has the usual all-up formulas, each with what its name promises', () => {
  // Cutting two characters turns '3×4' into 4.
  const names = [1, 2, 3, 4, 5].map((group) =>
    ALL_UPS.filter((allUp) => allUp.group === group).map(({ name }) => Number(name.slice(2))),
  );
  expect(names).toEqual([
    [1, 3],
    [1, 3, 4, 6, 7],
    [1, 4, 5, 6, 10, 11, 14, 15],
    [1, 5, 6, 10, 15, 16, 20, 25, 26, 30, 31],
    [1, 6, 7, 15, 20, 21, 22, 35, 41, 42, 50, 56, 57, 62, 63],
  ]);
  // Three bets and one more add up to the 4 in the name.
  expect(ALL_UPS.find(({ name }) => name === '3×4')?.bets).toEqual([0, 3, 1, 0, 0, 0]);
});

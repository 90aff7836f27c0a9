/*
 * Runs filterSharpMoves over one fixed list of moves, changing one or two settings per case, and
 * compares the surviving horses as a joined string, so their order is checked too.
 */
import { expect, it } from 'vitest';
import { LastOdds } from '#app/model/last-odds';
import { filterSharpMoves, type SharpMoveFilter } from './filter-sharp-moves';

const ALL: SharpMoveFilter = {
  horse: '',
  pools: [true, true, true, true],
  fall: 10,
  rise: 10,
  hideRise: false,
};
/**
 * Lies beyond the four pool flags: pools[17] is undefined, so this move drops out even with every
 * pool switched on.
 */
const FORECAST = 18;

const moves = (
  [
    ['1', -50, 1],
    ['5', 12, 1],
    ['15', -20, 2],
    ['5-11', -10, 3],
    ['3-5', 40, 4],
    ['3-5', -40, FORECAST],
  ] as const
).map(([horse, change, pool]) => {
  const move = new LastOdds(horse, 50, change, 100, 0, 0, 0, pool);
  move.process();
  return move;
});

// Limits are inclusive: a fall of 20 keeps 15 at -20 but drops 5-11 at -10. Runner 5 does not
// bring in 15, since whole numbers are compared.
it.each<[string, Partial<SharpMoveFilter>, string]>([
  ['every pool of the history', {}, '1 5 15 5-11 3-5'],
  ['a runner alone and in pairs', { horse: 5 }, '5 5-11 3-5'],
  ['nobody in particular for 0', { horse: 0 }, '1 5 15 5-11 3-5'],
  ['some pools', { pools: [false, true, false, true] }, '15 3-5'],
  ['falls from a size on', { fall: 20 }, '1 5 15 3-5'],
  ['rises from a size on', { rise: 15 }, '1 15 5-11 3-5'],
  ['no rises', { hideRise: true }, '1 15 5-11'],
])('shows %s', (_, filter, shown) => {
  expect(
    filterSharpMoves(moves, { ...ALL, ...filter })
      .map(({ horse }) => horse)
      .join(' '),
  ).toBe(shown);
});

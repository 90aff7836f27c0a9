/*
 * Checks what a race lets one bet, first through the lists that are offered and then through the
 * four pool checks. One provider serves all tests, since its calls change nothing in it.
 */
import { expect, it } from 'vitest';
import { HorseBetDataProvider, type StrategyItem } from './bet-strategies';

const bets = new HorseBetDataProvider();
/**
 * The codes -1 to 10: one beyond each end of the known 0 to 9.
 */
const codes = Array.from({ length: 12 }, (_, i) => i - 1);

it('offers only what the pools of the race allow', () => {
  const values = (items: StrategyItem[]) => items.map(({ value }) => value);
  expect(bets.getWPStrategy(false)).toEqual([
    { label: 'WPStrategy_None', value: 0 },
    { label: 'WPStrategy_Win', value: 1 },
  ]);
  expect(values(bets.getWPStrategy(true))).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9]);
  expect(bets.getQQPStrategy(true, false)).toEqual([
    { label: 'QQPStrategy_None', value: 0 },
    { label: 'QQPStrategy_Q', value: 1 },
  ]);
  // 6 and 9 are missing even with both pools, yet the checks below still count them as bets.
  expect(values(bets.getQQPStrategy(true, true))).toEqual([0, 1, 2, 3, 4, 5, 7, 8]);
  expect(values(bets.getQQPStrategy(false, true))).toEqual([0]);
});

it.each([
  ['isStrategyHasW', [1, 3, 4, 5, 6, 7, 8, 9]],
  ['isStrategyHasP', [2, 3, 4, 5, 6, 7, 8, 9]],
  ['isStrategyHasQ', [1, 3, 4, 5, 6, 7, 8, 9]],
  ['isStrategyHasQP', [2, 3, 4, 5, 6, 7, 8, 9]],
] as const)('%s knows the strategies that bet in its pool, unknown codes in none', (check, expected) => {
  expect(codes.filter((code) => bets[check](code))).toEqual(expected);
});

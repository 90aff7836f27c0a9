/*
 * Checks the two ways to a colour code: from a class of move, and from the odds of a past run,
 * where a voided race outranks even the favourite.
 */
import { expect, it } from 'vitest';
import { OddsChangeType } from '#app/util/enums/odds';
import { getWinningOddsColour, parserClourCode } from './odds-colours';

it('colours what shortens', () => {
  const { Hot, Decreasing, DecreasingDouble, Increasing, Normal } = OddsChangeType;
  expect(
    [Hot, Decreasing, DecreasingDouble, Increasing, Normal, null].map((type) => parserClourCode(type)),
  ).toEqual([1, 2, 3, undefined, undefined, undefined]);
});

// The drop is a percentage of the earlier odds: 100 to 80 is 20 and gives 2, while 100 to 90 is
// only 10 and gives 0.
it.each([
  ['half the odds of five minutes before', 0, 100, 50, 0, 0, 3],
  ['a fifth off', 0, 100, 80, 0, 0, 2],
  ['less off', 0, 100, 90, 0, 0, 0],
  ['the favourite', 1, 100, 100, 0, 0, 1],
  ['a favourite in a voided race', 1, 100, 50, 1, 0, 0],
  ['a scratched horse', 0, 100, 50, 0, 1, 0],
  ['no earlier odds', 0, null, 50, 0, 0, 0],
])('colours the final odds of a past run: %s', (_, flag, before, final, isCensored, isScratched, colour) => {
  expect(getWinningOddsColour(flag, before, final, isCensored, isScratched)).toBe(colour);
});

/*
 * Checks that final odds take their colours from the user's limits and not from what the server
 * sent. The odds fall from 40 to 30 since one reading and from 50 to 30 since another, which is 25
 * and 40 percent. Type 1 has limits of 100, which neither drop reaches, so a colour shows that
 * Type 0 was used.
 */
import { expect, it } from 'vitest';
import { AlertSettings } from '#app/providers/odds/odds-engine/odds-thresholds';
import { OddsChangeType, PoolType } from '#app/util/enums/odds';
import { inColoursOfUser } from './colours-of-final-odds';

const { Normal, Decreasing, DecreasingDouble, Increasing } = OddsChangeType;

// With a limit of 20, the 25 percent is one step down and the 40, twice the limit, is two. A
// WMaxDividend of 2 leaves both Normal, as the odds are 30.
it.each([
  { limits: { OddDec: 30, OddInc: 30 }, two: Normal, ten: Decreasing },
  { limits: { OddDec: 20, OddInc: 30 }, two: Decreasing, ten: DecreasingDouble },
  { limits: { OddDec: 20, OddInc: 30, WMaxDividend: 2 }, two: Normal, ten: Normal },
])('colours a drop of 25 and of 40 percent by the limits $limits', ({ limits, two, ten }) => {
  const settings = new AlertSettings();
  settings.takeOddSettings([
    { Type: 0, ...limits },
    { Type: 1, OddDec: 100, OddInc: 100 },
  ]);
  // The engine has just heard of a race that is hours off.
  settings.settingsMore2Hr = 1;
  const runner = { pool: PoolType.Dividend_Win, horseNum1: 4, horseNum2: -1, odd: 30 };
  const money = { betMoneyPrev: 100, betMoney10Min: 500 };
  // As the server sees it.
  const colours = { colour: Increasing, colour10Mins: Increasing };
  const odds = { ...runner, ...money, ...colours, prevOdd: 40, prevOdd10Min: 50 };
  expect(inColoursOfUser(odds, settings)).toMatchObject({ colour: two, colour10Mins: ten });
});

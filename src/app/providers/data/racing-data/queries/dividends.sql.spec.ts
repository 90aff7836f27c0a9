/*
 * Checks on one shared sample database how the dividends of a race are split into main and other
 * pools, in which order they come, and how amounts are written.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { getDividends, hasDividends, type RaceDividends } from './dividends';

let db: SampleDb;
let secondRace: number;
beforeAll(async () => {
  db = await openSampleDb();
  // Counted back from the highest race ID in the sample; the RaceNum of 2 expected below depends
  // on it.
  secondRace = await valueOf(db, 'SELECT MAX(ID) - 8 FROM Race');
});
afterAll(() => db.dispose());

const poolsOf = ({ dividendList }: RaceDividends['mainDividends']) =>
  dividendList.map(({ dividend }) => dividend);

it('lists what a race paid by pool, those that most people bet in first', async () => {
  const { mainDividends, otherDividends } = await getDividends(db, secondRace);
  expect(poolsOf(mainDividends)).toEqual([1, 2, 3, 4]);
  expect(poolsOf(otherDividends)).toEqual([18, 5, 6, 7, 8, 10]);
  expect(otherDividends.dividendList.at(-1)!.dividendList).toMatchObject([{ RaceNum: 2 }]);
  expect(await getDividends(db, -5)).toMatchObject({ mainDividends: { dividendList: [] } });
  expect([await hasDividends(db, secondRace), await hasDividends(db, -5)]).toEqual([true, false]);
});

it.each([
  ['255', '$25.5'],
  ['12340', '$1,234.0'],
  ['NULL', null],
  ['0', '--'],
])('writes an amount of %s as %s', async (amount, expected) => {
  // The amount is put into the SQL as text, so NULL arrives as a real null. Amounts are stored in
  // tenths: 255 is written as $25.5.
  const changes = [`UPDATE Dividend SET Amount = ${amount} WHERE RaceID = ${secondRace} AND Pool = 1`];
  const { mainDividends } = await pretend(db, changes, (tx) => getDividends(tx, secondRace));
  expect(mainDividends.dividendList[0]!.dividendList[0]!.FormattedAmount).toBe(expected);
});

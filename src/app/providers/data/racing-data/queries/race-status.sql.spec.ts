import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import * as status from './race-status';

let db: SampleDb;
let today: string;
beforeAll(async () => {
  db = await openSampleDb();
  today = db.season.today;
});
afterAll(() => db.dispose());

const OF_TODAY = 'SELECT ID FROM Race WHERE RaceDateTime >= (SELECT DATE(MAX(RaceDateTime)) FROM Race)';
const NO_DIVIDENDS = 'DELETE FROM Dividend';
const payRaces = (where: string) =>
  `INSERT INTO Dividend SELECT ID, 1, 0, '1', 55 FROM Race WHERE ID IN (${OF_TODAY}) AND ${where}`;
const isEnded = async (sql: Sql, num: number) => (await status.checkRaceEnd(sql, today, num))?.IsRaceEnded;

it('takes a race as over once the win pool has paid', async () => {
  await pretend(db, [NO_DIVIDENDS, payRaces('RaceNum = 3')], async (tx) => {
    expect(await isEnded(tx, 3)).toBe(1);
    expect(await isEnded(tx, 4)).toBe(0);
    expect(await status.checkRaceEnd(tx, today, 30)).toBeNull();
  });
});

it('takes the day as over when every race has paid but the voided one', async () => {
  const check = (...statements: string[]) =>
    pretend(db, [NO_DIVIDENDS, ...statements], (tx) => status.checkAllRaceEnd(tx, today));
  expect(await check(payRaces('Censored = 0'))).toBe(true);
  expect(await check(payRaces('RaceNum < 5'))).toBe(false);
  expect(await status.checkAllRaceEnd(db, '1999-01-01')).toBe(false);
});

it('knows the voided race', async () => {
  const raceId = await valueOf<number>(db, `${OF_TODAY} AND Censored > 0`);
  expect(await status.isRaceVoided(db, raceId)).toBe(1);
  expect(await status.isRaceVoided(db, -5)).toBe(0);
  expect(await status.getRaceFinal(db, raceId)).toMatchObject({ RaceID: raceId, RaceDate: today });
  expect(await status.getRaceFinal(db, -5)).toBeNull();
});

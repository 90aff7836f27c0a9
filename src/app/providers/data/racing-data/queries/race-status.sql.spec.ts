/*
 * Checks when a race, and a whole day, counts as over, and how void and unknown races are
 * reported. The helpers build updates that give today's races a winner or void one of them, and
 * `pretend` hands the checks a connection that sees those updates.
 */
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

/**
 * This compares text: a bare date sorts before the same date with a time, so the whole last day
 * with races is taken in.
 */
const OF_TODAY = 'RaceDateTime >= (SELECT DATE(MAX(RaceDateTime)) FROM Race)';
/** Of today's races, those have a winner that fit the condition. */
const won = (where: string) => `UPDATE Race SET First1HorseID = iif(${where}, 1, NULL) WHERE ${OF_TODAY}`;
const voided = (raceNum: number) => `UPDATE Race SET Censored = 1 WHERE ${OF_TODAY} AND RaceNum = ${raceNum}`;

it('takes a race as over once it has a winner, or was declared void', async () => {
  const isEnded = async (sql: Sql, num: number) => (await status.checkRaceEnd(sql, today, num))?.IsRaceEnded;
  await pretend(db, [won('RaceNum = 3'), voided(9)], async (tx) => {
    expect([await isEnded(tx, 3), await isEnded(tx, 4), await isEnded(tx, 9)]).toEqual([1, 0, 1]);
    expect(await status.checkRaceEnd(tx, today, 30)).toBeNull();
  });
});

it('takes the day as over when no race is left to run', async () => {
  const check = (...statements: string[]) =>
    pretend(db, statements, (tx) => status.checkAllRaceEnd(tx, today));
  expect(await check(won('RaceNum <> 9'))).toBe(false);
  expect(await check(won('RaceNum <> 9'), voided(9))).toBe(true);
  // `every` is true of an empty list, so a day without races needs the length check to come out
  // false.
  expect(await status.checkAllRaceEnd(db, '1999-01-01')).toBe(false);
});

it('knows a void race', async () => {
  const raceId = await valueOf<number>(db, `SELECT ID FROM Race WHERE ${OF_TODAY} AND RaceNum = 9`);
  // The tests above voided this same race, so the 0 also relies on `pretend` leaving no change
  // behind.
  expect(await status.isRaceVoided(db, raceId)).toBe(0);
  expect(await pretend(db, [voided(9)], (tx) => status.isRaceVoided(tx, raceId))).toBe(1);
  expect(await status.isRaceVoided(db, -5)).toBe(0);
  expect(await status.getRaceFinal(db, raceId)).toMatchObject({ RaceID: raceId, RaceDate: today });
  expect(await status.getRaceFinal(db, -5)).toBeNull();
});

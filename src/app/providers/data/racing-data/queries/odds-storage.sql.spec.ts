/*
 * Checks the stored odds, sharp moves, dividends and overseas rankings against a real sample
 * database. The tests share one connection and what they write stays in it, so each clears its
 * table first, looks only at its own race or uses a negative race id.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { LastOdds } from '#app/model/last-odds';
import { partOf } from '#app/providers/data/testing/part-of';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as storage from './odds-storage';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

const move = (horse: string, poolType = 1) =>
  new LastOdds(horse, 45, -30, 64, 3, 120, 1_767_870_000_000, poolType);
const horses = async (raceIdx: number) =>
  (await storage.getOddHist(db)).filter((row) => row['RaceNum'] === raceIdx).map((row) => row['Horse']);

it("replaces the sharp moves of one race, the last first, and leaves the other races'", async () => {
  // This function takes the index as it is, so the move belongs to index 1. It must outlive the
  // saves below, which replace index 2.
  await storage.updateToOddHist(db, move('9'), 1, 500);
  const moves = [undefined, undefined, { odd: [move('1'), move("O'2,3"), move('3-4', 18)] }];
  // Pool 18 reads its money at index 17, which holds 170, the `PoolSize` expected below.
  const money = Array.from({ length: 18 }, (_, i) => i * 10);
  await storage.saveToOddHistByRace(db, moves, [[], [], money], 3);
  // The same save again must leave three rows, not six.
  await storage.saveToOddHistByRace(db, moves, [[], [], money], 3);
  expect(await horses(2)).toEqual(['3-4', "O'2,3", '1']);
  expect(await horses(1)).toContain('9');
  const [forecast] = (await storage.getOddHist(db)).filter((row) => row['RaceNum'] === 2);
  expect(forecast).toMatchObject({ PoolSize: 170, Odd: 45, PrevOdd: 64, Colour: 3, PoolType: 18 });
  // Without moves for the race only the delete runs, which empties it.
  await storage.saveToOddHistByRace(db, [], [], 3);
  expect(await horses(2)).toEqual([]);
});

it('keeps the last odds by race, of one meeting', async () => {
  await storage.clearLastOdds(db);
  // With a `Time` of 1 the age limit falls below zero, so the first saves remove rows by race
  // alone.
  const row = (RaceID: number, Horse: string, Time = 1) =>
    partOf<storage.LastOddsRow>({ RaceID, RaceNum: RaceID, Horse, Odd: 50, Time, PoolType: 1 });
  await storage.saveLastOdds(db, 5, [row(5, '1'), row(5, '2')]);
  await storage.saveLastOdds(db, 6, [row(6, '1')]);
  await storage.saveLastOdds(db, 5, [row(5, '3')]);
  const read = async (...args: [boolean?, number[]?]) => (await storage.getLastOdd(db, ...args)).length;
  // The ids count only together with the flag: an empty list or a false flag reads both remaining
  // rows, one of race 5 and one of race 6.
  expect(await Promise.all([read(), read(true, []), read(false, [5]), read(true, [5])])).toEqual([
    2, 2, 2, 1,
  ]);
  expect(await storage.getLastOddByRaceNum(db, 5)).toEqual([
    expect.objectContaining({ Horse: '3', RaceID: 5 }),
  ]);
  // Three days less the two that are kept puts the limit at 86,400,000 ms. The rows with a time of
  // 1 are older and go, whatever their race.
  await storage.saveLastOdds(db, 7, [row(7, '1', 3 * 24 * 3_600_000)]);
  expect(await read()).toBe(1);
});

it('takes a dividend broadcast whole or not at all', async () => {
  const [log, error] = [vi.spyOn(console, 'log'), vi.spyOn(console, 'error')];
  for (const spy of [log, error]) spy.mockImplementation(() => {});
  const pay = { query: 'INSERT INTO Dividend (RaceID, Pool, Seq, Amount) VALUES (?, 1, 0, 55)', param: [-7] };
  const broken = { query: 'INSERT INTO NoSuchTable VALUES (?)', param: [1] };
  const paid = async () =>
    (await db.executeSql('SELECT COUNT(*) AS Paid FROM Dividend WHERE RaceID = -7')).rows.item(0)['Paid'];
  // The valid insert runs first, so a count of 0 afterwards proves that it was rolled back with
  // the failing one.
  await expect(storage.saveDividendBroadCast(db, [pay, broken])).rejects.toThrow();
  expect(await paid()).toBe(0);
  await storage.saveDividendBroadCast(db, [pay]);
  expect(await paid()).toBe(1);
  vi.restoreAllMocks();
});

it('stores rankings from abroad one by one or together, and gives a failure back', async () => {
  const snapshot = { raceID: -7, horseNum: 3, pool: 1, minuteBeforeRace: 24, ranking: 2, version: 1 };
  await storage.saveOverseasOdds(db, snapshot);
  // A list takes the statement for several rows, a single object the one for a single row; both
  // paths must fill the same columns.
  await storage.saveOverseasOdds(db, [
    { ...snapshot, pool: 2 },
    { ...snapshot, horseNum: 4 },
  ]);
  expect(await storage.saveOverseasOdds(db, [])).toBeUndefined();
  const { rows } = await db.executeSql(
    'SELECT * FROM OverseasOdds WHERE RaceID = -7 ORDER BY HorseNum, Pool',
  );
  // Sorted by horse and pool the rows are 3/1, 3/2 and 4/1, so item 1 is the first of the list.
  expect([rows.length, rows.item(1)]).toEqual([
    3,
    { RaceID: -7, HorseNum: 3, Pool: 2, MinuteBeforeRace: 24, Ranking: 2, Version: 1 },
  ]);
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Without their tables both calls fail inside: one hands the error back as its result, the other
  // logs it and still gives true.
  await pretend(db, ['DROP TABLE OverseasOdds', 'DROP TABLE LatestBasicOdds'], async (tx) => {
    expect(await storage.saveOverseasOdds(tx, snapshot)).toBeInstanceOf(Error);
    expect(await storage.clearLatestBasicOdds(tx)).toBe(true);
  });
  error.mockRestore();
});

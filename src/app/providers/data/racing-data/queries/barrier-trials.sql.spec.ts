/*
 * Checks the trial queries against a sample database that is opened once and shared by all tests.
 * Most tests start from oddBatch, since a tie and a withdrawal in one batch reach the edge cases
 * of order, dead heats and empty texts. Where the sample lacks a case, changes are made through
 * pretend and the query reads through its transaction.
 */
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import { CONGHUA, SHA_TIN } from '#server/season/courses';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { type Db, getRow, getRows } from '#app/providers/data/connection/query';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import * as trials from './barrier-trials';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());
// The language is global state, and one test switches it to English, so it is put back for
// whichever test runs next.
afterEach(() => Constants.setLanguage('ZH_TW'));

/**
 * Runs a query on the data as the statements leave it. Only executeSql is swapped for that of the
 * transaction, and it is bound because it is then called on another object.
 */
const after = <T>(statements: string[], query: (db: Db) => Promise<T>) =>
  pretend(db, statements, (tx) => query({ ...db, executeSql: tx.executeSql.bind(tx) }));

/** A batch in which two horses shared the third place and the last one was withdrawn. */
const oddBatch = async () =>
  (await getRow<{ BarrierTrialID: number; HorseID: number }>(
    db,
    `SELECT BarrierTrialID, HorseID FROM BarrierTrialHorse Run WHERE FinishPlace = 3 AND EXISTS (
       SELECT 1 FROM BarrierTrialHorse Other WHERE Other.BarrierTrialID = Run.BarrierTrialID
       AND Other.FinishPlace = 3 AND Other.ID > Run.ID)`,
  ))!;

it('lists the trials of a horse, the newest first, with the first three of each', async () => {
  const { BarrierTrialID, HorseID } = await oddBatch();
  const { records } = await trials.getBarrierTrialForFormRecords(db, HorseID, '2099-01-01 20:00:00');
  const dates = records.map(({ TrialDate }) => TrialDate);
  // The dates are copied first, as sort would otherwise reorder the very array that is being
  // checked.
  expect(dates).toEqual([...dates].sort().reverse());
  const record = records.find((trial) => trial.BarrierTrialID === BarrierTrialID)!;
  // Places 1, 2, 3, 3 make four names. oddBatch picks the horse with the lower ID of the two
  // thirds, so it stands at index 2, where the triangle replaces its own name.
  expect(record.DisplayTopThreeHorses).toHaveLength(4);
  expect(record.DisplayTopThreeHorses[2]).toBe(Constants.CHAR_TRIANGLE);
  expect(record.displayDeadHeat).toEqual([false, false, true, true]);
  // 25,000 days are about 68 years, so any trial before 2030 passes.
  expect(record.DaysToNextRace).toBeGreaterThan(25_000);
  // With a race day before the trial the difference is negative, and the field is left out.
  const beforeAll = await trials.getBarrierTrialForFormRecords(db, HorseID, '2016-01-01');
  expect(beforeAll.records[0]!.DaysToNextRace).toBeUndefined();
  expect(await trials.getBarrierTrialForFormRecords(db, -5)).toEqual({ records: [] });
});

it('shows withdrawn horses last, with nothing that they did not do', async () => {
  const { barrierTrial } = await trials.getBarrierTrialHeader(db, (await oddBatch()).BarrierTrialID);
  const field = barrierTrial!.BarrierTrialList;
  expect(field.map(({ FinishPlace }) => FinishPlace).slice(0, 5)).toEqual([1, 2, 3, 3, 5]);
  // Builds the expected list from the field's own length: a 0 for each horse but the last, then a
  // 1.
  expect(field.map(({ Scratched }) => Scratched)).toEqual([...field.slice(1).map(() => 0), 1]);
  expect(field.at(-1)).toMatchObject({
    DisplayFinishTime: '',
    DisplayLoseLength: '',
    DisplayRunOrderExceptLast: '',
    DisplayLastRunOrder: undefined,
  });
});

it('shows the batch asked for among those of its day and course, else the first of the day', async () => {
  const day = await valueOf<string>(
    db,
    `SELECT DATE(TrialDate) FROM BarrierTrial GROUP BY 1 HAVING COUNT(DISTINCT RaceCourse) = 2 LIMIT 1`,
  );
  const days = (await trials.getBarrierTrialDays(db)).filter(({ TrialDate }) => TrialDate === day);
  expect(days.map(({ RaceCourse }) => RaceCourse)).toEqual([SHA_TIN, CONGHUA]);

  // No batch has the ID -1, so the first of the day is shown. The course goes in once as a number
  // and once as text, and both have to work.
  const atShaTin = await trials.getBarrierTrialHeader(db, -1, day, SHA_TIN);
  const atConghua = await trials.getBarrierTrialHeader(db, -1, day, String(CONGHUA));
  for (const { barrierTrial, barrierTrialList } of [atShaTin, atConghua]) {
    expect(barrierTrialList.map(({ BatchNo }) => BatchNo)).toEqual(barrierTrialList.map((_, i) => i + 1));
    // The batch shown is the same object as the one in the list, not a copy.
    expect(barrierTrial).toBe(barrierTrialList[0]);
  }
  const second = atShaTin.barrierTrialList[1]!;
  expect((await trials.getBarrierTrialHeader(db, second.BarrierTrialID)).barrierTrial).toEqual(second);
  // The batch asked for ran at the other course, so the answer falls back to the first batch here.
  const elsewhere = await trials.getBarrierTrialHeader(db, second.BarrierTrialID, day, CONGHUA);
  expect(elsewhere).toEqual(atConghua);
  expect(await trials.getBarrierTrialHeader(db, -1)).toEqual({ barrierTrial: null, barrierTrialList: [] });
});

it('knows the race with which the page of a horse opens', async () => {
  const { BarrierTrialID, HorseID } = await oddBatch();
  const read = async (db: Db) =>
    (await trials.getBarrierTrialHeader(db, BarrierTrialID)).barrierTrial!.BarrierTrialList.find(
      (run) => run.HorseID === HorseID,
    );
  const forget = `DELETE FROM RaceHorse WHERE HorseID = ${HorseID}`;
  expect(await after([forget], read)).toMatchObject({ HasRace: false, LatestRaceID: null });
  // The old rows go first, so that the inserted race is the only one and therefore the latest.
  const ran = [
    forget,
    `INSERT INTO RaceHorse (ID, RaceID, HorseID) SELECT -1, MIN(ID), ${HorseID} FROM Race`,
  ];
  const RaceID = await valueOf<number>(db, 'SELECT MIN(ID) FROM Race');
  expect(await after(ran, read)).toMatchObject({ HasRace: true, LatestRaceID: RaceID });
});

it('names horses in the language of the moment', async () => {
  const { HorseID } = await oddBatch();
  const nameOf = async () => (await trials.getBarrierTrialForFormRecords(db, HorseID)).records[0]!.HorseName;
  expect(await nameOf()).not.toMatch(/[a-z]/);
  Constants.setLanguage('EN');
  expect(await nameOf()).toMatch(/[a-z]/);
});

it('finds every row by an index', async () => {
  // Records each statement with its parameters while still running it, so the check covers the SQL
  // that the queries really send.
  const statements: Parameters<Sql['executeSql']>[] = [];
  const executeSql: Sql['executeSql'] = (...statement) => {
    statements.push(statement);
    return db.executeSql(...statement);
  };
  const { BarrierTrialID, HorseID } = await oddBatch();
  await trials.getBarrierTrialForFormRecords({ ...db, executeSql }, HorseID);
  await trials.getBarrierTrialHeader({ ...db, executeSql }, BarrierTrialID);
  for (const [sql, params] of statements) {
    // SQLite's plan says SEARCH where it looks rows up by a key and SCAN where it walks through a
    // whole table or index.
    const plan = await getRows<{ detail: string }>(db, `EXPLAIN QUERY PLAN ${sql}`, params);
    expect(
      plan.filter(({ detail }) => detail.startsWith('SCAN')),
      sql,
    ).toEqual([]);
  }
});

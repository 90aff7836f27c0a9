/*
 * Runs the repair steps for older racing files, and the refilling of the numbered statements,
 * against a real sample database. A test first damages the freshly opened database by dropping,
 * emptying or shortening tables, then calls the steps, then queries the same connection to see
 * what came back. The repair steps catch their own errors and log them, so a silent
 * `console.error` is part of the proof.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { USER_TABLES } from '#protocol/schema/index';
import { openSampleDb, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as fixUps from './update-older-file';
import * as statements from '#app/providers/data/racing-data/queries/numbered-statements';

let db: SampleDb;
beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  db = await openSampleDb({ edited: true });
});
afterEach(() => {
  vi.restoreAllMocks();
  db.dispose();
});

const run = async (...texts: string[]) => {
  for (const text of texts) await db.executeSql(text);
};
const count = async (table: string) =>
  (await db.executeSql(`SELECT COUNT(*) AS Count FROM ${table}`)).rows.item(0)['Count'];

it('adds to an older file what today needs, as often as it is asked', async () => {
  await run('DROP TABLE lastOdds', 'CREATE TABLE lastOdds (RaceNum)', 'DROP TABLE SireDamResult');
  await run('DROP TABLE OverseasOdds', 'CREATE TABLE OverseasOdds (RaceID)');
  // The second round meets the columns that the first has added; adding one again would be an SQL
  // error, which the step would log.
  for (let times = 0; times < 2; times++) await fixUps.bringUpToDate(db);
  expect(console.error).not.toHaveBeenCalled();
  await run('SELECT RaceID FROM lastOdds', 'SELECT Version FROM OverseasOdds', 'SELECT * FROM SireDamResult');
});

it("drops the racing file's copies of the user's tables, and those alone", async () => {
  const userTables = Object.keys(USER_TABLES);
  expect(await fixUps.checkIfHaveDuplicateTables(db, userTables)).toBe(false);
  // SQLite looks up an unqualified name in `main` before attached databases, so this empty copy
  // hides the user's 8 rows: the count is 0 now and 8 after the drop.
  await run('CREATE TABLE main.HorsePreferences (ID)');
  expect(await count('HorsePreferences')).toBe(0);
  expect(await fixUps.checkIfHaveDuplicateTables(db, userTables)).toBe(true);
  await fixUps.dropDuplicateTables(db, userTables);
  expect(await fixUps.checkIfHaveDuplicateTables(db, userTables)).toBe(false);
  expect(await count('HorsePreferences')).toBe(8);
  // `isOfOneFile` leaves `Param` out of the check and the drop, so both copies keep their rows.
  expect(await count('main.Param')).toBeGreaterThan(0);
  expect(await count('ClientDb.Param')).toBeGreaterThan(0);
});

it('fills the lists of numbered statements when they are missing, and leaves others alone', async () => {
  const shipped = await statements.getDbLogsPredefinedQueries(db);
  await run('DROP TABLE main.PredefinedQuery', 'DELETE FROM ClientDbPredefinedQuery');
  expect(await statements.getDbLogsPredefinedMaxID(db)).toBe(0);
  await statements.createDbLogsPredefinedSQLsTable(db);
  await statements.createClientDbLogsPredefinedSQLsTable(db);
  expect(await statements.getDbLogsPredefinedQueries(db)).toEqual(shipped);
  expect(await statements.getDbLogsPredefinedMaxID(db)).toBe(shipped.length - 1);
  expect(await statements.getClientDbLogsPredefinedQueries(db)).toHaveLength(8);

  // One row is enough for the list to count as filled, so the length stays 1.
  await run('DELETE FROM main.PredefinedQuery WHERE ID > 0');
  await statements.createDbLogsPredefinedSQLsTable(db);
  expect(await statements.getDbLogsPredefinedQueries(db)).toHaveLength(1);
});

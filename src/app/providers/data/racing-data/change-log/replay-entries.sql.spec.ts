/*
 * Applies the entries that the test server has planned for a race day to a sample database,
 * calling applyEntries directly without an app or a connection. They go in twice, first up to the
 * results and then as a whole, and the queries must follow from the finished day to the next race
 * card.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { Database } from '#server/store/database';
import { type PlannedEntryRow } from '#server/season/server-tables';
import { getDbLogsPredefinedQueries } from '#app/providers/data/racing-data/queries/numbered-statements';
import {
  getFinishPlaceLastRaceNum,
  getLastRaceDate,
  getMaxRaceNum,
} from '#app/providers/data/racing-data/queries/race-days';
import { openSampleDb, type SampleDb } from '#app/providers/data/testing/sample-db';
import { applyEntries } from './replay-entries';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

it('plays a whole race day through to the next race card', async () => {
  const server = new Database(db.season.server, { readOnly: true });
  const planned = server.all<PlannedEntryRow>('SELECT * FROM PlannedEntry ORDER BY DueTime, ID');
  server.close();
  // The ids only have to rise and lie above the position stored in the sample.
  const entries = planned.map(({ Mode, Ordinal, Query }, i) => ({
    id: 1_000_000 + i,
    mode: Mode,
    ordinal: Ordinal,
    query: Query,
  }));
  const failures: string[] = [];
  const tools = {
    statements: await getDbLogsPredefinedQueries(db),
    report: (texts: string[]) => void failures.push(...texts),
  };
  // Used as the end of a slice, so it relies on the race card entries being due after all others.
  const results = planned.filter(({ Kind }) => Kind !== 'raceCard').length;
  const races = await getMaxRaceNum(db);

  await applyEntries(db, entries.slice(0, results), tools);
  expect(await getFinishPlaceLastRaceNum(db, db.season.today)).toBe(races);
  // The whole list again: entries already applied are dropped by their id, and only the race card
  // is left to do.
  const index = await applyEntries(db, entries, tools);
  expect(failures).toEqual([]);
  expect(index).toMatchObject({ maxID: entries.at(-1)!.id, hasUpdate: true, hasError: false });
  expect((await getLastRaceDate(db))! > db.season.today).toBe(true);
});

/*
 * Guards the speed of the statistics queries by looking at SQLite's query plans instead of
 * measuring time. A wrapped `Db` notes each statement while the queries run once on the sample
 * data; then each noted statement is explained and its plan searched for scans of the racing
 * tables. The results of the queries themselves are not looked at.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type SqlValue } from '#app/platform/sqlite/sqlite.types';
import { type Db, getRows } from '#app/providers/data/connection/query';
import { openSampleDb, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { RACING_TABLES } from '#protocol/schema/index';
import { goingRecords } from './going-records';
import { jockeyStatistics } from './jockey-statistics';
import { quinellaPairs } from './quinella-pairs';
import { raceStatistics } from './race-statistics';
import { getRaceNum } from './races';
import { ridesAndEntries } from './rides-and-entries';
import { statRecords } from './stat-records';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

it('reads no whole table for the statistics of a race or a meeting', async () => {
  const statements: [sql: string, params?: readonly SqlValue[]][] = [];
  const watched: Db = {
    ...db,
    executeSql: (...statement) => {
      statements.push(statement);
      return db.executeSql(...statement);
    },
  };
  const [race, season] = [await valueOf<number>(db, 'SELECT MAX(ID) FROM Race'), 10];
  const horse = await valueOf<number>(db, `SELECT HorseID FROM RaceHorse WHERE RaceID = ${race}`);
  const runners = raceStatistics(watched);
  const jockeys = jockeyStatistics(watched);
  const pairs = quinellaPairs(watched);
  const behind = statRecords(watched);
  const board = ridesAndEntries(watched);
  // Read through `db` and not `watched`, so this lookup is not among the statements that are
  // judged.
  const races = await getRaceNum(db, db.season.today);
  // All of them must have finished before the loop below, or statements would be missing from the
  // list.
  await Promise.all([
    board.getJockeyRides(db.season.today, races, false, true),
    board.getTrainerEntry(db.season.today, races, false, true),
    runners.getHorseDistanceResultByRaceID(race),
    runners.getStatRating(race),
    runners.getFastestFinishTimes(race),
    runners.getDrawStatistics(race),
    goingRecords(watched).getRaceHorseTrackConditionResult(race, 1),
    jockeys.getJockeyDrawStatistics(race),
    jockeys.getJockeyHorseStatistics(race),
    jockeys.getJockeyTrainerResults(race, 'recent'),
    jockeys.getJockeyTrainerResults(race, { seasonsAgo: [0, 1] }),
    pairs.getQuinellaJockeyComboMoreSeason(season, race),
    pairs.getQuinellaTrainerCombo(season, race, horse),
    behind.getJockeyDrawRecords(race, horse, 25),
    behind.getQuinellaComboRecords(race, [1, 2], true, 25),
  ]);
  // A table of one meeting is as fast without its index.
  const large = Object.keys(RACING_TABLES).filter((name) => name !== 'ChallengePoint');
  // SQLite writes SCAN for a walk through all rows and SEARCH for a lookup. Plans name a table by
  // its alias, hence Past and Today beside the real names.
  const tables = new RegExp(`^SCAN (${large.join('|')}|Past|Today)\\b`);
  for (const [sql, params] of statements) {
    // Explaining through `watched` would append to the list that this loop walks, and it would
    // never end.
    const plan = await getRows<{ detail: string }>(db, `EXPLAIN QUERY PLAN ${sql}`, params);
    expect(
      plan.filter(({ detail }) => tables.test(detail)),
      sql,
    ).toEqual([]);
  }
});

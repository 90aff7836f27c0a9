/*
 * Prints where SQLite walks whole tables or builds an index of its own for the statistics queries.
 * A wrapped database records each statement that a call sends, and the test then asks for the plan
 * of each with the same parameters. Nothing is compared: the run fails when a call throws, while
 * the plans are for reading in the log.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { type Db, getRows } from '#app/providers/data/connection/query';
import { openSampleDb, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { goingRecords } from './going-records';
import { jockeyStatistics } from './jockey-statistics';
import { quinellaPairs } from './quinella-pairs';
import { raceStatistics } from './race-statistics';
import { statRecords } from './stat-records';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

it('explain', async () => {
  const statements: { sql: string; params: any }[] = [];
  // Copies the database with executeSql replaced, so that everything still runs for real after
  // being noted down.
  const watched: Db = { ...db, executeSql: (sql, params) => { statements.push({ sql, params }); return db.executeSql(sql, params); } };
  const race = await valueOf<number>(db, 'SELECT MAX(ID) FROM Race WHERE RaceNum = 5');
  const horse = await valueOf<number>(db, `SELECT HorseID FROM RaceHorse WHERE RaceID = ${race} AND HorseNum = 3`);
  const q: any = { ...raceStatistics(watched), ...jockeyStatistics(watched), ...quinellaPairs(watched), ...goingRecords(watched), ...statRecords(watched) };
  const calls: [string, ...unknown[]][] = [
    ['getHorseDistanceResultByRaceID', race], ['getStatRating', race], ['getFastestFinishTimes', race], ['getFastestLastSections', race], ['getDrawStatistics', race],
    ['getJockeyDrawStatistics', race], ['getJockeyHorseStatistics', race], ['getJockeyTrainerResults', race, 'recent'], ['getJockeyTrainerResults', race, { seasonsAgo: [0, 1] }],
    ['getQuinellaJockeyCombo', 10, race], ['getQuinellaTrainerComboMoreSeason', 10, race], ['getRaceHorseTrackConditionResult', race, 1], ['getLatestRaceSeason'],
    ['getJockeyDrawRecords', race, horse, 25], ['getQuinellaComboRecords', race, [1, 2], true, 25],
  ];
  for (const [name, ...args] of calls) {
    // Empties the array in place, because the wrapper keeps pushing into this same one.
    statements.length = 0;
    await q[name](...args);
    for (const { sql, params } of statements) {
      // Goes through db and not watched; otherwise each EXPLAIN would be added to the list that is
      // being looped over.
      const plan = await getRows<any>(db, 'EXPLAIN QUERY PLAN ' + sql, params);
      console.log(name, '\n   ' + plan.map((p) => p.detail).filter((d) => /SCAN|AUTOMATIC/.test(d)).join('\n   '));
    }
  }
});

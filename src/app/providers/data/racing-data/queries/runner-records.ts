import { placesInStarts } from '#app/util/helpers/race-labels';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';
import { isKnown, type ResultsSql } from './known-results';
import { idsOf } from './meeting-runners';
import { type Entry } from './races';
import { STARTED } from './statistics-row';

/** What the horses of a whole meeting have done so far, in one query. */
export const runnerRecords = (db: Db) => bind(db, { getRunnerRecords });

export interface RunnerRecord {
  RaceID: number;
  HorseID: number;
  /** "3-2-1/24" */
  career: string;
  /** At the distance of the race, which is one of a course and a surface; empty where it has never run there. */
  atDistance: string;
}

/** Of those who run in the races, or are entered for them. Who has never started has none. */
export async function getRunnerRecords(
  sql: ResultsSql,
  races: readonly Entry[],
  isEntryCard = false,
): Promise<RunnerRecord[]> {
  const [card, runners, key] = isEntryCard
    ? ['Entry', 'EntryHorse', 'EntryID']
    : ['Race', 'RaceHorse', 'RaceID'];
  const counts = COUNTED.map(([name, condition]) => `SUM(${condition}) AS ${name}`);
  const rows = await getRows<Row>(
    sql,
    `SELECT Today.ID AS RaceID, Runner.HorseID, ${counts.join(', ')}
    FROM ${card} Today
    CROSS JOIN ${runners} Runner ON Runner.${key} = Today.ID
    CROSS JOIN RaceHorse Past ON Past.HorseID = Runner.HorseID
    CROSS JOIN Race ON Race.ID = Past.RaceID
    WHERE Today.ID IN (${idsOf(races)}) AND Race.RaceDateTime < Today.RaceDateTime AND ${STARTED} AND ${isKnown(sql)}
    GROUP BY Today.ID, Runner.HorseID`,
  );
  return rows.map(({ RaceID, HorseID, ...row }) => ({
    RaceID,
    HorseID,
    career: placesInStarts([row.First, row.Second, row.Third], row.Starts),
    atDistance: row.StartsHere
      ? placesInStarts([row.FirstHere, row.SecondHere, row.ThirdHere], row.StartsHere)
      : '',
  }));
}

const IS_HERE = 'Race.RaceDistance = Today.RaceDistance';

/** Each figure, and what it counts. */
const COUNTED = [
  ['First', 'Past.FinishPlace = 1'],
  ['Second', 'Past.FinishPlace = 2'],
  ['Third', 'Past.FinishPlace = 3'],
  ['Starts', '1'],
  ['FirstHere', `Past.FinishPlace = 1 AND ${IS_HERE}`],
  ['SecondHere', `Past.FinishPlace = 2 AND ${IS_HERE}`],
  ['ThirdHere', `Past.FinishPlace = 3 AND ${IS_HERE}`],
  ['StartsHere', IS_HERE],
] as const;

type Row = Record<'RaceID' | 'HorseID' | (typeof COUNTED)[number][0], number>;

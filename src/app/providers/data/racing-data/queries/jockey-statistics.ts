import { bind, type Db, getRows } from '#app/providers/data/connection/query';
import { jockeyAbbrOf, jockeyNameOf, trainerAbbrOf, trainerNameOf } from '#app/util/constants/sql/names';
import { isKnown, type ResultsSql } from './known-results';
import {
  orZero,
  type PlaceCounts,
  RUNNER,
  RUNNERS,
  STARTED,
  type StatisticsRow,
  withNumbers,
  withRates,
} from './statistics-row';

/**
 * How the jockeys of a race have done before it: from the draws that they have now, on the horses that they ride now,
 * and for the trainers of these. One row a runner and reserve.
 */
export const jockeyStatistics = (db: Db) =>
  bind(db, {
    getJockeyDrawStatistics,
    getJockeyDrawStatisticsSingleHorse,
    getJockeyHorseStatistics,
    getJockeyTrainerResults,
  });

export interface JockeyRecord extends StatisticsRow, PlaceCounts {
  JockeyName: string | null;
  /** The one character that stands for the jockey. */
  JockeyNameAbbr: string | null;
}

export interface JockeyDrawStatistics extends JockeyRecord {
  Draw: number | null;
}

/** From the runner's draw in the last three seasons, at any distance. */
export function getJockeyDrawStatistics(sql: ResultsSql, raceId: number): Promise<JockeyDrawStatistics[]> {
  return getJockeyRecords(sql, raceId, 'Draw', {
    rides: ridesIn(sql, 'AND Race.Season BETWEEN Today.Season - 2 AND Today.Season'),
    columns: ['Runner.Draw'],
  });
}

/** The same of one runner; null when it does not run in the race. */
export async function getJockeyDrawStatisticsSingleHorse(
  sql: ResultsSql,
  raceId: number,
  horseId: number,
): Promise<JockeyDrawStatistics | null> {
  const rows = await getJockeyDrawStatistics(sql, raceId);
  return rows.find(({ HorseID }) => HorseID === horseId) ?? null;
}

/** On the runner in the last three seasons. */
export function getJockeyHorseStatistics(sql: ResultsSql, raceId: number): Promise<JockeyRecord[]> {
  return getJockeyRecords(sql, raceId, 'HorseID', {
    rides: `Race Today
      CROSS JOIN RaceHorse Runner ON Runner.RaceID = Today.ID
      CROSS JOIN RaceHorse Past ON Past.HorseID = Runner.HorseID
      CROSS JOIN Race ON Race.ID = Past.RaceID AND Race.RaceDateTime < Today.RaceDateTime
        AND Race.Season >= Today.Season - 2 AND ${isKnown(sql)}
      WHERE Today.ID = ?1`,
  });
}

/** Which races count for a jockey and a trainer: the last 300 that were run, or the seasons so far before this one. */
export type ResultPeriod = 'recent' | { seasonsAgo: readonly number[] };

export interface JockeyTrainerResult extends JockeyRecord {
  TrainerName: string;
  TrainerNameAbbr: string;
}

/** With horses of the runner's trainer. */
export function getJockeyTrainerResults(
  sql: ResultsSql,
  raceId: number,
  period: ResultPeriod,
): Promise<JockeyTrainerResult[]> {
  return getJockeyRecords(sql, raceId, 'TrainerID', {
    rides: ridesIn(
      sql,
      period === 'recent'
        ? 'ORDER BY Race.RaceDateTime DESC LIMIT 300'
        : `AND Today.Season - Race.Season IN (${period.seasonsAgo.map(Number).join(', ')})`,
    ),
    columns: [
      `${trainerNameOf('Runner.TrainerID')} AS TrainerName`,
      `${trainerAbbrOf('Runner.TrainerID')} AS TrainerNameAbbr`,
    ],
  });
}

/** Everybody's, in some of the races before this one. */
const ridesIn = (sql: ResultsSql, races: string) => `(
    SELECT Race.ID FROM Race Today CROSS JOIN Race ON Race.RaceDateTime < Today.RaceDateTime
    WHERE Today.ID = ?1 AND ${isKnown(sql)} ${races}
  ) Counted CROSS JOIN RaceHorse Past ON Past.RaceID = Counted.ID WHERE 1`;

/** Counts the jockey's rides with the same `partner` as today. */
async function getJockeyRecords<T extends JockeyRecord>(
  sql: ResultsSql,
  raceId: number,
  partner: 'Draw' | 'HorseID' | 'TrainerID',
  { rides, columns = [] }: { rides: string; columns?: readonly string[] },
): Promise<T[]> {
  const rows = await getRows<T>(
    sql,
    `WITH Record AS MATERIALIZED (
      SELECT Past.JockeyID, Past.${partner}, SUM(Past.FinishPlace = 1) AS FirstPosCount,
        SUM(Past.FinishPlace = 2) AS SecondPosCount, SUM(Past.FinishPlace = 3) AS ThirdPosCount,
        COUNT(*) AS RaceCount
      FROM ${rides} AND ${STARTED}
        AND (Past.JockeyID, Past.${partner}) IN (SELECT JockeyID, ${partner} FROM RaceHorse WHERE RaceID = ?1)
      GROUP BY Past.JockeyID, Past.${partner})
    SELECT ${[RUNNER, ...columns].join(', ')}, ${jockeyNameOf('Runner.JockeyID')} AS JockeyName,
      ${jockeyAbbrOf('Runner.JockeyID')} AS JockeyNameAbbr,
      ${['FirstPosCount', 'SecondPosCount', 'ThirdPosCount', 'RaceCount'].map(orZero).join(', ')}
    ${RUNNERS} LEFT JOIN Record ON Record.JockeyID = Runner.JockeyID AND Record.${partner} = Runner.${partner}
    WHERE Runner.RaceID = ?1`,
    [raceId],
  );
  return withNumbers(rows).map(withRates);
}

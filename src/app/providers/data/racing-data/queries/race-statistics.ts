import { jockeyNameOf } from '#app/util/constants/sql/names';
import { inSql } from '#app/util/helpers/placing';
import { getRaceSeasonKey } from '#app/util/helpers/seasons';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';
import { getSelfFinishTime, getSelfLastSectionTime, type OwnTimes } from './form-records';
import { isKnown, type ResultsSql } from './known-results';
import {
  orZero,
  percentage,
  RUNNER,
  runnerOf,
  RUNNERS,
  runnersOf,
  STARTED,
  type StatisticsRow,
  withNumbers,
} from './statistics-row';

/**
 * How the runners of a race have done so far, one row a runner and reserve. Only races before this one count, so that a
 * race that is over still shows what was known before it. A distance is one of a course and a surface.
 */
export const raceStatistics = (db: Db) => ({
  ...bind(db, {
    getHorseDistanceResultByRaceID,
    getStatRating,
    getFastestFinishTimes,
    getFastestLastSections,
    getDrawStatistics,
  }),
  getRaceSeason: getRaceSeasonKey,
});

type Place = 'First' | 'Second' | 'Third' | 'Fourth';

/** Counts are null on a horse that has not run at the distance, or not at all. */
export interface SameDistanceResult
  extends
    StatisticsRow,
    Record<`horse${'Distance' | ''}${Place}PosCount` | `horse${'Distance' | ''}RaceCount`, number | null> {
  horseID: number;
  horseNum: number;
  /** Of its runs at the distance, in whole percent; -1 when there are none. */
  wPercent: number;
  pPercent: number;
  /** 1 when it won the last time that it ran the distance. */
  showStar: number;
}

/** Of the runners and reserves, or of those that have left the race and were replaced. */
export async function getHorseDistanceResultByRaceID(
  sql: ResultsSql,
  raceId: number,
  _horseId: number | null = null,
  isScratched = false,
): Promise<SameDistanceResult[]> {
  const [table, scratched] = isScratched ? (['RaceHorseReplaced', '1'] as const) : [];
  const counts = [
    ['Distance', 'IsSameDistance'],
    ['', '1'],
  ].flatMap(([name, condition]) => [
    ...PLACES.map(
      (place, i) =>
        `SUM(CASE WHEN ${condition} THEN FinishPlace = ${i + 1} END) AS horse${name}${place}PosCount`,
    ),
    `SUM(CASE WHEN ${condition} THEN 1 END) AS horse${name}RaceCount`,
  ]);
  const [lastWin, lastRun] = ['IsSameDistance AND FinishPlace = 1', 'IsSameDistance'].map(
    (condition) => `MAX(CASE WHEN ${condition} THEN RaceDateTime END)`,
  );
  const rows = await getRows<SameDistanceResult>(
    sql,
    `WITH ${pastRunsOf(sql, table)}, Record AS MATERIALIZED (
      SELECT HorseID AS horseID, ${counts.join(', ')}, coalesce(${lastWin} = ${lastRun}, 0) AS showStar
      FROM PastRun GROUP BY HorseID)
    SELECT ${runnerOf(scratched)}, Record.*, Runner.HorseID AS horseID, Runner.HorseNum AS horseNum
    ${runnersOf(table)} LEFT JOIN Record ON Record.horseID = Runner.HorseID WHERE Runner.RaceID = ?1`,
    [raceId],
  );
  return withNumbers(rows).map((row) => {
    const first = row.horseDistanceFirstPosCount ?? 0;
    const placed = first + (row.horseDistanceSecondPosCount ?? 0) + (row.horseDistanceThirdPosCount ?? 0);
    const share = (count: number) => percentage(count, row.horseDistanceRaceCount) ?? -1;
    return { ...row, wPercent: share(first), pPercent: share(placed) };
  });
}

export interface RatingRow extends StatisticsRow {
  HorseRating: number | null;
  /** From what rating to what the horse has won, "52-67", and come in the first three; "0-0" when it never has. */
  WRange: string;
  PRange: string;
  /** By how much it has won or been placed above its rating of today; null when it never has. */
  WAdv: number | null;
  PAdv: number | null;
}

/** By the races of the last two years: ratings of longer ago say little. Of all runners, or of one horse. */
export async function getStatRating(sql: ResultsSql, raceId: number, horseId?: number): Promise<RatingRow[]> {
  const rangeOf = (name: string, condition: string) => {
    const ratings = `CASE WHEN ${condition} AND HorseRating > 0 THEN HorseRating END`;
    return `coalesce(MIN(${ratings}), 0) || '-' || coalesce(MAX(${ratings}), 0) AS ${name}Range,
      MAX(${ratings}) AS ${name}Best`;
  };
  const advantage = (name: string) =>
    `CASE WHEN Runner.HorseRating > 0 THEN ${name}Best - Runner.HorseRating END AS ${name}Adv`;
  const rows = await getRows<RatingRow>(
    sql,
    `WITH ${pastRunsOf(sql)}, Record AS MATERIALIZED (
      SELECT HorseID, ${rangeOf('W', 'FinishPlace = 1')}, ${rangeOf('P', inSql.isPlaced('FinishPlace'))} FROM PastRun
      WHERE RaceDateTime >= (SELECT datetime(RaceDateTime, '-2 years') FROM Race WHERE ID = ?1) GROUP BY HorseID)
    SELECT ${RUNNER}, Runner.HorseRating, coalesce(WRange, '0-0') AS WRange, coalesce(PRange, '0-0') AS PRange,
      ${advantage('W')}, ${advantage('P')}
    ${RUNNERS} LEFT JOIN Record ON Record.HorseID = Runner.HorseID
    WHERE Runner.RaceID = ?1 AND (?2 IS NULL OR Runner.HorseID = ?2)`,
    [raceId, horseId ?? null],
  );
  return withNumbers(rows);
}

/** The horse's best run at the distance in the last three seasons. Without one, all of it is null. */
export interface FastestRun extends StatisticsRow, Nullable<OwnTimes> {
  /** That run, a `RaceHorse`: its form record tells the rest. */
  RecordRaceHorseID: number | null;
  /** Hundredths of a second. */
  SelfTotalTime: number | null;
  SelfLastSectionTime: number | null;
}

type Nullable<T> = { [K in keyof T]: T[K] | null };

export function getFastestFinishTimes(sql: ResultsSql, raceId: number): Promise<FastestRun[]> {
  return getFastestRuns(sql, raceId, 'SelfTotalTime');
}

export function getFastestLastSections(sql: ResultsSql, raceId: number): Promise<FastestRun[]> {
  return getFastestRuns(sql, raceId, 'SelfLastSectionTime');
}

async function getFastestRuns(
  sql: ResultsSql,
  raceId: number,
  by: 'SelfTotalTime' | 'SelfLastSectionTime',
): Promise<FastestRun[]> {
  const rows = await getRows<FastestRun>(
    sql,
    `WITH ${pastRunsOf(sql)}
    SELECT ${RUNNER}, PastRun.ID AS RecordRaceHorseID, ${OWN_TIMES.map((time) => `PastRun.${time}`).join(', ')}
    ${RUNNERS} LEFT JOIN PastRun ON PastRun.HorseID = Runner.HorseID AND IsSameDistance AND IsRecent
      AND PastRun.SelfSectionTime1 > 0
    WHERE Runner.RaceID = ?1 ORDER BY PastRun.RaceDateTime DESC`,
    [raceId],
  );
  const fastest = new Map<number, FastestRun>();
  for (const row of withNumbers(rows)) {
    const hasRun = row.RecordRaceHorseID !== null;
    row.SelfTotalTime = hasRun ? Number(getSelfFinishTime(row, true)) : null;
    row.SelfLastSectionTime = hasRun ? getSelfLastSectionTime(row) : null;
    const known = fastest.get(row.HorseID);
    if (!known || row[by]! < known[by]!) fastest.set(row.HorseID, row);
  }
  return [...fastest.values()];
}

/** How the runner's draw has done at the distance in the last three seasons, whoever started from it. */
export interface DrawStatistics extends StatisticsRow {
  Draw: number | null;
  JockeyName: string | null;
  WinCount: number;
  FirstRunnerUpCount: number;
  SecondRunnerUpCount: number;
  /** Starts. */
  Total: number;
  /** In whole percent: won, first two, first three; null without a start. */
  WinPercentage: number | null;
  QuinellaPercentage: number | null;
  PlacePercentage: number | null;
}

export async function getDrawStatistics(sql: ResultsSql, raceId: number): Promise<DrawStatistics[]> {
  const rows = await getRows<DrawStatistics>(
    sql,
    `WITH Record AS MATERIALIZED (
      SELECT Past.Draw, SUM(FinishPlace = 1) AS WinCount, SUM(FinishPlace = 2) AS FirstRunnerUpCount,
        SUM(FinishPlace = 3) AS SecondRunnerUpCount, COUNT(*) AS Total
      FROM Race Today
      CROSS JOIN Race ON Race.Season BETWEEN Today.Season - 2 AND Today.Season
        AND Race.RaceDistance = Today.RaceDistance AND Race.RaceDateTime < Today.RaceDateTime
      CROSS JOIN RaceHorse Past ON Past.RaceID = Race.ID
      WHERE Today.ID = ?1 AND ${STARTED} AND ${isKnown(sql)} GROUP BY Past.Draw)
    SELECT ${RUNNER}, Runner.Draw, ${jockeyNameOf('Runner.JockeyID')} AS JockeyName,
      ${['WinCount', 'FirstRunnerUpCount', 'SecondRunnerUpCount', 'Total'].map(orZero).join(', ')}
    ${RUNNERS} LEFT JOIN Record ON Record.Draw = Runner.Draw WHERE Runner.RaceID = ?1`,
    [raceId],
  );
  return withNumbers(rows).map((row) => {
    const { WinCount, FirstRunnerUpCount, SecondRunnerUpCount, Total } = row;
    return {
      ...row,
      WinPercentage: percentage(WinCount, Total),
      QuinellaPercentage: percentage(WinCount + FirstRunnerUpCount, Total),
      PlacePercentage: percentage(WinCount + FirstRunnerUpCount + SecondRunnerUpCount, Total),
    };
  });
}

const PLACES: readonly Place[] = ['First', 'Second', 'Third', 'Fourth'];

// prettier-ignore
const OWN_TIMES = [
  'SelfSectionTime1', 'SelfSectionTime2', 'SelfSectionTime3', 'SelfSectionTime4', 'SelfSectionTime5',
  'SelfSectionTime6', 'SelfCumulativeTime3', 'SelfCumulativeTime4', 'SelfCumulativeTime5', 'SelfCumulativeTime6',
];

/** All that the runners ran before the race. */
const pastRunsOf = (sql: ResultsSql, table = 'RaceHorse') => `PastRun AS MATERIALIZED (
  SELECT Past.*, Race.RaceDateTime, Race.RaceDistance = Today.RaceDistance AS IsSameDistance,
    Race.Season >= Today.Season - 2 AS IsRecent
  FROM Race Today
  CROSS JOIN ${table} Runner ON Runner.RaceID = Today.ID
  CROSS JOIN RaceHorse Past ON Past.HorseID = Runner.HorseID
  CROSS JOIN Race ON Race.ID = Past.RaceID
  WHERE Today.ID = ?1 AND Race.RaceDateTime < Today.RaceDateTime AND ${STARTED} AND ${isKnown(sql)})`;

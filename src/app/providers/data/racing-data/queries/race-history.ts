import { type RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { textOf } from '#app/util/constants/sql/names';
import { OF_DAY } from '#app/util/constants/sql/race-days';
import { OVER } from '#app/util/constants/sql/race-status';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows } from '#app/providers/data/connection/query';
import { getTimeDiff, isNightRace, type LeaderTimes } from './form-records';
import { type Readings, showReadings } from './race-cards';

/** What the racing file holds of a race that was run. */
export const raceHistory = (db: Db) =>
  bind(db, {
    getRaceHistoryDays,
    getRaceHistoryRaceDateRacesDropDown,
    getRaceHistoryInfo,
    getRaceHistoryStandardTime,
    getTimeDifferences,
  });

/** A day on which races were run. */
export interface RaceHistoryDay {
  /** "YYYY-MM-DD" */
  RaceDate: string;
  RaceCourse: number;
  /** Where the rail stood on the turf; the all-weather track when no race was on turf. */
  RaceTrack: number;
  isNightRace: boolean;
  /** The first race with a result. */
  RaceID: number;
}

export interface RaceOfDay {
  RaceID: number;
  RaceNum: number;
  RaceCourse: number;
  RaceTrack: number;
  RaceDistance: number;
  raceCourseDisplayed: RaceCourseDisplayed;
}

/**
 * The oldest first. A meeting of which no race was run is left out, but for the day that one reads about: of a meeting to
 * come, a race can be void already.
 */
export async function getRaceHistoryDays(sql: Sql, dayOnShow?: string | null): Promise<RaceHistoryDay[]> {
  const statement = `
    SELECT DATE(RaceDateTime) AS RaceDate, MAX(RaceCourse) AS RaceCourse, MAX(Track) AS RaceTrack,
      MIN(RaceDateTime) AS FirstRace, MIN(CASE WHEN ${OVER} THEN ID END) AS RaceID
    FROM Race GROUP BY DATE(RaceDateTime) HAVING COUNT(First1HorseID) > 0 OR (RaceID > 0 AND RaceDate = ?)
    ORDER BY RaceDate`;
  const days = await getRows<RaceHistoryDay & { FirstRace: string }>(sql, statement, [dayOnShow ?? null]);
  return days.map(({ FirstRace, ...day }) => ({ ...day, isNightRace: isNightRace(FirstRace) }));
}

/** Those that are over. */
export async function getRaceHistoryRaceDateRacesDropDown(sql: Sql, raceDate: string): Promise<RaceOfDay[]> {
  const statement = `
    SELECT ID AS RaceID, RaceNum, RaceCourse, Track AS RaceTrack, RaceDistance FROM Race
    WHERE ${OF_DAY} AND ${OVER} ORDER BY RaceNum`;
  const races = await getRows<RaceOfDay>(sql, statement, [raceDate]);
  return races.map((race) => ({
    ...race,
    raceCourseDisplayed: Util.getRaceCourseDisplayed(race.RaceCourse, race.RaceTrack, race.RaceDistance),
  }));
}

/** How long such a race usually takes; null or empty when nobody has said so. */
export async function getRaceHistoryStandardTime(sql: Sql, raceId: number): Promise<string | null> {
  const statement = `
    SELECT StandardTime.StandardTime FROM Race JOIN StandardTime USING (RaceDistance, RaceClass) WHERE Race.ID = ?`;
  const row = await getRow<{ StandardTime: number | null }>(sql, statement, [raceId]);
  return row && Util.convertTime(row.StandardTime);
}

const TIMES = (['SectionTime', 'CumulativeTime'] as const).flatMap((name) =>
  ([1, 2, 3, 4, 5, 6] as const).map((section) => `${name}${section}` as const),
);

/**
 * The race as a whole, with its leader's times as texts: null for a section that the race lacks, empty when it has no
 * times.
 */
export interface RaceHistoryInfo
  extends Readings, Required<LeaderTimes>, Record<`Formatted${(typeof TIMES)[number]}`, string | null> {
  RaceID: number;
  /** "YYYY-MM-DD" */
  RaceDate: string;
  RaceNum: number;
  RaceCourse: number;
  Track: number;
  RaceDistance: number;
  Class: number;
  RaceClass: number;
  RaceName: string | null;
  SeasonRaceNum: number | null;
  Censored: number;
  TrackCondition: number | null;
  /** An address. */
  RunningPosPhoto: string | null;
  PaceColour: number | null;
}

export async function getRaceHistoryInfo(sql: Sql, raceId: number): Promise<RaceHistoryInfo | null> {
  const statement = `
    SELECT Race.ID AS RaceID, DATE(RaceDateTime) AS RaceDate, RaceNum, RaceCourse, Track, RaceDistance, Class, RaceClass,
      ${textOf('Race.RaceNameMsgID')} AS RaceName, SeasonRaceNum, Censored, TrackCondition, PenetrometerReading,
      CleggHammerReading, RunningPosPhoto, PaceColour, ${TIMES.join(', ')}
    FROM Race WHERE Race.ID = ?`;
  const race = await getRow<RaceHistoryInfo>(sql, statement, [raceId]);
  if (!race) return null;
  showReadings(race);
  for (const name of TIMES) {
    const isMissing = race[name] === null && !name.endsWith('1');
    race[`Formatted${name}`] = isMissing ? null : Util.convertTime(race[name]);
  }
  return race;
}

export type TimeDifferences = Record<(typeof TIMES)[number], string>;

/**
 * How much slower or faster the leader of a race was than usual: than the average of what its class took over the same
 * course and distance in that season and the two before. Empty where there is nothing to compare.
 */
export async function getTimeDifferences(sql: Sql, raceId: number): Promise<TimeDifferences | null> {
  const columns = TIMES.map(
    (name) => `ifnull(Race.${name}, -1) AS ${name}, ifnull(ROUND(AVG(Other.${name})), -1) AS Usual${name}`,
  );
  const statement = `
    SELECT ${columns.join(', ')}
    FROM Race JOIN Race Other ON Other.Season IN (Race.Season, Race.Season - 1, Race.Season - 2)
      AND Other.RaceDistance = Race.RaceDistance AND Other.RaceClass = Race.RaceClass
      AND Other.ID <> Race.ID AND Other.SectionTime1 > 0
    WHERE Race.ID = ? GROUP BY Race.ID`;
  const times = await getRow<Record<string, number>>(sql, statement, [raceId]);
  if (!times) return null;
  const differences = TIMES.map((name) => [name, getTimeDiff(times[name]!, times[`Usual${name}`]!)]);
  return Object.fromEntries(differences) as TimeDifferences;
}

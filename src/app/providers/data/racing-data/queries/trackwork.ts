import { type TrackworkRecord } from '#app/model/horse-form-calendar';
import { type HorseInjury } from '#app/model/horse-injury';
import { type Trackwork, type TrackworkRunOrders } from '#app/model/trackwork';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { jockeyAbbrOf, jockeyNameOf, trainerNameOf } from '#app/util/constants/sql/names';
import { raceNow, raceNowDate, raceToday } from '#app/util/helpers/clock';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows, getValue } from '#app/providers/data/connection/query';
import { getLast3RunningPosition, getLastRunningPosition, type RunOrders } from './form-records';
import { isKnown } from './known-results';
import { describe, RUN_OF_WORK, type TrackworkRow } from './trackwork-texts';

/**
 * What a horse did from day to day, and what befell it. While the older trackwork has a file of its own on the device,
 * that one is read, too.
 */
export const trackwork = (db: Db) => ({
  ...bind(db, {
    getTrackworkRecord,
    getTrackworkByDate,
    getRaceOfToday,
    getNextRaceDay,
    getTrackworkRecordsCountByDate,
    getMinWorkoutDate,
    getTrackworkLastDateByHorseID,
    getTrackworkScratched,
    getVoidedRaces,
    getTrackworkTrainerChange,
    getFirstBarrierTrial,
    getHorseInjuries,
  }),
  getLast3RunningPositionForTrackwork,
  getLastRunningPositionForTrackwork,
});

/** What the days of a horse are made of, from its first one to today. */
export async function getTrackworkRecord(db: Db, horseId: number): Promise<TrackworkRecord> {
  const whole = ['0001-01-01', raceToday()] as const;
  const [trackworks, trainerChanges, injuries, voidedRaces] = await Promise.all([
    getTrackworkByDate(db, horseId, ...whole),
    getTrackworkTrainerChange(db, horseId, whole[0], `${whole[1]} 23:59:59`, true),
    getHorseInjuries(db, horseId),
    getVoidedRaces(db, horseId),
  ]);
  const since = trackworks[0]?.WorkoutDate.slice(0, 10) ?? null;
  return { since, trackworks, trainerChanges, injuries, voidedRaces };
}

/** All that a horse did from a first to a last day, both included, in the order in which it did it. */
export async function getTrackworkByDate(
  db: Db,
  horseId: number,
  firstDay: string,
  lastDay: string,
  gearFilter = -1,
  gearList?: readonly string[] | null,
): Promise<Trackwork[]> {
  const work = Util.getTrackworkSqlByDate(
    gearFilter,
    gearList,
    db.hasTrackworkFile,
    firstDay,
    lastDay,
    horseId,
  );
  return describe(db, await getRows<TrackworkRow>(db, RUN_OF_WORK(db, work.sql), work.params));
}

/** The race of today, which the records of trackwork have only from the next day on; null without one. */
export async function getRaceOfToday(db: Db, horseId: number): Promise<Trackwork | null> {
  const race = `
    SELECT -Past.ID AS ID, HorseID, RaceDateTime AS WorkoutDate, 'Race' AS WorkoutDisplayType,
      ${jockeyNameOf('JockeyID')} AS JockeyName, ${jockeyAbbrOf('JockeyID')} AS JockeyAbbrName,
      '/' || HorseGear || '/' AS HorseGearMatch, Scratched, 0 AS IsFoul, RaceCourse, RaceID,
      RaceNum AS TrackworkCumulativeTime, ${NOT_OF_A_RACE.map((column) => `NULL AS ${column}`).join(', ')}
    FROM RaceHorse Past JOIN Race ON Race.ID = RaceID
    WHERE HorseID = ? AND HorseNum > 0 AND DATE(RaceDateTime) = ?`;
  const rows = await getRows<TrackworkRow>(db, RUN_OF_WORK(db, race), [horseId, raceToday()]);
  const [today] = await describe(db, rows);
  if (!today) return null;
  return { ...today, TrackworkSectionTime1: Util.metresOfDistance(rows[0]!.RaceDistance!) };
}

/**
 * The day on which it races next, today until its race is over, "YYYY-MM-DD": by the race card, and before there is one
 * by the entries. Reserves don't race.
 */
export function getNextRaceDay(db: Db, horseId: number): Promise<string | null> {
  const now = raceNow();
  const statement = `
    SELECT DATE(MIN(Start)) AS Day FROM (
      SELECT RaceDateTime AS Start FROM RaceHorse JOIN Race ON Race.ID = RaceID
      WHERE HorseID = ?1 AND HorseNum > 0 AND Scratched = 0 AND RaceDateTime >= DATE(?2)
        AND NOT (FinishPlace IS NOT NULL AND ${isKnown(db)}) AND Censored = 0
      UNION ALL
      SELECT RaceDateTime FROM EntryHorse JOIN Entry ON Entry.ID = EntryID
      WHERE HorseID = ?1 AND HorseNum > 0 AND RaceDateTime >= DATE(?2, '+1 day')
    )`;
  return getValue(db, 'Day', statement, [horseId, now]);
}

const NOT_OF_A_RACE = [
  'WorkoutTypeID', 'WorkoutTrackID', 'WorkoutTrack', 'HorseAcc1', 'HorseAcc2', 'BarrierTrialID', 'BatchNo',
  'BtRaceCourse', 'TrialDistance', 'TrackworkSectionTime2', 'TrackworkSectionTime3', 'TrackworkSectionTime4',
]; // prettier-ignore

/** Days and gear as above. 0 also when they cannot be counted. */
export async function getTrackworkRecordsCountByDate(
  db: Db,
  horseId: number,
  firstDay: string,
  lastDay: string,
  gearFilter = -1,
  gearList?: readonly string[] | null,
): Promise<number> {
  const { sql, params } = Util.getNumOfTrackworkSqlByDate(gearFilter, gearList, db.hasTrackworkFile);
  const count = getValue<number>(db, 'TrackworkCount', sql, [horseId, firstDay, lastDay, ...params]);
  return (await count.catch(() => 0)) ?? 0;
}

/** When it first worked; -1 when it never did. */
export async function getMinWorkoutDate(db: Db, horseId: number): Promise<string | -1> {
  return (await getTrackworkLastDateByHorseID(db, horseId)) ?? -1;
}

/** Its first work up to a day, where the days before its oldest run begin; null when there is none. */
export function getTrackworkLastDateByHorseID(db: Db, horseId: number, date?: Date): Promise<string | null> {
  const statement = `SELECT MIN(WorkoutDate) AS WorkoutDate FROM ${Constants.trackworkSource(db.hasTrackworkFile)}
    WHERE HorseID = ? AND WorkoutDate < ?`;
  const end = date ? Util.getDateEndTime(date) : '9999';
  return getValue(db, 'WorkoutDate', statement, [horseId, end]);
}

/** A day on which something went wrong, with the race's number and the English name of the course. */
export interface TrackworkIncident {
  WorkoutDate: string;
  WorkoutDisplayType: string;
  TrackworkCumulativeTime: number | null;
  BtRaceCourse: string | null;
  RaceCourse: number | null;
  Scratched: number;
  IsFoul: number;
}

/** The races from which it was withdrawn, and its fouls. */
export async function getTrackworkScratched(
  db: Db,
  horseId: number,
): Promise<{ trackworkScratched: TrackworkIncident[]; trackworkFoul: TrackworkIncident[] }> {
  const statement = `SELECT WorkoutDate, WorkoutDisplayType, TrackworkCumulativeTime, BtRaceCourse, RaceCourse,
      Scratched, IsFoul
    FROM ${Constants.trackworkSource(db.hasTrackworkFile)}
    WHERE HorseID = ? AND (Scratched = 1 OR IsFoul = 1) ORDER BY WorkoutDate DESC`;
  const days = await getRows<TrackworkIncident>(db, statement, [horseId]);
  return {
    trackworkScratched: days.filter((day) => day.Scratched === 1),
    trackworkFoul: days.filter((day) => day.IsFoul === 1),
  };
}

export interface VoidedRace {
  RaceID: number;
  RaceDateTime: string;
  RaceNum: number;
}

export function getVoidedRaces(sql: Sql, horseId: number): Promise<VoidedRace[]> {
  const statement = `SELECT RaceID, RaceDateTime, RaceNum FROM RaceHorse JOIN Race ON Race.ID = RaceID
    WHERE HorseID = ? AND Censored > 0 ORDER BY RaceDateTime DESC`;
  return getRows(sql, statement, [horseId]);
}

export interface TrainerChange {
  ChangeDate: string;
  FromTrainerName: string;
  ToTrainerName: string;
}

/** From the first day on and before the last one: days, or whole times. */
export function getTrackworkTrainerChange(
  sql: Sql,
  horseId: number,
  firstDay: string,
  lastDay: string,
  isCompleteDateTime = false,
): Promise<TrainerChange[]> {
  const date = isCompleteDateTime ? 'ChangeDate' : 'DATE(ChangeDate)';
  const statement = `SELECT ChangeDate, ${trainerNameOf('FromTrainerID')} AS FromTrainerName,
      ${trainerNameOf('ToTrainerID')} AS ToTrainerName
    FROM TrainerChange WHERE HorseID = ? AND ${date} >= ? AND ${date} < ? ORDER BY ChangeDate DESC`;
  return getRows(sql, statement, [horseId, firstDay, lastDay]);
}

export interface FirstBarrierTrial {
  BarrierTrialID: number;
  HorseID: number;
  TrialDate: string;
  RaceCourse: number;
  BatchNo: number;
}

export function getFirstBarrierTrial(sql: Sql, horseId: number): Promise<FirstBarrierTrial | null> {
  const statement = `SELECT BarrierTrialID, HorseID, TrialDate, RaceCourse, BatchNo
    FROM BarrierTrialHorse JOIN BarrierTrial ON BarrierTrial.ID = BarrierTrialID
    WHERE HorseID = ? ORDER BY TrialDate, BatchNo LIMIT 1`;
  return getRow(sql, statement, [horseId]);
}

/** The newest first. */
export async function getHorseInjuries(sql: Sql, horseId: number): Promise<HorseInjury[]> {
  const injuries = await getRows<HorseInjury>(sql, Constants.SQL_HORSE_INJURIES(), [horseId]);
  return injuries.map((injury) => ({
    ...injury,
    FormattedInjuryDate: Util.convertDate2DDMMYY(injury.InjuryDate),
    FormattedPassExamDate: injury.PassExamDate ? Util.convertDate2DDMMYY(injury.PassExamDate) : null,
    DaysBetween: Util.getDaysBetween(raceNowDate(), Util.createDateFromString(injury.InjuryDate)),
  }));
}

/** Three positions; "-1" when the first call has none. */
export function getLast3RunningPositionForTrackwork(
  work: TrackworkRunOrders,
  isBarrierTrial: boolean,
): string {
  return getLast3RunningPosition(runOrders(work, isBarrierTrial));
}

export function getLastRunningPositionForTrackwork(
  work: TrackworkRunOrders,
  isBarrierTrial: boolean,
): number {
  return getLastRunningPosition(runOrders(work, isBarrierTrial));
}

/** As a race has them. A trial has four calls at most. */
function runOrders(work: TrackworkRunOrders, isBarrierTrial: boolean): RunOrders {
  const name = isBarrierTrial ? 'TrialRunOrder' : 'RaceRunOrder';
  return Object.fromEntries(
    [1, 2, 3, 4, 5, 6].map((call) => [`RunOrder${call}`, work[`${name}${call as 1}`] ?? -1]),
  );
}

/*
 * Looks up dates, start times and a few other facts of race days, each with one small SQL
 * statement on Race, RaceHorse or Entry. The functions that take a connection first go through
 * bind in raceDays, while the two that only build SQL text are added as they stand. Two lookups of
 * the last day try a stricter statement and turn to an older one when it gives null. Days and
 * times leave as text, except for the first and last start, which firstAndLast turns into Date
 * objects.
 */
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { OF_DAY } from '#app/util/constants/sql/race-days';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows, getValue } from '#app/providers/data/connection/query';

/** Which day is the latest one, when its races start, and whether it is run by day or by night. */
export const raceDays = (db: Db) => ({
  ...bind(db, {
    getLastRaceDate,
    getLastRaceDateOld,
    getLastEntryRaceDate,
    getLastEntryRaceDateOld,
    getLatestRaceDate,
    getHorseLastRaceDate,
    getFirstAndLastRaceDateTime,
    getFirstAndLastRaceTimeAtRaceDate,
    getNextRaceTimeByCurrentTime,
    getRaceDateTime,
    getRaceDateByRaceID,
    getRaceDateTimeByRaceID,
    getRaceDistanceByRaceID,
    getEntryDateByRaceID,
    getMaxRaceNum,
    getFinishPlaceLastRaceNum,
    isDayRace,
    getHorseWinnerCount,
  }),
  getLastRaceDateSqlOld,
  getHorseLastRaceDateSql,
});

export interface FirstAndLastStart {
  firstRaceDateTime: Date;
  lastRaceDateTime: Date;
}

/** A meeting arrives in pieces: its day counts as soon as there are runners. The older statement asks less. */
export async function getLastRaceDate(sql: Sql): Promise<string | null> {
  // With runners for 8 January but none yet for 11 January, this gives 8 January, where the older
  // statement gives the 11th.
  const statement = `SELECT DATE(RaceDateTime) AS RaceDate FROM Race
    WHERE EXISTS (SELECT 1 FROM RaceHorse WHERE RaceHorse.RaceID = Race.ID) ORDER BY RaceDateTime DESC LIMIT 1`;
  // The older statement runs only after a null, as when no race has runners at all; an empty Race
  // table still ends in null.
  return (await getValue<string>(sql, 'RaceDate', statement)) ?? getLastRaceDateOld(sql);
}

export function getLastRaceDateOld(sql: Sql): Promise<string | null> {
  return getValue(sql, 'RaceDate', getLastRaceDateSqlOld());
}

export function getLastRaceDateSqlOld(): string {
  return 'SELECT DATE(RaceDateTime) AS RaceDate FROM Race ORDER BY RaceDateTime DESC LIMIT 1';
}

export async function getLastEntryRaceDate(sql: Sql): Promise<string | null> {
  return (
    (await getValue<string>(sql, 'RaceDate', Constants.SQL_LAST_ENTRY_DATE)) ?? getLastEntryRaceDateOld(sql)
  );
}

export function getLastEntryRaceDateOld(sql: Sql): Promise<string | null> {
  return getValue(sql, 'RaceDate', Constants.SQL_LAST_ENTRY_DATE_OLD);
}

/**
 * Runners play no part here. An aggregate without GROUP BY yields one row even for an empty table,
 * and its value is then null.
 */
export function getLatestRaceDate(sql: Sql): Promise<string | null> {
  return getValue(sql, 'RaceDate', 'Select Max(Date(RaceDateTime)) As RaceDate From Race');
}

/**
 * Gives the full date and time, not just the day. The statement compares neither the clock nor
 * scratchings, so an entry in a race to come counts as well.
 */
export function getHorseLastRaceDate(sql: Sql, horseID: number): Promise<string | null> {
  return getValue(sql, 'RaceDateTime', getHorseLastRaceDateSql(), [horseID]);
}

/**
 * Whoever runs this text elsewhere has to bind the horse's ID to its single placeholder.
 */
export function getHorseLastRaceDateSql(): string {
  return `SELECT RaceDateTime FROM RaceHorse JOIN Race ON Race.ID = RaceHorse.RaceID
    WHERE HorseID = ? ORDER BY RaceDateTime DESC LIMIT 1`;
}

export async function getFirstAndLastRaceDateTime(sql: Sql): Promise<FirstAndLastStart | null> {
  const statement = Constants.SQL_GET_FIRST_AND_LAST_RACE_DATE_TIME;
  const races = await getRows<{ RaceDateTime: string }>(sql, statement);
  // Relies on the statement's order for which start is first and which is last. A single row
  // serves as both; without rows both are undefined and the result is null.
  return firstAndLast(races[0]?.RaceDateTime, races.at(-1)?.RaceDateTime);
}

export async function getFirstAndLastRaceTimeAtRaceDate(
  sql: Sql,
  raceDate: string,
): Promise<FirstAndLastStart | null> {
  const statement = Constants.SQL_GET_FIRST_AND_LAST_RACE_TIME_AT_DATE_TIME;
  const day = await getRow<{ MinRaceTime: string; MaxRaceTime: string }>(sql, statement, [raceDate]);
  return firstAndLast(day?.MinRaceTime, day?.MaxRaceTime);
}

export function getNextRaceTimeByCurrentTime(sql: Sql, currentDateTime: string): Promise<string | null> {
  const statement = Constants.SQL_GET_NEXT_RACE_DATE_TIME_BY_CURRENT_TIME;
  return getValue(sql, 'RaceDateTime', statement, [currentDateTime]);
}

export async function getRaceDateTime(
  sql: Sql,
  raceNum: number,
): Promise<{ raceDateTime: string; raceId: number } | null> {
  const statement = Constants.SQL_GET_RACEDATETIME;
  const race = await getRow<{ RaceDateTime: string; RaceID: number }>(sql, statement, [raceNum]);
  return race && { raceDateTime: race.RaceDateTime, raceId: race.RaceID };
}

export function getRaceDateByRaceID(sql: Sql, raceId: number): Promise<string | null> {
  const statement = 'Select DATE(Race.RaceDateTime) AS RaceDate From Race WHERE Race.ID = ?';
  return getValue(sql, 'RaceDate', statement, [raceId]);
}

export function getRaceDateTimeByRaceID(sql: Sql, raceId: number): Promise<string | null> {
  return getValue(sql, 'RaceDateTime', Constants.SQL_GET_RACEDATETIME_BY_RACE_ID, [raceId]);
}

export function getRaceDistanceByRaceID(sql: Sql, raceId: number): Promise<number | null> {
  const statement = 'Select Race.RaceDistance AS RaceDistance From Race WHERE Race.ID = ?';
  return getValue(sql, 'RaceDistance', statement, [raceId]);
}

/**
 * The ID is looked up in Entry, not in Race, so a race ID would find another row or none.
 */
export function getEntryDateByRaceID(sql: Sql, entryId: number): Promise<string | null> {
  const statement = 'Select DATE(Entry.RaceDateTime) AS RaceDate From Entry WHERE Entry.ID = ?';
  return getValue(sql, 'RaceDate', statement, [entryId]);
}

export function getMaxRaceNum(sql: Sql): Promise<number | null> {
  return getValue(sql, 'RaceNum', Constants.SQL_GET_MAX_RACE_NUM);
}

/** The last race of the day that has a winner; 0 before the first result. */
export async function getFinishPlaceLastRaceNum(sql: Sql, raceDate: string): Promise<number> {
  // Winners in races 1, 2 and 4 give 4, although race 3 has none. MAX over no rows is null, which
  // becomes 0 below.
  const statement = `SELECT MAX(RaceNum) AS RaceNum FROM Race
    WHERE ${OF_DAY} AND EXISTS (SELECT 1 FROM RaceHorse WHERE RaceID = Race.ID AND FinishPlace = 1)`;
  return (await getValue<number>(sql, 'RaceNum', statement, [raceDate])) ?? 0;
}

/** False for a night meeting; null when the day has no race 1. */
export async function isDayRace(sql: Sql, raceDate: string): Promise<boolean | null> {
  const statement = `SELECT strftime('%H', RaceDateTime) AS RaceHour FROM Race WHERE ${OF_DAY} AND RaceNum = 1`;
  const hour = await getValue<string>(sql, 'RaceHour', statement, [raceDate]);
  // The hour is text such as "13", so it is converted before the comparison: 17:59 is day, 18:00
  // is night. Null has to be caught first, since Number(null) is 0 and would pass for a day
  // meeting.
  return hour === null ? null : Number(hour) < 18;
}

/** How many horses have won on a day: more than it had races where two shared a win. */
export async function getHorseWinnerCount(sql: Sql, raceDate: string): Promise<number> {
  // SQLite keeps the table order of a CROSS JOIN: it picks the races of the day first and then
  // looks up runners for those only.
  const statement = `SELECT COUNT(*) AS HorseWinnerCount FROM Race CROSS JOIN RaceHorse ON RaceID = Race.ID
    WHERE ${OF_DAY} AND FinishPlace = 1`;
  return (await getValue<number>(sql, 'HorseWinnerCount', statement, [raceDate])) ?? 0;
}

/**
 * Both ends or nothing: a missing or empty text on either side gives null, so no caller gets half
 * a range.
 */
function firstAndLast(first?: string | null, last?: string | null): FirstAndLastStart | null {
  if (!first || !last) return null;
  return {
    firstRaceDateTime: Util.createDateFromString(first),
    lastRaceDateTime: Util.createDateFromString(last),
  };
}

import { type Row, type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { RaceDistance } from '#app/util/enums/course';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows, getValue } from '#app/providers/data/connection/query';
import { getHorsePreferences } from '#app/providers/data/user-data/queries/horse-preferences';

/** The races of a meeting and the entries of the coming one, and who runs in them. */
export const races = (db: Db) =>
  bind(db, {
    getRacesInfo,
    getEntriesInfo,
    getEntryNum,
    getRaceNum,
    getRaceNumByRaceId,
    getRaceNumByEntryId,
    getRaceDetailsByRaceID,
    getTotalHorse,
    getHorsesList,
    getHorsesByEntryId,
    getHorsesByRaceId,
    getFirstHorseByRaceID,
  });

export function getRacesInfo(sql: Sql, raceDate: string): Promise<Row[]> {
  return raceInfos(sql, Constants.SQL_RACE_DROPDOWN, raceDate);
}

export function getEntriesInfo(sql: Sql, raceDate: string): Promise<Row[]> {
  return raceInfos(sql, Constants.SQL_ENTRIES_INFO, raceDate);
}

export async function getEntryNum(sql: Sql, raceDate: string): Promise<Row[]> {
  const statement = `SELECT Entry.ID AS RaceID, Entry.RaceNum AS RaceNum, Entry.Class AS Class,
    Entry.Track AS RaceTrack, Entry.RaceDistance AS RaceDistance, Entry.RaceCourse AS RaceCourse
    FROM Entry WHERE Date(Entry.RaceDateTime) = ? ORDER BY Entry.RaceNum`;
  const entries = await getRows(sql, statement, [raceDate]);
  return entries.map((entry) => ({
    ...withDistance(entry),
    DisplayRaceTrackType: isTurf(entry['RaceDistance']) ? 'turf' : 'allWeather',
  }));
}

export async function getRaceNum(sql: Sql, raceDate: string): Promise<Row[]> {
  return (await getRows(sql, Constants.SQL_RACES_OF_DAY, [raceDate])).map(withDistance);
}

export function getRaceNumByRaceId(sql: Sql, raceId: number): Promise<number> {
  return raceNumOf(sql, 'Race', raceId);
}

export function getRaceNumByEntryId(sql: Sql, entryId: number): Promise<number> {
  return raceNumOf(sql, 'Entry', entryId);
}

export async function getRaceDetailsByRaceID(sql: Sql, raceID: number): Promise<Row | null> {
  const statement = `SELECT Race.ID AS RaceID, RaceNum, Class, Track AS RaceTrack, RaceDistance, RaceCourse, KeyRace,
    RaceDateTime FROM Race WHERE ID = ?`;
  return logged('getRaceDetailsByRaceID sql error', getRow(sql, statement, [raceID]));
}

/** -1 for a race without runners. */
export async function getTotalHorse(sql: Sql, raceID: number): Promise<number> {
  const rows = await logged('[getTotalHorse]', getRows(sql, Constants.SQL_TOTAL_HORSE, [raceID]));
  return rows.length === 1 ? rows[0]!['TotalHorse'] : -1;
}

export function getHorsesList(
  sql: Sql,
  raceID: number,
  includeStandbyAndScratchedHorses = false,
): Promise<Row[]> {
  return getRows(sql, Constants.SQL_GET_HORSE_LIST_BY_RACE_ID(includeStandbyAndScratchedHorses), [raceID]);
}

export function getHorsesByEntryId(sql: Sql, entryId: number, groupByEntryHorse = false): Promise<Row[]> {
  const { SQL_GET_HORSES_BY_ENTRY_ID, SQL_GET_HORSES_BY_ENTRY_ID_GROUP_BY_EH } = Constants;
  const statement = groupByEntryHorse
    ? SQL_GET_HORSES_BY_ENTRY_ID_GROUP_BY_EH()
    : SQL_GET_HORSES_BY_ENTRY_ID();
  return getRows(sql, statement, [entryId]);
}

/** The numbered runners, with the user's marks on them when asked for. */
export async function getHorsesByRaceId(
  sql: Sql,
  raceId: number,
  withPreferences = false,
  _raceDate?: string,
): Promise<Row[]> {
  const [horses, preferences] = await Promise.all([
    getRows(sql, Constants.SQL_GET_HORSES_BY_RACE_ID(), Array(5).fill(raceId)),
    withPreferences ? getHorsePreferences(sql, raceId) : [],
  ]);
  const preferenceOf = byHorse(preferences);
  return horses.map((horse) => {
    const preference = preferenceOf.get(horse['HorseID']);
    return preference ? { ...horse, FavType: preference['Type'], favColor: preference['Color'] } : horse;
  });
}

export function getFirstHorseByRaceID(sql: Sql, raceId: number): Promise<Row | null> {
  const { SQL_GET_FIRST_HORSE_BY_RACE_ID } = Constants;
  return logged('getFirstHorseByRaceID sql error', getRow(sql, SQL_GET_FIRST_HORSE_BY_RACE_ID, [raceId]));
}

export function byHorse(rows: readonly Row[]): Map<number, Row> {
  return new Map(rows.map((row) => [row['HorseID'], row]));
}

export function courseOf(race: Row): Row {
  return Util.getRaceCourseDisplayed(race['RaceCourse'], race['RaceTrack'], race['RaceDistance']);
}

async function raceNumOf(sql: Sql, table: 'Race' | 'Entry', id: number): Promise<number> {
  const statement = `SELECT RaceNum FROM ${table} WHERE ${table}.ID = ?`;
  const raceNum = await getValue<number>(sql, 'RaceNum', statement, [id]);
  return raceNum ?? Promise.reject(`No such ${table} ID: ${id}`);
}

async function raceInfos(sql: Sql, statement: string, raceDate: string): Promise<Row[]> {
  return (await getRows(sql, statement, [raceDate])).map((race) => ({
    ...race,
    FormattedRaceDate: Util.convertDate2DDMMYY(race['RaceDate'].split(' ')[0]),
    FormattedRaceTrack: Util.getRaceTrack(race['RaceTrack']),
    raceCourseDisplayed: courseOf(race),
  }));
}

function withDistance(race: Row): Row {
  return {
    ...race,
    DisplayRaceDistance: String(Util.getRaceDistance(race['RaceDistance'])),
    DisplayRaceDistanceShort: String(Util.getRaceDistanceShort(race['RaceDistance'])),
    raceCourseDisplayed: courseOf(race),
  };
}

/** Codes up to 13 are turf, and a race whose distance is not known yet is shown as turf, too. */
function isTurf(distance: number | null): boolean {
  return distance === null || (distance >= 0 && distance <= RaceDistance.RaceDistance_HVT2400);
}

async function logged<T>(tag: string, query: Promise<T>): Promise<T> {
  try {
    return await query;
  } catch (error) {
    console.error(tag, error);
    throw error;
  }
}

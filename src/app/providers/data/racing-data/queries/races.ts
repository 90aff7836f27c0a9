import { type RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { OF_DAY } from '#app/util/constants/sql/race-days';
import { IS_OVER } from '#app/util/constants/sql/race-status';
import { RaceDistance } from '#app/util/enums/course';
import { type HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows, getValue } from '#app/providers/data/connection/query';
import { getHorsePreferences } from '#app/providers/data/user-data/queries/horse-preferences';
import { isKnown, type ResultsSql } from './known-results';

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
    getHorsesOnCard,
    getFirstHorseByRaceID,
  });

/** A race of a meeting, or an entry of the coming one. */
export interface Entry {
  RaceID: number;
  RaceNum: number;
  /** 1 on a key race; entries have none. */
  KeyRace?: number;
  Class: number;
  RaceTrack: number;
  RaceDistance: number;
  RaceCourse: number;
}

export interface Race extends Entry {
  /** "YYYY-MM-DD HH:mm:ss", as `RaceDate` below. */
  RaceDateTime: string;
  /** 1 once the result is known or the race was voided, else 0. */
  IsOver: number;
  /** Above 0 once the race was declared void. */
  Censored?: number;
}

/** As the header lists it. */
export interface RaceInfo extends Entry {
  RaceDate: string;
  /** As in `Race`; entries have none. */
  IsOver?: number;
  TrackCondition?: number | null;
  PenetrometerReading?: string | null;
  CleggHammerReading?: string | null;
  /** "DD/MM/YY" */
  FormattedRaceDate: string;
  FormattedRaceTrack: string;
  raceCourseDisplayed: RaceCourseDisplayed;
}

/** As the tabs list it. */
export interface EntryTab extends Entry {
  /** Metres, and their hundreds; empty until they are known. */
  DisplayRaceDistance: string;
  DisplayRaceDistanceShort: string;
  raceCourseDisplayed: RaceCourseDisplayed;
  DisplayRaceTrackType?: 'turf' | 'allWeather';
}

export interface RaceTab extends Race, EntryTab {}

export function getRacesInfo(sql: Sql, raceDate: string): Promise<RaceInfo[]> {
  return raceInfos(sql, Constants.SQL_RACE_DROPDOWN, raceDate);
}

export function getEntriesInfo(sql: Sql, raceDate: string): Promise<RaceInfo[]> {
  return raceInfos(sql, Constants.SQL_ENTRIES_INFO, raceDate);
}

export async function getEntryNum(sql: Sql, raceDate: string): Promise<EntryTab[]> {
  const statement = `SELECT Entry.ID AS RaceID, Entry.RaceNum AS RaceNum, Entry.Class AS Class,
    Entry.Track AS RaceTrack, Entry.RaceDistance AS RaceDistance, Entry.RaceCourse AS RaceCourse
    FROM Entry WHERE Date(Entry.RaceDateTime) = ? ORDER BY Entry.RaceNum`;
  const entries = await getRows<EntryTab>(sql, statement, [raceDate]);
  for (const entry of entries)
    entry.DisplayRaceTrackType = isTurf(entry.RaceDistance) ? 'turf' : 'allWeather';
  return withDistance(entries);
}

const RACE = `SELECT ID AS RaceID, RaceNum, KeyRace, Class, Track AS RaceTrack, RaceDistance, RaceCourse, RaceDateTime,
  Censored, ${IS_OVER} FROM Race`;

export async function getRaceNum(sql: Sql, raceDate: string): Promise<RaceTab[]> {
  return withDistance(await getRows<RaceTab>(sql, `${RACE} WHERE ${OF_DAY} ORDER BY RaceNum`, [raceDate]));
}

export function getRaceNumByRaceId(sql: Sql, raceId: number): Promise<number> {
  return raceNumOf(sql, 'Race', raceId);
}

export function getRaceNumByEntryId(sql: Sql, entryId: number): Promise<number> {
  return raceNumOf(sql, 'Entry', entryId);
}

export async function getRaceDetailsByRaceID(sql: Sql, raceID: number): Promise<Race | null> {
  return logged('getRaceDetailsByRaceID sql error', getRow(sql, `${RACE} WHERE ID = ?`, [raceID]));
}

/** -1 for a race without runners. */
export async function getTotalHorse(sql: Sql, raceID: number): Promise<number> {
  const count = getRows<{ TotalHorse: number }>(sql, Constants.SQL_TOTAL_HORSE, [raceID]);
  const rows = await logged('[getTotalHorse]', count);
  return rows.length === 1 ? rows[0]!.TotalHorse : -1;
}

export interface ListedHorse {
  HorseID: number;
  HorseNum: number;
  Scratched: number;
}

export function getHorsesList(
  sql: Sql,
  raceID: number,
  includeStandbyAndScratchedHorses = false,
): Promise<ListedHorse[]> {
  return getRows(sql, Constants.SQL_GET_HORSE_LIST_BY_RACE_ID(includeStandbyAndScratchedHorses), [raceID]);
}

export interface EnteredHorse {
  /** Of the entry. */
  RaceID: number;
  HorseID: number;
  HorseNum: number;
  HorseName: string;
}

export function getHorsesByEntryId(
  sql: Sql,
  entryId: number,
  groupByEntryHorse = false,
): Promise<EnteredHorse[]> {
  const { SQL_GET_HORSES_BY_ENTRY_ID, SQL_GET_HORSES_BY_ENTRY_ID_GROUP_BY_EH } = Constants;
  const statement = groupByEntryHorse
    ? SQL_GET_HORSES_BY_ENTRY_ID_GROUP_BY_EH()
    : SQL_GET_HORSES_BY_ENTRY_ID();
  return getRows(sql, statement, [entryId]);
}

export interface Runner extends EnteredHorse {
  Draw: number | null;
  Scratched: number;
  /** Null before the result. */
  FinishPlace: number | null;
  /** The silks, as `Util.getRaceColour` reads them. */
  RaceColour: string | null;
  JockeyName: string;
  JockeyNameAbbr: string;
  TrainerName: string;
  TrainerNameAbbv: string;
  HasRacingAlert: number;
  /** Season wins of the leading jockey and trainer of the race; 0 for the others. */
  JockeyFirstPlaceCount: number;
  TrainerFirstPlaceCount: number;
  IsBestJockey: boolean;
  IsBestTrainer: boolean;
  /** The user's mark, once someone has put it here. */
  FavType?: HORSE_FAV_TYPE;
  favColor?: number;
}

/** The numbered runners, with the user's marks on them when asked for. */
export async function getHorsesByRaceId(
  sql: ResultsSql,
  raceId: number,
  withPreferences = false,
  _raceDate?: string,
): Promise<Runner[]> {
  const [horses, preferences] = await Promise.all([
    getRows<Runner>(sql, Constants.SQL_OVERSEAS_ODDS_DATA(isKnown(sql)), Array(5).fill(raceId)),
    withPreferences ? getHorsePreferences(sql, raceId) : [],
  ]);
  const preferenceOf = byHorse(preferences);
  for (const horse of horses) {
    Util.setBestJockeyAndTrainer(horse);
    const preference = preferenceOf.get(horse.HorseID);
    if (preference) Object.assign(horse, { FavType: preference.Type, favColor: preference.Color });
  }
  return horses;
}

/** Any horse that the card of a race lists, also below its runners. */
export interface CardHorse extends EnteredHorse {
  /** Null for a reserve. */
  Draw: number | null;
  Scratched: number;
  /** 1 when another runs under its number. */
  HasLeft: number;
  /** The final ones, in tenths; null before the result. */
  WinningOdds: number | null;
}

export function getHorsesOnCard(sql: Sql, raceId: number): Promise<CardHorse[]> {
  return getRows(sql, Constants.SQL_GET_HORSES_ON_CARD(), [raceId]);
}

export function getFirstHorseByRaceID(
  sql: Sql,
  raceId: number,
): Promise<Pick<Runner, 'RaceID' | 'HorseID' | 'HorseNum'> | null> {
  const { SQL_GET_FIRST_HORSE_BY_RACE_ID } = Constants;
  return logged('getFirstHorseByRaceID sql error', getRow(sql, SQL_GET_FIRST_HORSE_BY_RACE_ID, [raceId]));
}

export function byHorse<T extends { HorseID: number }>(rows: readonly T[]): Map<number, T> {
  return new Map(rows.map((row) => [row.HorseID, row]));
}

export function courseOf(
  race: Pick<Entry, 'RaceCourse' | 'RaceTrack' | 'RaceDistance'>,
): RaceCourseDisplayed {
  return Util.getRaceCourseDisplayed(race.RaceCourse, race.RaceTrack, race.RaceDistance);
}

async function raceNumOf(sql: Sql, table: 'Race' | 'Entry', id: number): Promise<number> {
  const statement = `SELECT RaceNum FROM ${table} WHERE ${table}.ID = ?`;
  const raceNum = await getValue<number>(sql, 'RaceNum', statement, [id]);
  return raceNum ?? Promise.reject(`No such ${table} ID: ${id}`);
}

async function raceInfos(sql: Sql, statement: string, raceDate: string): Promise<RaceInfo[]> {
  const races = await getRows<RaceInfo>(sql, statement, [raceDate]);
  for (const race of races) {
    race.FormattedRaceDate = Util.convertDate2DDMMYY(race.RaceDate);
    race.FormattedRaceTrack = Util.getRaceTrack(race.RaceTrack);
    race.raceCourseDisplayed = courseOf(race);
  }
  return races;
}

function withDistance<T extends EntryTab>(races: T[]): T[] {
  for (const race of races) {
    const course = courseOf(race);
    race.DisplayRaceDistance = course.raceDistanceDisplayedFull;
    race.DisplayRaceDistanceShort = course.raceDistanceDisplayed;
    race.raceCourseDisplayed = course;
  }
  return races;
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

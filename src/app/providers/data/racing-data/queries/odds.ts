import { type Sql, type SqlResultSet } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { PAIR_ODDS } from '#app/util/constants/sql/odds';
import { PoolType } from '#app/util/enums/odds';
import { Util } from '#app/util/util';
import { bind, type Db, getRows, getValue, groupRows, rowsOf } from '#app/providers/data/connection/query';
import {
  getHorsePreferences,
  type HorsePreference,
} from '#app/providers/data/user-data/queries/horse-preferences';
import { getHorsesByRaceId, getHorsesList, type Runner } from './races';

/** Odds of the night before a race, and rankings from abroad. */
export const odds = (db: Db) => ({
  ...bind(db, {
    getOvernightOdds,
    getOvernightQuinellaOddsTable,
    getHotTrendQQPOdd,
    getPreRacePoolBetMoneyPerTimeStamp,
    getTotalHotMoney,
    getOverseasOddsRacerInfo,
    getLatestOverseasScores,
    getMissingEntries,
  }),
  groupEntries,
  findMissingHorseNum,
  convertHorseHexToDec,
  getWinningOddsColour: Util.getWinningOddsColour,
});

/** A runner's odds in the win or the place pool, as they were captured in the hours before the race. */
export interface CapturedOdds {
  CaptureTime: string;
  /** 1 at the times that count, also those of the short listing. */
  IsKeyCapture: number;
  PoolType: number;
  HorseNum: number;
  /** Tenths. */
  OddValue: number;
  /** On this runner so far, in thousands of dollars. */
  BetMoney: number;
}

/** The newest capture first. */
export function getOvernightOdds(sql: Sql, raceId: number): Promise<CapturedOdds[]> {
  return getRows(sql, Constants.SQL_OVERNIGHT_ODDS, [raceId]);
}

/** The odds of a pair at one capture. */
export interface PairOdds {
  CaptureTime: string;
  Horse1: number;
  Horse2: number;
  PoolType: number;
  /** Tenths. */
  OddValue: number;
  FormattedOddsValue: string;
  ColourCode: number;
}

export interface OvernightQuinellaOdds {
  qOddsList: PairOdds[];
  /** Stays empty: the quinella-place odds come with `getHotTrendQQPOdd`. */
  qpOddsList: PairOdds[];
  horsePreferences: HorsePreference[];
}

export async function getOvernightQuinellaOddsTable(
  sql: Sql,
  raceId: number,
): Promise<OvernightQuinellaOdds> {
  try {
    const params = [raceId, PoolType.Dividend_Quinella];
    const [qOddsList, horsePreferences] = await Promise.all([
      getPairOdds(sql, Constants.SQL_OVERNIGHT_QUINELLA_TABLE, params),
      getHorsePreferences(sql, raceId),
    ]);
    return { qOddsList, qpOddsList: [], horsePreferences };
  } catch (error) {
    console.error('[DbProvider.getQQPOddsTable] Error: ' + JSON.stringify(error));
    throw error;
  }
}

/**
 * The pair odds of a race by the time of their capture: of the key times, or with `listingType` 1 of all. The two
 * texts in between are the callers' own and change nothing.
 */
export async function getHotTrendQQPOdd(
  sql: Sql,
  raceId: number,
  listingType: number,
  _first?: string,
  _second?: string,
  poolType: number = PoolType.Dividend_Quinella,
): Promise<Map<string, PairOdds[]>> {
  const statement = `${PAIR_ODDS} WHERE RaceID = ? AND PoolType = ?
    ${listingType === 1 ? '' : 'AND IsKeyCapture = 1'} ORDER BY CaptureTime, Horse1, Horse2`;
  return groupRows(await getPairOdds(sql, statement, [raceId, poolType]), 'CaptureTime');
}

export interface PoolBetMoney {
  CaptureTime: string;
  /** In ten-thousands of dollars. */
  pools: { PoolType: number; BetMoney: number }[];
}

/** With `listingType` 1 of all captures, else of the key ones as the win odds know them. */
export async function getPreRacePoolBetMoneyPerTimeStamp(
  sql: Sql,
  raceId: number,
  listingType: number,
  firstCapture: string,
  lastCapture: string,
): Promise<PoolBetMoney[]> {
  const params = [raceId, firstCapture, lastCapture];
  const ofKeyCapture = `AND CaptureTime IN (
    SELECT CaptureTime FROM OvernightOdds WHERE RaceID = ?1 AND PoolType = 1 AND IsKeyCapture = 1)`;
  const statement = `SELECT CaptureTime, PoolType, BetMoney FROM PoolBetMoney
    WHERE RaceID = ?1 AND CaptureTime BETWEEN ?2 AND ?3 ${listingType === 1 ? '' : ofKeyCapture}
    ORDER BY CaptureTime, PoolType`;
  type Captured = { CaptureTime: string } & PoolBetMoney['pools'][number];
  const rows = await getRows<Captured>(sql, statement, params);
  return [...groupRows(rows, 'CaptureTime')].map(([CaptureTime, captured]) => ({
    CaptureTime,
    pools: captured.map(({ PoolType, BetMoney }) => ({ PoolType, BetMoney })),
  }));
}

/** In dollars; -1 when nothing is known. */
export async function getTotalHotMoney(sql: Sql, raceId: number, poolType: number): Promise<number> {
  try {
    return (
      (await getValue<number>(sql, 'TotalBetMoney', Constants.SQL_TOTAL_HOT_MONEY, [raceId, poolType])) ?? -1
    );
  } catch (error) {
    console.error('[getTotalHotMoney]', error);
    return -1;
  }
}

export function getOverseasOddsRacerInfo(sql: Sql, raceID: number): Promise<Runner[]> {
  return getHorsesByRaceId(sql, raceID);
}

/** A runner's rankings abroad at one time. */
export interface OverseasScore {
  RaceID: number;
  HorseNum: number;
  /** Steps of five seconds. */
  MinuteBeforeRace: number;
  Version: number;
  WRanking: number;
  PRanking: number;
}

/** Of one race, or of a day. */
export async function getLatestOverseasScores(
  sql: Sql,
  raceDate: string,
  raceID: number | null = null,
): Promise<OverseasScore[]> {
  const day = [Util.getDateStartTime(raceDate), Util.getDateEndTime(raceDate)];
  const params = raceID === null ? [...day, ...day] : [raceID];
  try {
    return await getRows(sql, Constants.SQL_OVERSEAS_ODDS_LATEST(raceID), params);
  } catch (error) {
    console.error('[getOverseasScore] err: ', error);
    throw error;
  }
}

export interface MissingEntry {
  MinuteBeforeRace: string;
  version: number;
  horses: number[];
}

/** Which runners the snapshots from abroad lack. */
export async function getMissingEntries(
  sql: Sql,
  snapshots: SqlResultSet,
  raceID: number,
): Promise<MissingEntry[]> {
  return groupEntries(rowsOf(snapshots), await getHorsesList(sql, raceID));
}

type Ranked = Pick<OverseasScore, 'MinuteBeforeRace' | 'HorseNum' | 'Version'>;
type Numbered = Pick<OverseasScore, 'HorseNum'>;

export function groupEntries(snapshots: readonly Ranked[], horses: readonly Numbered[]): MissingEntry[] {
  // An object lists whole numbers first, in their order.
  const groups: Record<string, Ranked[]> = {};
  for (const row of snapshots) (groups[row.MinuteBeforeRace] ??= []).push(row);
  return findMissingHorseNum(groups, horses);
}

export function findMissingHorseNum(
  groups: Readonly<Record<string, readonly Ranked[]>>,
  horses: readonly Numbered[],
): MissingEntry[] {
  return Object.entries(groups).flatMap(([MinuteBeforeRace, rows]) => {
    const present = new Set(rows.map((row) => row.HorseNum));
    const missing = horses.map((horse) => horse.HorseNum).filter((num) => !present.has(num));
    return missing.length ? [{ MinuteBeforeRace, version: rows[0]!.Version, horses: missing }] : [];
  });
}

/** "0a/0b,0c" is "10/11, 12". */
export function convertHorseHexToDec(horses: string | null): string | null {
  if (horses === null) return null;
  const decimal = (part: string) =>
    part
      .split('/')
      .map((number) => Number.parseInt(number, 16))
      .join('/');
  return horses.split(',').map(decimal).join(', ');
}

async function getPairOdds(sql: Sql, statement: string, params: number[]): Promise<PairOdds[]> {
  const odds = await getRows<PairOdds>(sql, statement, params);
  for (const pair of odds) pair.FormattedOddsValue = String(Util.getOddsActualNumber(pair.OddValue));
  return odds;
}

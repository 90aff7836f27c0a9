import { type Row, type Sql, type SqlResultSet } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { PoolType } from '#app/util/enums/odds';
import { Util } from '#app/util/util';
import { bind, type Db, getRows, getValue, groupRows, rowsOf } from '#app/providers/data/connection/query';
import { getHorsePreferences } from '#app/providers/data/user-data/queries/horse-preferences';
import { getHorsesList } from './races';

/** Odds of the night before a race, and rankings from abroad. */
export const odds = (db: Db) => ({
  ...bind(db, {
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

export interface OvernightQuinellaOdds {
  qOddsList: Row[];
  /** Stays empty: the quinella-place odds come with `getHotTrendQQPOdd`. */
  qpOddsList: Row[];
  horsePreferences: Row[];
}

export async function getOvernightQuinellaOddsTable(
  sql: Sql,
  raceId: number,
): Promise<OvernightQuinellaOdds> {
  try {
    const params = [raceId, PoolType.Dividend_Quinella];
    const [odds, horsePreferences] = await Promise.all([
      getRows(sql, Constants.SQL_OVERNIGHT_QUINELLA_TABLE, params),
      getHorsePreferences(sql, raceId),
    ]);
    return { qOddsList: odds.map(withText), qpOddsList: [], horsePreferences };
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
): Promise<Map<string, Row[]>> {
  const odds = await getRows(sql, Constants.SQL_OVERNIGHT_PAIR_ODDS(listingType !== 1), [raceId, poolType]);
  return groupRows(odds.map(withText), 'CaptureTime');
}

export interface PoolBetMoney {
  CaptureTime: string;
  /** In ten-thousands of dollars. */
  pools: { PoolType: number; BetMoney: number }[];
}

export async function getPreRacePoolBetMoneyPerTimeStamp(
  sql: Sql,
  raceId: number,
  listingType: number,
  firstCapture: string,
  lastCapture: string,
): Promise<PoolBetMoney[]> {
  const params = [raceId, firstCapture, lastCapture];
  const rows = await getRows(sql, Constants.SQL_POOL_BET_MONEY(listingType !== 1), params);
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

export async function getOverseasOddsRacerInfo(sql: Sql, raceID: number): Promise<Row[]> {
  const runners = await getRows(sql, Constants.SQL_OVERSEAS_ODDS_DATA(), Array(5).fill(raceID));
  runners.forEach(Util.setBestJockeyAndTrainer);
  return runners;
}

/** Of one race, or of a day. */
export async function getLatestOverseasScores(
  sql: Sql,
  raceDate: string,
  raceID: number | null = null,
): Promise<Row[]> {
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

export function groupEntries(snapshots: readonly Row[], horses: readonly Row[]): MissingEntry[] {
  // An object lists whole numbers first, in their order.
  const groups: Record<string, Row[]> = {};
  for (const row of snapshots) (groups[row['MinuteBeforeRace']] ??= []).push(row);
  return findMissingHorseNum(groups, horses);
}

export function findMissingHorseNum(
  groups: Readonly<Record<string, readonly Row[]>>,
  horses: readonly Row[],
): MissingEntry[] {
  return Object.entries(groups).flatMap(([MinuteBeforeRace, rows]) => {
    const present = new Set(rows.map((row) => row['HorseNum']));
    const missing = horses.map((horse) => horse['HorseNum']).filter((num) => !present.has(num));
    return missing.length ? [{ MinuteBeforeRace, version: rows[0]!['Version'], horses: missing }] : [];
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

function withText(row: Row): Row {
  return { ...row, FormattedOddsValue: String(Util.getOddsActualNumber(row['OddValue'])) };
}

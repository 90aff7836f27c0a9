import { insertRow, RACING_TABLES } from '#protocol/schema/index';
import { type LastOdds } from '#app/model/last-odds';
import { type Sql, type SqlResultSet, type SqlValue } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { type OddsChangeType } from '#app/util/enums/odds';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';

/** The odds engine's copy of the odds, for a start without a network. */
export const oddsStorage = (db: Db) =>
  bind(db, {
    getLastOdd,
    getLastOddByRaceNum,
    saveLastOdds,
    clearLastOdds,
    clearLatestBasicOdds,
    getOddHist,
    clearOddHist,
    updateToOddHist,
    saveToOddHistByRace,
    saveDividendBroadCast,
    saveOverseasOdds,
  });

type Writer = Pick<Db, 'batch'>;

/** Milliseconds after which odds belong to a former meeting. */
const KEPT = 2 * 24 * 3_600_000;

/** The odds of one runner or pair in one pool. */
export interface StoredOdds {
  RaceNum: number;
  Time: number;
  PoolType: number;
  /** "7", or "3-11" for a pair. */
  Horse: string;
  Odd: number;
  OddChange: number;
  PrevOdd: number;
  Colour: OddsChangeType;
  BetMoney: number;
  BetMoney10Min: number;
  Prev10MinOdd: number;
  OddChange10Min: number;
  ColourPrev: OddsChangeType;
  ColourPrev10Min: OddsChangeType;
}

export interface LastOddsRow extends StoredOdds {
  RaceID: number;
}

/** Of all races, or with `isSetRacesOdds` of these alone. */
export function getLastOdd(
  sql: Sql,
  isSetRacesOdds = false,
  raceIds: readonly number[] = [],
): Promise<LastOddsRow[]> {
  if (!isSetRacesOdds || !raceIds.length) return getRows(sql, 'Select * from lastOdds');
  const places = raceIds.map(() => '?').join(', ');
  return getRows(sql, `Select * from lastOdds WHERE RaceID IN (${places})`, raceIds);
}

export function getLastOddByRaceNum(sql: Sql, raceNum: number): Promise<LastOddsRow[]> {
  return getRows(sql, 'Select * from lastOdds WHERE RaceNum = ?', [raceNum]);
}

/** Puts these rows in the place of the race's former ones, and lets go of those of former meetings. */
export async function saveLastOdds(db: Writer, raceId: number, rows: readonly LastOddsRow[]): Promise<void> {
  const { lastOdds } = RACING_TABLES;
  const statement = insertRow(lastOdds);
  await db.batch([
    {
      sql: 'DELETE FROM lastOdds WHERE RaceID = ? OR Time < ?',
      params: [raceId, Number(rows[0]?.Time ?? 0) - KEPT],
    },
    ...rows.map((row) => ({
      sql: statement,
      params: lastOdds.columns.map(({ name }) => row[name as keyof LastOddsRow]),
    })),
  ]);
}

export async function clearLastOdds(sql: Sql): Promise<void> {
  await sql.executeSql('DELETE FROM `lastOdds`;').catch(() => Promise.reject());
}

/** Older files have no such table. */
export async function clearLatestBasicOdds(sql: Sql): Promise<true> {
  try {
    await sql.executeSql('DELETE FROM LatestBasicOdds');
  } catch (error) {
    console.error('[clearLatestBasicOdds] Error sql: ' + JSON.stringify(error));
  }
  return true;
}

/** A sharp move. `RaceNum` is the race's index, its number less one. */
export interface SharpMoveRow extends StoredOdds {
  PoolSize: number;
  BetMoneyChange: number;
}

export function getOddHist(sql: Sql): Promise<SharpMoveRow[]> {
  return getRows(sql, 'Select * from oddsHistory');
}

/** A race goes by its index alone: the moves of a former meeting would be taken for those of the next. */
export async function clearOddHist(sql: Sql): Promise<void> {
  await sql.executeSql('DELETE FROM oddsHistory');
}

/** Adds one sharp move. The race goes by its index. */
export async function updateToOddHist(
  db: Writer,
  move: LastOdds,
  raceNum: number,
  betMoney: number,
): Promise<void> {
  const params = historyRow(raceNum, betMoney, move, move.oddChangeType);
  await db.batch([{ sql: Constants.SQL_INSERT_ODD_HISTORY_BY_RACE, params }]);
}

/** Puts the sharp moves of one race in the place of its former ones, the last first, as their reader expects. */
export async function saveToOddHistByRace(
  db: Writer,
  movesOfRaces: readonly ({ odd: readonly LastOdds[] } | undefined)[],
  betMoneys: readonly (readonly number[])[],
  raceNum: number,
): Promise<void> {
  const raceIdx = raceNum - 1;
  const moves = [...(movesOfRaces[raceIdx]?.odd ?? [])].reverse();
  await db.batch([
    { sql: Constants.SQL_DELETE_ODD_HISTORY_BY_RACE_NUM, params: [raceIdx] },
    ...moves.map((move) => ({
      sql: Constants.SQL_INSERT_ODD_HISTORY_BY_RACE,
      params: historyRow(raceIdx, betMoneys[raceIdx]?.[move.poolType - 1], move, move.colour),
    })),
  ]);
}

/** Runs what a dividend broadcast brings: all of it or nothing. */
export function saveDividendBroadCast(
  db: Pick<Db, 'transaction'>,
  statements: readonly { query: string; param: readonly SqlValue[] }[],
): Promise<void> {
  return db.transaction(async (tx) => {
    for (const { query, param } of statements) {
      try {
        await tx.executeSql(query, param);
        console.log('[saveDividendBroadCast] saved:', param);
      } catch (error) {
        console.error('[saveDividendBroadCast] errorEvt:', error);
        throw error;
      }
    }
  });
}

/** One runner's overseas rankings in one pool. */
export interface OverseasSnapshot {
  raceID: number;
  horseNum: number;
  /** 1 win, 2 place. */
  pool: number;
  /** In steps of five seconds. */
  minuteBeforeRace: number;
  ranking: number;
  version: number;
}

/** Never rejects: a failure is the result. Nothing is written for an empty list. */
export async function saveOverseasOdds(
  sql: Sql,
  snapshots: OverseasSnapshot | readonly OverseasSnapshot[],
): Promise<SqlResultSet | Error | undefined> {
  const list = 'length' in snapshots ? snapshots : [snapshots];
  if (!list.length) return undefined;
  const { SQL_OVERSEAS_ODDS_INSERT, SQL_OVERSEAS_ODDS_MULTIPLE_INSERT } = Constants;
  const places = list.map(() => '(?, ?, ?, ?, ?, ?)').join(', ');
  const statement =
    list === snapshots ? `${SQL_OVERSEAS_ODDS_MULTIPLE_INSERT}${places}` : SQL_OVERSEAS_ODDS_INSERT;
  const params = list.flatMap((one) => [
    one.raceID,
    one.horseNum,
    one.pool,
    one.minuteBeforeRace,
    one.ranking,
    one.version,
  ]);
  try {
    return await sql.executeSql(statement, params);
  } catch (error) {
    console.error('[saveOverseasOdds]', error);
    return error as Error;
  }
}

/** The columns of `oddsHistory` in their order. */
function historyRow(
  raceIdx: number,
  poolSize: number | undefined,
  move: LastOdds,
  colour: number,
): SqlValue[] {
  return [
    raceIdx,
    poolSize,
    move.horse,
    move.odd,
    move.oddChange,
    move.prevOdd,
    colour,
    move.betMoney,
    move.time,
    move.poolType,
    move.betMoneyChanged,
    move.tenMinBetMoney,
    move.tenMinOdd,
    move.tenMinOddChange,
    move.prevColor,
    move.tenMinColor,
  ];
}

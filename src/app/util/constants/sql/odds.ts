import { SQL_GET_HORSES_BY_RACE_ID } from './races';

// Odds, hot money and rankings abroad as the racing file keeps them.

/** Binds the race's index. */
export const SQL_DELETE_ODD_HISTORY_BY_RACE_NUM = 'DELETE FROM oddsHistory WHERE RaceNum = ?';

/** Binds the sixteen columns in their order. */
export const SQL_INSERT_ODD_HISTORY_BY_RACE = `INSERT INTO oddsHistory VALUES (${Array(16).fill('?').join(', ')})`;

/** Binds race, number, pool, time before the race, ranking and version. */
export const SQL_OVERSEAS_ODDS_INSERT = 'INSERT INTO OverseasOdds VALUES (?, ?, ?, ?, ?, ?)';

/** Goes before groups of six values each. */
export const SQL_OVERSEAS_ODDS_MULTIPLE_INSERT = 'INSERT INTO OverseasOdds VALUES ';

const PAIR_ODDS = `
  SELECT CaptureTime, CAST(Horse AS INTEGER) AS Horse1, CAST(substr(Horse, instr(Horse, '-') + 1) AS INTEGER) AS Horse2,
    PoolType, OddValue, 0 AS ColourCode
  FROM OvernightOdds`;

/** The last capture of the night. Binds the race and the pool. */
export const SQL_OVERNIGHT_QUINELLA_TABLE = `
  ${PAIR_ODDS} WHERE RaceID = ?1 AND PoolType = ?2 AND CaptureTime = (
    SELECT MAX(CaptureTime) FROM OvernightOdds WHERE RaceID = ?1 AND PoolType = ?2)
  ORDER BY Horse1, Horse2`;

/** All captures, or the key ones. Binds the race and the pool. */
export function SQL_OVERNIGHT_PAIR_ODDS(isKeyOnly: boolean): string {
  return `${PAIR_ODDS} WHERE RaceID = ? AND PoolType = ? ${isKeyOnly ? 'AND IsKeyCapture = 1' : ''}
    ORDER BY CaptureTime, Horse1, Horse2`;
}

/** Of all captures, or of the key ones as the win odds know them. Binds the race, the first and the last capture. */
export function SQL_POOL_BET_MONEY(isKeyOnly: boolean): string {
  const ofKeyCapture = `AND CaptureTime IN (
    SELECT CaptureTime FROM OvernightOdds WHERE RaceID = ?1 AND PoolType = 1 AND IsKeyCapture = 1)`;
  return `SELECT CaptureTime, PoolType, BetMoney FROM PoolBetMoney
    WHERE RaceID = ?1 AND CaptureTime BETWEEN ?2 AND ?3 ${isKeyOnly ? ofKeyCapture : ''}
    ORDER BY CaptureTime, PoolType`;
}

/** Binds the race and the pool. */
export const SQL_TOTAL_HOT_MONEY = `
  SELECT SUM(HotMoney) AS TotalBetMoney FROM PoolBetMoney WHERE RaceID = ? AND PoolType = ? GROUP BY RaceID`;

/** The runners whose rankings are shown. Binds the race five times. */
export const SQL_OVERSEAS_ODDS_DATA = SQL_GET_HORSES_BY_RACE_ID;

/**
 * The rankings of each runner, the latest first. Binds the race; without one, the start and the end of the day
 * twice, as each pool is looked up by itself.
 */
export function SQL_OVERSEAS_ODDS_LATEST(raceID: number | null): string {
  const ofDay = 'SELECT ID FROM Race WHERE RaceDateTime BETWEEN ? AND ?';
  const pool = (type: number) =>
    `(SELECT * FROM OverseasOdds WHERE Pool = ${type} AND RaceID IN (${raceID === null ? ofDay : '?1'}))`;
  return `
    SELECT Win.RaceID, Win.HorseNum, Win.MinuteBeforeRace, Win.Version, Win.Ranking AS WRanking,
      Place.Ranking AS PRanking
    FROM ${pool(1)} Win JOIN ${pool(2)} Place USING (RaceID, HorseNum, MinuteBeforeRace)
    ORDER BY RaceID, HorseNum, MinuteBeforeRace`;
}

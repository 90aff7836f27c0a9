import { LEADING_WINS, withLeaders } from './leaders';
import { jockeyAbbrOf, jockeyNameOf, horseNameOf, trainerAbbrOf, trainerNameOf } from './names';
import { HORSES_WITH_RACING_ALERT } from './racing-alerts';

// Odds, hot money and rankings abroad as the racing file keeps them.

/** Binds the race's index. */
export const SQL_DELETE_ODD_HISTORY_BY_RACE_NUM = 'DELETE FROM oddsHistory WHERE RaceNum = ?';

/** Binds the sixteen columns in their order. */
export const SQL_INSERT_ODD_HISTORY_BY_RACE = `INSERT INTO oddsHistory VALUES (${Array(16).fill('?').join(', ')})`;

/** Binds race, number, pool, time before the race, ranking and version. */
export const SQL_OVERSEAS_ODDS_INSERT = 'INSERT INTO OverseasOdds VALUES (?, ?, ?, ?, ?, ?)';

/** Goes before groups of six values each. */
export const SQL_OVERSEAS_ODDS_MULTIPLE_INSERT = 'INSERT INTO OverseasOdds VALUES ';

/** Win and place. Binds the race. */
export const SQL_OVERNIGHT_ODDS = `
  SELECT CaptureTime, IsKeyCapture, PoolType, CAST(Horse AS INTEGER) AS HorseNum, OddValue, BetMoney
  FROM OvernightOdds WHERE RaceID = ? AND PoolType IN (1, 2) ORDER BY CaptureTime DESC`;

/** Pairs of the night before, with the numbers apart. */
export const PAIR_ODDS = `
  SELECT CaptureTime, CAST(Horse AS INTEGER) AS Horse1, CAST(substr(Horse, instr(Horse, '-') + 1) AS INTEGER) AS Horse2,
    PoolType, OddValue, 0 AS ColourCode
  FROM OvernightOdds`;

/** The last capture of the night. Binds the race and the pool. */
export const SQL_OVERNIGHT_QUINELLA_TABLE = `
  ${PAIR_ODDS} WHERE RaceID = ?1 AND PoolType = ?2 AND CaptureTime = (
    SELECT MAX(CaptureTime) FROM OvernightOdds WHERE RaceID = ?1 AND PoolType = ?2)
  ORDER BY Horse1, Horse2`;

/** Binds the race and the pool. */
export const SQL_TOTAL_HOT_MONEY = `
  SELECT SUM(HotMoney) AS TotalBetMoney FROM PoolBetMoney WHERE RaceID = ? AND PoolType = ? GROUP BY RaceID`;

/** Runners with a number, scratched ones included. Binds the race five times. */
export function SQL_OVERSEAS_ODDS_DATA(isCounted?: string): string {
  return `${withLeaders(isCounted)}
    SELECT RaceID, HorseID, HorseNum, Draw, Scratched, FinishPlace,
      (SELECT RaceColour FROM Horse WHERE ID = Runner.HorseID) AS RaceColour,
      ${horseNameOf('Runner.HorseID')} AS HorseName,
      ${jockeyNameOf('Runner.JockeyID')} AS JockeyName,
      ${jockeyAbbrOf('Runner.JockeyID')} AS JockeyNameAbbr,
      ${trainerNameOf('Runner.TrainerID')} AS TrainerName,
      ${trainerAbbrOf('Runner.TrainerID')} AS TrainerNameAbbv,
      HorseID IN (${HORSES_WITH_RACING_ALERT}) AS HasRacingAlert, ${LEADING_WINS}
    FROM RaceHorse Runner WHERE RaceID = ? AND HorseNum > 0 ORDER BY HorseNum`;
}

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

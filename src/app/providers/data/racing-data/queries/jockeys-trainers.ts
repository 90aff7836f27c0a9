import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { jockeyNameOf, trainerNameOf } from '#app/util/constants/sql/names';
import { OF_DAY } from '#app/util/constants/sql/race-days';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows, getValue } from '#app/providers/data/connection/query';
import { isKnown, type ResultsSql } from './known-results';
import { STARTED } from './statistics-row';

/** Who rides and trains at a meeting, who leads among them, and what they are called. */
export const jockeysTrainers = (db: Db) =>
  bind(db, {
    getBestJockeyTrainer,
    getJockeyRideIDs,
    getTrainersPerRaceDate,
    checkJockeyTrainerPoints,
    getRecentJockeyTrainerCooperationSummary,
    getTrainerName,
    getJockeyTrainerName,
  });

/** Season wins of the jockeys and trainers who lead among those of a race, and 0 for the others. */
export interface Leaders {
  HorseID: number;
  JockeyFirstPlaceCount: number;
  TrainerFirstPlaceCount: number;
}

/** One row a runner. */
export function getBestJockeyTrainer(sql: ResultsSql, raceId: number): Promise<Leaders[]> {
  return getRows(sql, Constants.SQL_GET_BEST_JOCKEY_TRAINER(isKnown(sql)), Array(5).fill(raceId));
}

/** Of all who ride on the day. */
export async function getJockeyRideIDs(sql: Sql, raceDate: string): Promise<number[]> {
  const rows = await getRows<{ JockeyID: number }>(
    sql,
    `SELECT DISTINCT JockeyID FROM Race JOIN RaceHorse ON RaceHorse.RaceID = Race.ID
    WHERE ${OF_DAY} AND JockeyID IS NOT NULL ORDER BY JockeyID`,
    [raceDate],
  );
  return rows.map(({ JockeyID }) => JockeyID);
}

/** Of all with runners on the day, or with horses among the entries for it. */
export async function getTrainersPerRaceDate(
  sql: Sql,
  raceDate: string,
  isEntryCard = false,
): Promise<number[]> {
  const runners = isEntryCard
    ? 'Entry JOIN EntryHorse ON EntryHorse.EntryID = Entry.ID'
    : 'Race JOIN RaceHorse ON RaceHorse.RaceID = Race.ID';
  const rows = await getRows<{ TrainerID: number }>(
    sql,
    `SELECT DISTINCT TrainerID FROM ${runners}
    WHERE ${OF_DAY} AND TrainerID IS NOT NULL ORDER BY TrainerID`,
    [raceDate],
  );
  return rows.map(({ TrainerID }) => TrainerID);
}

/** Above 0 once the server has counted points for the meeting; null when nobody takes part in the challenge. */
export function checkJockeyTrainerPoints(
  sql: Sql,
  raceDate: string,
): Promise<{ MaxChallengePoint: number } | null> {
  const statement =
    'SELECT MAX(Point) AS MaxChallengePoint FROM ChallengePoint WHERE RaceDate = ? GROUP BY RaceDate';
  return getRow(sql, statement, [raceDate]);
}

/** What a jockey has done for a trainer in a season. */
export interface Cooperation {
  Season: number;
  /** Translation key. */
  DisplayYear: string;
  FirstPosCount: number;
  SecondPosCount: number;
  ThirdPosCount: number;
  RaceCount: number;
}

/** The latest season first. */
export async function getRecentJockeyTrainerCooperationSummary(
  sql: ResultsSql,
  jockeyId: number,
  trainerId: number,
): Promise<Cooperation[]> {
  const rows = await getRows<Cooperation>(
    sql,
    `SELECT Season, SUM(FinishPlace = 1) AS FirstPosCount, SUM(FinishPlace = 2) AS SecondPosCount,
      SUM(FinishPlace = 3) AS ThirdPosCount, COUNT(*) AS RaceCount
    FROM RaceHorse Past JOIN Race ON Race.ID = Past.RaceID
    WHERE JockeyID = ? AND TrainerID = ? AND ${STARTED} AND ${isKnown(sql)} GROUP BY Season ORDER BY Season DESC`,
    [jockeyId, trainerId],
  );
  for (const row of rows) row.DisplayYear = Util.getRaceSeasonKey(row.Season);
  return rows;
}

/** Empty for an unknown trainer. */
export async function getTrainerName(sql: Sql, trainerId: number): Promise<string> {
  return (
    (await getValue<string>(sql, 'TrainerName', `SELECT ${trainerNameOf('?')} AS TrainerName`, [
      trainerId,
    ])) ?? ''
  );
}

/** Of a runner; both empty for an unknown one. */
export async function getJockeyTrainerName(
  sql: Sql,
  raceHorseId: number,
): Promise<{ jockeyName: string; trainerName: string }> {
  const row = await getRow<{ JockeyName: string | null; TrainerName: string | null }>(
    sql,
    `SELECT ${jockeyNameOf('Runner.JockeyID')} AS JockeyName, ${trainerNameOf('Runner.TrainerID')} AS TrainerName
    FROM RaceHorse Runner WHERE ID = ?`,
    [raceHorseId],
  );
  return { jockeyName: row?.JockeyName ?? '', trainerName: row?.TrainerName ?? '' };
}

import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows, getValue } from '#app/providers/data/connection/query';

/** Whether races are over, or were voided. */
export const raceStatus = (db: Db) => bind(db, { checkRaceEnd, checkAllRaceEnd, isRaceVoided, getRaceFinal });

export interface RaceEnd {
  RaceID: number;
  RaceNum: number;
  /** No dividend, but 1 once nobody waits for the race any more, else 0. */
  TotalWin: number;
  /** The same: 1 for a void race, too. That of a `RaceCard` is 0 there. */
  IsRaceEnded: number;
}

export async function checkRaceEnd(sql: Sql, raceDate: string, raceNum: number): Promise<RaceEnd | null> {
  const day = [Util.getDateStartTime(raceDate), Util.getDateEndTime(raceDate)];
  console.log('checkRaceEnd: ', ...day);
  const race = await getRow<RaceEnd>(sql, Constants.SQL_CHECK_RACE_END, [...day, raceNum]);
  if (race) race.IsRaceEnded = race.TotalWin > 0 ? 1 : 0;
  return race;
}

/** False for a day without races. */
export async function checkAllRaceEnd(sql: Sql, raceDate: string): Promise<boolean> {
  const day = [Util.getDateStartTime(raceDate), Util.getDateEndTime(raceDate)];
  const races = await getRows<RaceEnd>(sql, Constants.SQL_CHECK_ALL_RACE_END, day);
  return races.length > 0 && races.every((race) => race.TotalWin > 0);
}

/** 0 when the race stands. */
export async function isRaceVoided(sql: Sql, raceID: number): Promise<number> {
  return (await getValue<number>(sql, 'Censored', Constants.SQL_CHECK_RACE_IF_VOIDED, [raceID])) ?? 0;
}

export interface FinalRace {
  RaceID: number;
  RaceNum: number;
  Class: number;
  RaceDistance: number;
  KeyRace: number;
  /** "YYYY-MM-DD" */
  RaceDate: string;
}

export function getRaceFinal(sql: Sql, raceId: number): Promise<FinalRace | null> {
  const statement = `SELECT Race.ID AS RaceID, Race.RaceNum AS RaceNum, Race.Class AS Class,
    Race.RaceDistance AS RaceDistance, Race.KeyRace AS KeyRace, DATE(Race.RaceDateTime) AS RaceDate
    FROM Race WHERE Race.ID = ? ;`;
  return getRow(sql, statement, [raceId]);
}

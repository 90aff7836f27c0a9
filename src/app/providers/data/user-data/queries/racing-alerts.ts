import { USER_SCHEMA } from '#protocol/schema/index';
import { type RacingAlert } from '#app/model/racing-notes';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { GENERAL_NOTES_WITH_ALERT, HORSES_WITH_RACING_ALERT } from '#app/util/constants/sql/racing-alerts';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { dayAndTime } from '#app/util/helpers/dates';
import { bind, type Db, getRow, getRows, getValue } from '#app/providers/data/connection/query';

/** The reminders that a horse carries wherever it runs. The user switches one on in the note of any of its records. */
export const racingAlerts = (db: Db) =>
  bind(db, { getHorseRacingAlert, getBTRacingAlert, getRacingAlert, deleteRacingAlert });

export interface RunnerWithAlert {
  HorseID: number;
  RaceID: number;
  HasRacingAlert: number;
}

/** Those who carry one among the runners of a day, "YYYY-MM-DD". */
export function getHorseRacingAlert(sql: Sql, raceDate: string): Promise<RunnerWithAlert[]> {
  const statement = `
    SELECT HorseID, RaceID, 1 AS HasRacingAlert FROM Race JOIN RaceHorse ON RaceID = Race.ID
    WHERE RaceDateTime BETWEEN ? AND ? AND HorseID IN (${HORSES_WITH_RACING_ALERT})`;
  return getRows(sql, statement, [`${raceDate} 00:00:00`, `${raceDate} 23:59:59`]);
}

/** 1 when it stands on one of the horse's trials. */
export async function getBTRacingAlert(sql: Sql, horseId: number): Promise<number> {
  const statement = `SELECT 1 AS HasRacingAlert FROM (${GENERAL_NOTES_WITH_ALERT})
    WHERE HorseID = ? AND Type = ${RACING_NOTES_KEY_TYPE.TrialResult} LIMIT 1`;
  return (await getValue<number>(sql, 'HasRacingAlert', statement, [horseId])) ?? 0;
}

/** The horse's latest; null without one. */
export async function getRacingAlert(sql: Sql, horseId: number): Promise<RacingAlert | null> {
  const statement = `
    SELECT Alert.ID AS RacingAlertID, Alert.HorseID, Alert.Type, Alert.TypeID, Alert.Notes,
      (SELECT MAX(LastUpdateTime) FROM NewUserNotes WHERE KeyType = Alert.Type AND Key = Alert.TypeID) AS LastUpdateTime
    FROM (${GENERAL_NOTES_WITH_ALERT}) Alert WHERE HorseID = ? ORDER BY LastUpdateTime DESC LIMIT 1`;
  const alert = await getRow<RacingAlert>(sql, statement, [horseId]);
  if (alert?.LastUpdateTime) alert.FormattedLastUpdateTime = dayAndTime(alert.LastUpdateTime);
  return alert;
}

/** On whatever records of the horse they stand: all go, and what else is noted there stays. */
export async function deleteRacingAlert(db: Db, racingAlert: RacingAlert): Promise<void> {
  const own = `ID IN (SELECT ID FROM (${GENERAL_NOTES_WITH_ALERT}) WHERE HorseID = ?)`;
  const params = [racingAlert.HorseID];
  await db.batch([
    // A row of which nothing is left goes as a whole.
    { sql: `DELETE FROM ${USER_SCHEMA}.GeneralNotes WHERE coalesce(Notes, '') = '' AND NOT coalesce(Recording, 0) AND ${own}`, params },
    { sql: `UPDATE ${USER_SCHEMA}.GeneralNotes SET RacingAlert = 0 WHERE ${own}`, params },
  ]); // prettier-ignore
  racingAlert.RacingAlertID = null;
}

import { rowIdOf } from '#protocol/row-ids';
import { insertRow, USER_SCHEMA, USER_TABLES } from '#protocol/schema/index';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { type AlertGroup } from '#app/util/enums/pros-and-cons';
import { textOf } from '#app/util/constants/sql/names';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';

/** How much the user lets each kind of finesse alert count. */
export const finesseSettings = (db: Db) => bind(db, { getFinesseSettings, storeFinesseSettings });

/** Every kind of alert, with the weight that it has in all scores: 0 when the user has left it out. */
export const WEIGHED_ALERTS = `
  SELECT AlertDefinition.*, CASE WHEN coalesce(Include, 1) = 0 THEN 0 ELSE coalesce(Weight, 1) END AS FSWeight
  FROM AlertDefinition LEFT JOIN FinesseSetting USING (AlertID)`;

/** What speaks for each runner less what speaks against it, as the user weighs it. Binds the race. */
export const WEIGHED_TOTALS = `
  SELECT HorseID, SUM(iif(AlertType = 'Pro', Score, -Score) * FSWeight) AS Total
  FROM RaceHorseAlert JOIN (${WEIGHED_ALERTS}) USING (AlertID)
  WHERE RaceID = ? AND AlertType IN ('Pro', 'Con') GROUP BY HorseID`;

export interface FinesseSetting {
  AlertID: number;
  AlertGroup: AlertGroup;
  AlertType: 'Pro' | 'Con';
  /** What the alert says of a horse, as a template. */
  AlertMsg: string;
  /** 0 off, also when it is not included; 1 normal, 2 double. */
  AlertWeight: number;
  /** 0 or 1. */
  IsIncluded: number;
  /** Null while the user has left it as it came. */
  FinesseSettingID: number | null;
}

/** All that can speak for or against a horse. */
export function getFinesseSettings(sql: Sql): Promise<FinesseSetting[]> {
  const statement = `
    SELECT AlertID, AlertGroup, AlertType, coalesce(${textOf('AlertMsgID')}, '') AS AlertMsg,
      FSWeight AS AlertWeight, coalesce(Include, 1) AS IsIncluded, FinesseSetting.ID AS FinesseSettingID
    FROM (${WEIGHED_ALERTS}) LEFT JOIN FinesseSetting USING (AlertID)
    WHERE AlertType IN ('Pro', 'Con') ORDER BY AlertID`;
  return getRows(sql, statement);
}

/** All of them or none. */
export async function storeFinesseSettings(
  db: Db,
  settings: readonly Pick<FinesseSetting, 'AlertID' | 'AlertWeight' | 'IsIncluded'>[],
): Promise<void> {
  const statement = insertRow(USER_TABLES.FinesseSetting, USER_SCHEMA, 'INSERT OR REPLACE');
  await db.batch(
    settings.map(({ AlertID, AlertWeight, IsIncluded }) => ({
      sql: statement,
      params: [rowIdOf('FinesseSetting', AlertID), AlertID, AlertWeight, IsIncluded],
    })),
  );
}

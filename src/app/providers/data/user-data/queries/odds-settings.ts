import { insertRow, USER_SCHEMA, USER_TABLES } from '#protocol/schema/index';
import { type Sql, type SqlValue } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { bind, type Db, getRow, getRows } from '#app/providers/data/connection/query';

/** When the user wants to hear of odds moves: one set for the race day, one for the night before. */
export const oddsSettings = (db: Db) =>
  bind(db, {
    getOddSetting,
    getOddSettings,
    getOddsSetting,
    getOvernightOddSettings,
    updateOddSettings,
  });

/**
 * One set. Rises and drops are percent, ceilings whole odds (0 for none), least bets ten-thousands of dollars, and
 * switches 1 or 0.
 */
export interface OddSettings
  extends
    Record<'ID' | 'OddDec' | 'OddInc' | 'Sound', number>,
    Record<`${'W' | 'P' | 'Q' | 'Qp'}MaxDividend`, number>,
    Record<`${'Win' | 'Place' | 'Quinella' | 'QuinellaPlace'}Alert`, number>,
    Record<`${'Odd' | 'AllUp'}Alert${'W' | 'P' | 'Q' | 'Qp'}MinBetAmount`, number> {
  /** 0 for the race day, 1 for the night before. */
  Type: number;
  AllUpAlertFinal: number;
}

export function getOddSetting(sql: Sql, type: number): Promise<OddSettings | null> {
  return getRow(sql, 'Select * from OddSettings where Type = ?', [type]);
}

export function getOddSettings(sql: Sql): Promise<OddSettings[]> {
  return getRows(sql, 'Select * from OddSettings');
}

export function getOddsSetting(sql: Sql): Promise<OddSettings | null> {
  return getRow(sql, Constants.SQL_GET_ODDS_TABLE_LATEST);
}

export function getOvernightOddSettings(sql: Sql, oddSettingsType: number): Promise<OddSettings | null> {
  return getRow(sql, Constants.SQL_GET_ODD_SETTINGS, [oddSettingsType]);
}

/**
 * Stores the columns that `settings` names and leaves the others as they are. The row is written whole, so that a
 * device which lacks it gets all of it.
 */
export function updateOddSettings(
  db: Pick<Db, 'transaction'>,
  settings: Readonly<Record<string, SqlValue>>,
  type: number,
): Promise<void> {
  const { OddSettings } = USER_TABLES;
  return db.transaction(async (tx) => {
    const stored = await getOddSetting(tx, type);
    // Every user starts with the two sets under these ids.
    const row: Record<string, SqlValue> = {
      ID: type + 1,
      ...stored,
      ...settings,
      ...(stored && { ID: stored.ID }),
      Type: type,
    };
    const named = OddSettings.columns.filter(({ name }) => row[name] !== undefined);
    const statement = insertRow({ ...OddSettings, columns: named }, USER_SCHEMA, 'INSERT OR REPLACE');
    await tx.executeSql(
      statement,
      named.map(({ name }) => row[name]),
    );
  });
}

import { insertRow, USER_SCHEMA, USER_TABLES } from '#protocol/schema/index';
import { type Row, type Sql } from '#app/platform/sqlite/sqlite.types';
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
    getTipsterPreferences,
  });

export function getOddSetting(sql: Sql, type: number): Promise<Row | null> {
  return getRow(sql, 'Select * from OddSettings where Type = ?', [type]);
}

export function getOddSettings(sql: Sql): Promise<Row[]> {
  return getRows(sql, 'Select * from OddSettings');
}

export function getOddsSetting(sql: Sql): Promise<Row | null> {
  return getRow(sql, Constants.SQL_GET_ODDS_TABLE_LATEST);
}

export function getOvernightOddSettings(sql: Sql, oddSettingsType: number): Promise<Row | null> {
  return getRow(sql, Constants.SQL_GET_ODD_SETTINGS, [oddSettingsType]);
}

/**
 * Stores the columns that `settings` names and leaves the others as they are. The row is written whole, so that a
 * device which lacks it gets all of it.
 */
export function updateOddSettings(db: Pick<Db, 'transaction'>, settings: Row, type: number): Promise<void> {
  const { OddSettings } = USER_TABLES;
  return db.transaction(async (tx) => {
    const stored = await getOddSetting(tx, type);
    // Every user starts with the two sets under these ids.
    const row: Row = {
      ID: type + 1,
      ...stored,
      ...settings,
      ...(stored && { ID: stored['ID'] }),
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

/** What the user thinks of tipsters. */
export function getTipsterPreferences(sql: Sql): Promise<Row[]> {
  return getRows(sql, Constants.SQL_TIPSTER_PREFERENCE);
}

import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { bind, type Db, getRows, getValue } from '#app/providers/data/connection/query';

/** Whom the user follows, and whom they do not want to see. */
export const tipsterPreferences = (db: Db) =>
  bind(db, { getTipsterPreferences, getTipsterPreference, storeTipsterPreference });

export interface TipsterPreference {
  Tipster: number;
  TipsterType: TIPSTER_FAV_TYPE;
  Seq: number;
}

export function getTipsterPreferences(sql: Sql): Promise<TipsterPreference[]> {
  return getRows(sql, 'SELECT * FROM TipsterPreference ORDER BY Seq');
}

export async function getTipsterPreference(sql: Sql, tipsterId: number): Promise<TIPSTER_FAV_TYPE> {
  const statement = 'SELECT TipsterType FROM TipsterPreference WHERE Tipster = ?';
  return (
    (await getValue<TIPSTER_FAV_TYPE>(sql, 'TipsterType', statement, [tipsterId])) ?? TIPSTER_FAV_TYPE.NORMAL
  );
}

/**
 * A tipster has one row, under their own id: two devices never mean different ones by it. Who changes their type goes
 * behind all others, so that favourites stand in the order in which they were chosen.
 */
export async function storeTipsterPreference(
  sql: Sql,
  tipsterId: number,
  type: TIPSTER_FAV_TYPE,
): Promise<void> {
  const statement = `
    REPLACE INTO TipsterPreference (Tipster, TipsterType, Seq)
    SELECT ?1, ?2, coalesce(
      (SELECT Seq FROM TipsterPreference WHERE Tipster = ?1 AND TipsterType = ?2),
      (SELECT MAX(Seq) + 1 FROM TipsterPreference),
      0)`;
  await sql.executeSql(statement, [tipsterId, type]);
}

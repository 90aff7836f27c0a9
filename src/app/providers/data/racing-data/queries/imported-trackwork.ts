import { TRACKWORK_TEXT_COLUMNS } from '#protocol/trackwork-text';
import { type Row, type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { bind, type Db } from '#app/providers/data/connection/query';

/** Training records that come as text and are written into the racing file. */
export const importedTrackwork = (db: Db) =>
  bind(db, { saveTrackwork, deleteExtractedTrackwork, deleteRepeatedTrackwork });

/** Stores all of the records or none. Never rejects: resolves with the failure, if there was one. */
export async function saveTrackwork(sql: Sql, rows: readonly Row[]): Promise<unknown> {
  if (!rows.length) return undefined;
  const group = `(${TRACKWORK_TEXT_COLUMNS.map(() => '?').join(', ')}, 1)`;
  const values = rows.flatMap((row) => TRACKWORK_TEXT_COLUMNS.map((name) => row[name]));
  try {
    await sql.executeSql(Constants.SQL_TRACKWORK_INSERT + rows.map(() => group).join(', '), values);
    return undefined;
  } catch (error) {
    console.error('[saveTrackwork] Insert Err: ', error);
    return error;
  }
}

export async function deleteExtractedTrackwork(sql: Sql, fromDate: string): Promise<void> {
  console.log('deleteExtractedTrackwork', fromDate);
  await sql.executeSql(Constants.SQL_DELETE_EXTRACTED_TRACKWORK, [fromDate]);
}

/** To be called once all are stored. */
export async function deleteRepeatedTrackwork(sql: Sql): Promise<void> {
  await sql.executeSql(Constants.SQL_DELETE_REPEATED_TRACKWORK);
}

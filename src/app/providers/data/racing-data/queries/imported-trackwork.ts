import { TRACKWORK_TEXT_COLUMNS } from '#protocol/trackwork-text';
import { type Sql, type SqlValue } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { bind, type Db } from '#app/providers/data/connection/query';

/** Trackwork that comes as text and is written into the racing file. */
export const importedTrackwork = (db: Db) =>
  bind(db, { saveTrackwork, deleteExtractedTrackwork, deleteRepeatedTrackwork });

/** The columns of one record. */
export type TrackworkText = Partial<Record<(typeof TRACKWORK_TEXT_COLUMNS)[number], SqlValue>>;

/** Stores all of the records or none. Never rejects: resolves with the failure, if there was one. */
export async function saveTrackwork(sql: Sql, rows: readonly TrackworkText[]): Promise<unknown> {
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

/** Those that the server has brought as well, and those that were read twice. To be called once all are stored. */
export async function deleteRepeatedTrackwork(sql: Sql): Promise<void> {
  await sql.executeSql(`
    DELETE FROM main.Trackwork WHERE IsExtracted = 1 AND EXISTS (
      SELECT 1 FROM main.Trackwork AS known
      WHERE known.HorseID = Trackwork.HorseID AND known.WorkoutDate = Trackwork.WorkoutDate
        AND known.WorkoutTypeID IS Trackwork.WorkoutTypeID
        AND (known.IsExtracted = 0 OR known.ID < Trackwork.ID))`);
}

import { TRACKWORK_TEXT_COLUMNS } from '#protocol/trackwork-text';
import { TRACKWORK_DB_NAME } from '#app/util/constants/database-names';

// Trackwork stands in the racing database and, while it is attached, in a file of its own. That one may repeat
// some of it, under numbers of its own.
const HERE = 'main.Trackwork';
const EVERYWHERE = `(
  SELECT * FROM main.Trackwork UNION ALL
  SELECT * FROM ${TRACKWORK_DB_NAME}.Trackwork AS Older WHERE NOT EXISTS (
    SELECT 1 FROM main.Trackwork AS Known WHERE Known.HorseID = Older.HorseID
      AND Known.WorkoutDate = Older.WorkoutDate AND Known.WorkoutTypeID IS Older.WorkoutTypeID)
)`;
const COUNT = 'SELECT COUNT(*) AS TrackworkCount FROM';
const OF_HORSE_BETWEEN = `WHERE HorseID = ? AND WorkoutDate >= ? AND WorkoutDate < DATE(?, '+1 day')`;

/** What a statement about trackwork reads, with the file of the older part or without it. */
export const trackworkSource = (hasTrackworkFile: boolean) => (hasTrackworkFile ? EVERYWHERE : HERE);

/** All trackwork of a horse. Binds the horse; further conditions follow with AND. */
export function SQL_TRACKWORK(): string {
  return `SELECT * FROM ${HERE} WHERE HorseID = ?`;
}

export function SQL_TRACKWORK_UNION(): string {
  return `SELECT * FROM ${EVERYWHERE} WHERE HorseID = ?`;
}

export function SQL_TRACKWORK_ORDER_BY(): string {
  return ' ORDER BY WorkoutDate DESC, ID';
}

/** Trackwork of a horse from a first to a last day. Binds horse, first and last day. */
export function SQL_NUM_OF_TRACKWORK_BY_DATE(): string {
  return `${COUNT} ${HERE} ${OF_HORSE_BETWEEN}`;
}

export function SQL_NUM_OF_TRACKWORK_UNION_BY_DATE(): string {
  return `${COUNT} ${EVERYWHERE} ${OF_HORSE_BETWEEN}`;
}

/** Trackwork of a horse up to a last day. Binds the horse and the day; the first day follows as a clause. */
export function SQL_TRACKWORK_BY_DATE(): string {
  return `SELECT * FROM ${HERE} WHERE HorseID = ? AND WorkoutDate < DATE(?, '+1 day')`;
}

export function SQL_TRACKWORK_UNION_BY_DATE(): string {
  return `SELECT * FROM ${EVERYWHERE} WHERE HorseID = ? AND WorkoutDate < DATE(?, '+1 day')`;
}

export function SQL_TRACKWORK_BY_DATE_END_DATE(): string {
  return ' AND WorkoutDate >= ?';
}

export function SQL_TRACKWORK_BY_DATE_ORDER_BY(): string {
  return ' ORDER BY WorkoutDate, ID';
}

/** Head of the insert of records that were read from a text file; one group of placeholders a record follows. */
export const SQL_TRACKWORK_INSERT = `INSERT INTO ${HERE} (${[...TRACKWORK_TEXT_COLUMNS, 'IsExtracted'].join(', ')}) VALUES `;

/** Binds the day from which on the records go. */
export const SQL_DELETE_EXTRACTED_TRACKWORK = `DELETE FROM ${HERE} WHERE IsExtracted = 1 AND WorkoutDate >= ?`;

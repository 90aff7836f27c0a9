import { rowIdOf } from '#protocol/row-ids';
import { insertRow, USER_SCHEMA, USER_TABLES } from '#protocol/schema/index';
import { type Sql, type SqlBatchItem } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { RACING_NOTES_CATEGORY, type RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';
import { findClientParam, storeParam } from './parameters';

/** Notes as earlier versions of the app kept them. They move once to the tables of today. */
export const earlierNotes = (db: Db) =>
  bind(db, { isMigrateUserNote, migrateUserNotesStartBlock, getUserNotes });

/** Whether a device of the user has moved them. */
export async function isMigrateUserNote(sql: Sql): Promise<boolean> {
  return (await findClientParam(sql, Constants.STORAGE_KEY_MIGRATE_USER_NOTE)) === 'true';
}

interface EarlierNote {
  ID: number;
  NotesTypeID: number;
  KeyType: RACING_NOTES_KEY_TYPE;
  Key: number;
  Notes: string | null;
  ColorType: number | null;
  LastUpdateTime: string | null;
  /** How many more of the ticks on it speak for the horse than against it; null without ticks. */
  Balance: number | null;
}

interface EarlierTick {
  UserNotesID: number;
  NotesOptionID: number;
  Checked: number;
}

/** All of them or none, and whether there were any. What was noted since stays, with the earlier words below it. */
export async function migrateUserNotesStartBlock(db: Db): Promise<boolean> {
  const [notes, ticks] = await Promise.all([
    getRows<EarlierNote>(db, EARLIER_NOTES),
    getRows<EarlierTick>(db, `SELECT * FROM ${USER_SCHEMA}.UserNotesOption`),
  ]);
  if (!notes.length) return false;
  await db.batch([
    ...notes.flatMap((note) => rowsOfToday(note, ticks)),
    ...storeParam('ClientParam', Constants.STORAGE_KEY_MIGRATE_USER_NOTE, 'true'),
  ]);
  return true;
}

function rowsOfToday(note: EarlierNote, ticks: readonly EarlierTick[]): SqlBatchItem[] {
  const { NotesTypeID, KeyType, Key, Notes, ColorType, LastUpdateTime, Balance } = note;
  const generalId = rowIdOf('GeneralNotes', KeyType, Key);
  const words = Notes ? [{ sql: ADD_WORDS, params: [generalId, KeyType, Key, Notes] }] : [];
  if (!ColorType && Balance === null) return words;
  const id = rowIdOf('NewUserNotes', KeyType, Key, NotesTypeID);
  const category = (Balance ?? 0) > 0 ? RACING_NOTES_CATEGORY.Pros : RACING_NOTES_CATEGORY.Cons;
  return [
    ...words,
    {
      sql: ADD_NOTE,
      params: [
        id, NotesTypeID, KeyType, Key, null, null, null, category, ColorType || null, LastUpdateTime, generalId, 1,
      ], // prettier-ignore
    },
    ...ticks
      .filter(({ UserNotesID }) => UserNotesID === note.ID)
      .map(({ NotesOptionID, Checked }) => ({
        sql: ADD_TICK,
        params: [rowIdOf('NewUserNotesOption', id, NotesOptionID), id, NotesOptionID, Checked, 1],
      })),
  ];
}

const EARLIER_NOTES = `
  SELECT Note.*, (
    SELECT SUM(CASE Category WHEN ${RACING_NOTES_CATEGORY.Pros} THEN 1 ELSE -1 END)
    FROM ${USER_SCHEMA}.UserNotesOption JOIN NotesOption Choice ON Choice.ID = NotesOptionID
    WHERE UserNotesID = Note.ID AND Checked = 1) AS Balance
  FROM ${USER_SCHEMA}.UserNotes Note ORDER BY Note.ID`;

const ADD_NOTE = insertRow(USER_TABLES.NewUserNotes, USER_SCHEMA, 'INSERT OR IGNORE');
const ADD_TICK = insertRow(USER_TABLES.NewUserNotesOption, USER_SCHEMA, 'INSERT OR IGNORE');
const ADD_WORDS = `
  INSERT INTO ${USER_SCHEMA}.GeneralNotes (ID, Type, TypeID, Notes) VALUES (?, ?, ?, ?)
  ON CONFLICT (ID) DO UPDATE SET Notes = ltrim(coalesce(Notes, '') || char(10) || excluded.Notes, char(10))`;

/** For whoever looks into a user's trouble: the earlier notes, to the console. */
export async function getUserNotes(sql: Sql): Promise<void> {
  for (const note of await getRows(sql, `SELECT * FROM ${USER_SCHEMA}.UserNotes`)) console.debug(note);
}

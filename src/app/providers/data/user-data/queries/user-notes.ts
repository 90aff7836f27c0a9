import { rowIdOf } from '#protocol/row-ids';
import { insertRow, type Table, USER_SCHEMA, USER_TABLES } from '#protocol/schema/index';
import { type GeneralNotes, type UserNotesSet, type UserNotesType } from '#app/model/racing-notes';
import { type Sql, type SqlBatchItem } from '#app/platform/sqlite/sqlite.types';
import { ConstantsUtil } from '#app/util/constants-util';
import { textOf } from '#app/util/constants/sql/names';
import {
  NOTE_TYPES_OF,
  RACING_NOTES_CATEGORY,
  type RACING_NOTES_KEY_TYPE,
  type ReminderColorType,
} from '#app/util/enums/notes';
import { raceNow } from '#app/util/helpers/clock';
import { dayAndTime } from '#app/util/helpers/dates';
import { bind, type Db, getRow, getRows, getValue, groupRows } from '#app/providers/data/connection/query';
import { wordsOfBoth } from '#app/providers/data/user-data/changes-to-server/rewritten-words';

/** What the user noted on the records of horses: for each record its words, and a colour and ticks of every kind. */
export const userNotes = (db: Db) =>
  bind(db, {
    getUserNotesSet,
    getNoteMarks,
    insertUpdateUserNotes,
    resetUserNotes,
    deleteUserNotes,
    deleteGeneralNotes,
  });

/** Complete also for a record without notes: with every kind of note that it can have, and with all that can be ticked. */
export async function getUserNotesSet(
  db: Db,
  keyType: RACING_NOTES_KEY_TYPE,
  key: number,
): Promise<UserNotesSet> {
  const record = [keyType, key];
  const types = ConstantsUtil.createNotesTypeArrayToText(NOTE_TYPES_OF[keyType]);
  const [general, notes, options] = await Promise.all([
    getRow<GeneralNotes>(db, 'SELECT * FROM GeneralNotes WHERE Type = ? AND TypeID = ?', record),
    getRows<Omit<UserNotesType, 'NotesOptionList' | 'FormattedLastUpdateTime'>>(db, notesOf(types), record),
    getRows<StoredOption>(db, optionsOf(types), record),
  ]);
  const optionsOfType = groupRows(options, 'NotesTypeID');
  const UserNoteTypes = notes.map((note): [string, UserNotesType] => [
    note.NotesTypeName.toLowerCase(),
    {
      ...note,
      FormattedLastUpdateTime: dayAndTime(note.LastUpdateTime),
      NotesOptionList: (optionsOfType.get(note.NotesTypeID) ?? []).map(({ NotesTypeID: _, ...option }) => ({
        ...option,
        bChecked: option.Checked === 1,
      })),
    },
  ]);
  const nothing = { ID: null, Type: keyType, TypeID: key, Notes: null, Recording: 0, RacingAlert: 0 };
  return { GeneralNotes: general ?? nothing, UserNoteTypes: Object.fromEntries(UserNoteTypes) };
}

interface StoredOption {
  NotesTypeID: number;
  NotesOptionID: number;
  NotesMsg: string;
  Category: RACING_NOTES_CATEGORY;
  Checked: number;
}

const ON_RECORD = 'Note.NotesTypeID = Kind.ID AND Note.KeyType = ?1 AND Note.Key = ?2';

const notesOf = (types: string) => `
  SELECT Kind.ID AS NotesTypeID, Kind.Type AS NotesTypeName, Note.ID AS UserNotesID, Note.ColorType, Note.Category,
    Note.LastUpdateTime
  FROM NotesType Kind LEFT JOIN NewUserNotes Note ON ${ON_RECORD}
  WHERE Kind.Type COLLATE NOCASE IN (${types}) ORDER BY Kind.ID`;

const optionsOf = (types: string) => `
  SELECT Choice.NotesTypeID, Choice.ID AS NotesOptionID, coalesce(${textOf('Choice.MsgID')}, '') AS NotesMsg,
    Choice.Category, coalesce(Ticked.Checked, 0) AS Checked
  FROM NotesType Kind JOIN NotesOption Choice ON Choice.NotesTypeID = Kind.ID
  LEFT JOIN NewUserNotes Note ON ${ON_RECORD}
  LEFT JOIN NewUserNotesOption Ticked ON Ticked.UserNotesID = Note.ID AND Ticked.NotesOptionID = Choice.ID
  WHERE Kind.Type COLLATE NOCASE IN (${types}) ORDER BY Choice.ID`;

export interface StoredMark {
  KeyType: RACING_NOTES_KEY_TYPE;
  Key: number;
  /** Null on the row that tells of words, memo and alert. */
  ColorType: ReminderColorType | null;
  Words: string;
  HasMemo: number;
  HasAlert: number;
}

/** Of every record with a note: a row for each kind of note on it, and one for what holds for it as a whole. */
export function getNoteMarks(sql: Sql): Promise<StoredMark[]> {
  const statement = `
    SELECT KeyType, Key, ColorType, '' AS Words, 0 AS HasMemo, 0 AS HasAlert FROM NewUserNotes
    UNION ALL
    SELECT Type, TypeID, NULL, coalesce(Notes, ''), coalesce(Recording, 0) <> 0, coalesce(RacingAlert, 0) <> 0
    FROM GeneralNotes`;
  return getRows(sql, statement);
}

/**
 * Stores the note of one record, all of it or nothing: words, memo and alert where they have changed (else null), the
 * kinds that have, and without a trace those that were cleared. What is as in `former`, the note as the user found it,
 * is not written: another device may have changed it since. Its words are joined with the user's, and `generalNotes` has
 * them afterwards.
 */
export async function insertUpdateUserNotes(
  db: Db,
  keyType: RACING_NOTES_KEY_TYPE,
  key: number,
  keyType2: RACING_NOTES_KEY_TYPE | undefined,
  key2: number | undefined,
  generalNotes: GeneralNotes | null,
  changedNotesType: readonly UserNotesType[],
  resetNotesType: readonly UserNotesType[] = [],
  former?: UserNotesSet,
): Promise<void> {
  const now = raceNow();
  const generalId = generalNotes?.ID ?? rowIdOf('GeneralNotes', keyType, key);
  const ids = changedNotesType.map(
    ({ UserNotesID, NotesTypeID }) => UserNotesID ?? rowIdOf('NewUserNotes', keyType, key, NotesTypeID),
  );
  const statements = (general: SqlBatchItem[]) => [
    ...resetNotesType.flatMap(deletionOf),
    ...general,
    ...changedNotesType.flatMap((type, i) => [
      // Before the row that they belong to: without a tick or a colour it would go again, on a device that gets it alone.
      ...type.NotesOptionList.map(({ NotesOptionID, Checked, bChecked }) => ({
        sql: insertOption(bChecked === (Checked === 1) ? 'INSERT OR IGNORE' : 'INSERT OR REPLACE'),
        params: [rowIdOf('NewUserNotesOption', ids[i]!, NotesOptionID), ids[i]!, NotesOptionID, bChecked, 0],
      })),
      {
        sql: storeNote(type.ColorType !== former?.UserNoteTypes[type.NotesTypeName.toLowerCase()]?.ColorType),
        params: [
          ids[i]!, type.NotesTypeID, keyType, key, keyType2, key2, null, categoryOf(type), type.ColorType, now,
          generalId, 0,
        ], // prettier-ignore
      },
    ]),
  ];
  const general = generalNotes && { ...generalNotes };
  // Nothing may come in between what is read and what is written.
  await db.transaction(async (tx) => {
    const found = former && { ...former.GeneralNotes };
    if (general && found && general.Notes !== found.Notes) {
      const stored = 'SELECT Notes FROM GeneralNotes WHERE ID = ?';
      const words = await getValue<string>(tx, 'Notes', stored, [generalId]);
      general.Notes = wordsOfBoth(found.Notes, words, general.Notes);
      found.Notes = words;
    }
    for (const { sql, params } of statements(general ? generalRow(general, generalId, found) : []))
      await tx.executeSql(sql, params);
  });
  if (general) Object.assign(generalNotes, general, { ID: saysNothing(general) ? null : generalId });
  changedNotesType.forEach((type, i) => {
    Object.assign(type, { UserNotesID: ids[i]!, Category: categoryOf(type), LastUpdateTime: now });
    for (const option of type.NotesOptionList) option.Checked = option.bChecked ? 1 : 0;
  });
  for (const type of resetNotesType) Object.assign(type, NOT_STORED);
}

const NOT_STORED = { UserNotesID: null, Category: null, LastUpdateTime: null, FormattedLastUpdateTime: '' };
const insertOption = (verb: string) => insertRow(USER_TABLES.NewUserNotesOption, USER_SCHEMA, verb);
const DELETE_GENERAL = 'DELETE FROM GeneralNotes WHERE ID = ?';

/** Of a row that is there already, only these columns change. */
const insertOrUpdate = (table: Table, columns: readonly string[]) =>
  `${insertRow(table, USER_SCHEMA)} ON CONFLICT (ID) DO UPDATE SET ${columns.map((name) => `${name} = excluded.${name}`)}`;

function storeNote(withColour: boolean): string {
  const [, ...columns] = USER_TABLES.NewUserNotes.columns.map(({ name }) => name);
  return insertOrUpdate(
    USER_TABLES.NewUserNotes,
    columns.filter((name) => withColour || name !== 'ColorType'),
  );
}

/** It speaks for the horse when more that is ticked does. */
function categoryOf({ NotesOptionList }: UserNotesType): RACING_NOTES_CATEGORY {
  const { Pros, Cons } = RACING_NOTES_CATEGORY;
  const count = (category: RACING_NOTES_CATEGORY) =>
    NotesOptionList.filter(({ Category, bChecked }) => bChecked && Category === category).length;
  return count(Pros) > count(Cons) ? Pros : Cons;
}

const saysNothing = ({ Notes, Recording, RacingAlert }: GeneralNotes) => !Notes && !Recording && !RacingAlert;

const NOTHING = { Notes: null, Recording: 0, RacingAlert: 0 };

/** Of a row in `GeneralNotes`. */
export const SAYS_NOTHING =
  "coalesce(Notes, '') = '' AND NOT coalesce(Recording, 0) AND NOT coalesce(RacingAlert, 0)";

/** The row goes as soon as nothing is in it. */
function generalRow(notes: GeneralNotes, id: number, former?: GeneralNotes): SqlBatchItem[] {
  const parts = Object.keys(NOTHING) as (keyof typeof NOTHING)[];
  const changed = parts.filter((part) => notes[part] !== former?.[part]);
  if (!changed.length) return [];
  const values = parts.map((part) => (changed.includes(part) && notes[part]) || NOTHING[part]);
  return [
    {
      sql: insertOrUpdate(USER_TABLES.GeneralNotes, changed),
      params: [id, notes.Type, notes.TypeID, ...values],
    },
    { sql: `${DELETE_GENERAL} AND ${SAYS_NOTHING}`, params: [id] },
  ];
}

const deletionOf = ({ UserNotesID }: Pick<UserNotesType, 'UserNotesID'>): SqlBatchItem[] =>
  UserNotesID === null
    ? []
    : [
        { sql: 'DELETE FROM NewUserNotesOption WHERE UserNotesID = ?', params: [UserNotesID] },
        { sql: 'DELETE FROM NewUserNotes WHERE ID = ?', params: [UserNotesID] },
      ];

/** Takes whole kinds of notes from their records, all of them or none. */
export async function resetUserNotes(
  db: Db,
  _generalNotes: GeneralNotes | null,
  notesTypes: readonly UserNotesType[],
): Promise<void> {
  await db.batch(notesTypes.flatMap(deletionOf));
  for (const type of notesTypes) Object.assign(type, NOT_STORED);
}

/** All that was noted on a record. */
export async function deleteUserNotes(
  db: Db,
  key: number,
  keyType: RACING_NOTES_KEY_TYPE,
  generalNotes: GeneralNotes,
  notesTypes: readonly UserNotesType[],
): Promise<void> {
  const id = generalNotes.ID ?? rowIdOf('GeneralNotes', keyType, key);
  await db.batch([...notesTypes.flatMap(deletionOf), { sql: DELETE_GENERAL, params: [id] }]);
  generalNotes.ID = null;
  for (const type of notesTypes) Object.assign(type, NOT_STORED);
}

/** Words, memo and alert of a record on which nothing else is noted any more; rejects while something is. */
export function deleteGeneralNotes(db: Db, { ID }: Pick<GeneralNotes, 'ID'>): Promise<void> {
  return db.transaction(async (tx) => {
    const remaining = 'SELECT COUNT(*) AS RemainingUserNotes FROM NewUserNotes WHERE GeneralNoteID = ?';
    if (await getValue<number>(tx, 'RemainingUserNotes', remaining, [ID]))
      throw new Error('REMAINING_NOTES_GREATER_THAN_ZERO');
    await tx.executeSql(DELETE_GENERAL, [ID]);
  });
}

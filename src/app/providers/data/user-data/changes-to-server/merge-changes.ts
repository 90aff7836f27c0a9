import { readRecordedStatement, type RecordedStatement, USER_TABLES } from '#protocol/schema/index';
import { SAYS_NOTHING } from '#app/providers/data/user-data/queries/user-notes';
import { ReminderColorType } from '#app/util/enums/notes';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { type ChangeRecord } from './change-records';

/**
 * Two devices of a member change one row while they cannot see each other: the words of a note on one, its alert on the
 * other. A change record holds the whole row, as it was and as it became. What is the same in both, the user did not
 * touch, and it is not written: so both changes are there in the end, and each part of a row is as it was last changed,
 * in the order of the server. Words that were changed on both are the business of `rewritten-words.ts`.
 */

type Change = Pick<ChangeRecord, 'ID' | 'Query' | 'RollBackAction'>;

/** What repeats a change here. Nothing when nothing was changed, or when the record may not run. */
export function repeat({ ID, Query, RollBackAction }: Change): string[] {
  return mayRun(ID, Query, RollBackAction) ? statementsFor(Query, RollBackAction) : [];
}

/** What takes a change back, and leaves what was changed in the row since. */
export function undo({ ID, Query, RollBackAction }: Change): string[] {
  return RollBackAction && mayRun(ID, Query, RollBackAction) ? statementsFor(RollBackAction, Query) : [];
}

/**
 * Whether what a record says may run here. Else it is passed over, and everything after it goes on: somebody may have
 * sent it to harm whoever shares the device.
 */
export function mayRun(id: number, ...texts: readonly (string | null)[]): boolean {
  const isAllowed = texts.every((text) => text === null || !!readRecordedStatement(text));
  if (!isAllowed) console.warn('[ClientDbRecord] refused', id);
  return isAllowed;
}

/** Whether two texts of records speak of the same row. */
export function areOfOneRow(...texts: [string, string]): boolean {
  const [one, other] = texts.map(readRecordedStatement);
  return !!one && !!other && one.table === other.table && keyOf(one) === keyOf(other);
}

/**
 * For whoever has repeated all changes there are: takes out notes of which nothing is left. The last of one can go in
 * two halves, on two devices.
 */
export const REMOVE_EMPTY_NOTES = [
  "UPDATE GeneralNotes SET Notes = NULL WHERE Notes = ''",
  `DELETE FROM GeneralNotes WHERE ${SAYS_NOTHING}`,
  `DELETE FROM NewUserNotes WHERE ColorType IS NULL AND coalesce(Notes, '') = ''
    AND NOT EXISTS (SELECT 1 FROM NewUserNotesOption WHERE UserNotesID = NewUserNotes.ID AND Checked = 1)`,
];

/** Columns that the user changes together, with what stands there as long as nothing is chosen, if there is such a thing. */
type Part = Readonly<Record<string, string | undefined>>;

/** Of the tables in which the parts of a row are changed one by one. All other columns make up one more part. */
const PARTS: Readonly<Record<string, readonly Part[]>> = {
  GeneralNotes: [{ Notes: 'NULL' }, { Recording: '0' }, { RacingAlert: '0' }],
  NewUserNotes: [{ ColorType: 'NULL' }],
  NewUserNotesOption: [{ Checked: '0' }],
  HorsePreferences: [{ Type: String(HORSE_FAV_TYPE.NORMAL), Color: '-1' }, { Seq: undefined }],
  OddSettings: USER_TABLES.OddSettings.columns.slice(2).map(({ name }) => ({ [name]: undefined })),
};

/** The editor picks it by itself for a new note. A colour that is there already was chosen. */
const YELLOW = String(ReminderColorType.Yellow);

/** `former` tells how the row was before, or that there was none; null when nobody knows. */
function statementsFor(text: string, former: string | null): string[] {
  const [row, before] = [
    readRecordedStatement(text)!,
    former === null ? null : readRecordedStatement(former),
  ];
  if (!before || row.table !== before.table || keyOf(row) !== keyOf(before)) return [text];
  if (row.isDeletion) return before.isDeletion ? [text] : deletion(text, before);
  const parts = partsOf(row);
  const touched = parts.filter((part) => Object.entries(part).some(hasChanged(row, before)));
  if (!touched.length && !before.isDeletion) return [];
  return row.table.name in PARTS ? [write(row, touched, before.isDeletion)] : [text];
}

const hasChanged =
  ({ values }: RecordedStatement, before: RecordedStatement) =>
  ([column, empty]: [string, string | undefined]): boolean =>
    before.isDeletion
      ? !isEmpty(values.get(column), empty)
      : values.get(column) !== before.values.get(column);

/** Leaves the other parts as they are. Where there is no row, nothing is chosen in them. */
function write({ table, values }: RecordedStatement, touched: readonly Part[], isNew: boolean): string {
  const changed = touched.flatMap((part) => Object.keys(part));
  const empty = Object.assign({}, ...(PARTS[table.name] ?? [])) as Part;
  const columns = [...values.keys()].map(quoted);
  const row = [...values].map(([column, value]) =>
    changed.includes(column) ? value : (empty[column] ?? value),
  );
  const update = changed.map((column) => {
    const value = `excluded.${quoted(column)}`;
    const givesWay = isNew && column === 'ColorType' && values.get(column) === YELLOW;
    return `${quoted(column)} = ${givesWay ? `coalesce(${quoted(column)}, ${value})` : value}`;
  });
  return (
    `INSERT INTO ${quoted(table.name)} (${columns.join(', ')}) VALUES (${row.join(', ')}) ` +
    `ON CONFLICT (${columns[0]}) DO ${update.length ? `UPDATE SET ${update.join(', ')}` : 'NOTHING'}`
  );
}

/** Of a note, only what stood in it goes; what is left of it stays, until nothing is. */
function deletion(text: string, before: RecordedStatement): string[] {
  const { name } = before.table;
  if (name === 'NewUserNotesOption')
    return [isEmpty(before.values.get('Checked'), '0') ? `${text} AND NOT coalesce(Checked, 0)` : text];
  if (name !== 'GeneralNotes' && name !== 'NewUserNotes') return [text];
  const cleared = PARTS[name]!.flatMap((part) => Object.entries(part))
    .filter(([column, empty]) => !isEmpty(before.values.get(column), empty))
    .map(([column, empty]) => `${quoted(column)} = ${empty}`);
  const [key] = before.values.keys();
  return cleared.length
    ? [`UPDATE ${quoted(name)} SET ${cleared.join(', ')} WHERE ${quoted(key!)} = ${keyOf(before)}`]
    : [];
}

/** The parts of the row, as far as the text names their columns. */
function partsOf({ table, values }: RecordedStatement): Part[] {
  const own = (PARTS[table.name] ?? []).map((part) =>
    Object.fromEntries(Object.entries(part).filter(([column]) => values.has(column))),
  );
  const [, ...columns] = values.keys();
  const others = columns.filter((column) => !own.some((part) => column in part));
  return [...own, Object.fromEntries(others.map((column) => [column, undefined]))];
}

const isEmpty = (value: string | undefined, empty: string | undefined) =>
  empty !== undefined && (value === undefined || [empty, 'NULL', "''"].includes(value));
const keyOf = ({ values }: RecordedStatement) => values.values().next().value;
const quoted = (name: string) => `\`${name}\``;

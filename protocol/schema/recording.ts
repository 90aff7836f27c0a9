import type { Table } from './table';
import { USER_TABLES } from './user';

/**
 * The triggers that write down every change of the user's data as one statement that repeats it on
 * another device and one that undoes it. They live in the user's file and write to it alone: a lasting
 * trigger cannot reach another attached file, so the user's id comes from the file's own `Param`.
 */
export const RECORDED_TABLES: readonly Table[] = [
  USER_TABLES.ClientParam,
  USER_TABLES.HorsePreferences,
  USER_TABLES.OddSettings,
  USER_TABLES.NewUserNotes,
  USER_TABLES.NewUserNotesOption,
  USER_TABLES.GeneralNotes,
  USER_TABLES.FinesseSetting,
  USER_TABLES.FinesseReaction,
  USER_TABLES.TipsterPreference,
  USER_TABLES.ClientHorseSetting,
];

/** The row of the user file's `Param` that names its owner; every change record carries the value. */
export const OWNER_PARAM = 'UserID';

/**
 * Whoever replays records from elsewhere switches recording off first and on again last, inside the
 * same transaction: a failure or a killed app then leaves the switch as it was.
 */
export const switchRecording = (enabled: boolean, schema = 'main'): string =>
  `UPDATE ${schema}.RecordingSwitch SET Enabled = ${enabled ? 1 : 0}`;

export function recordingTriggers(schema = 'main'): string[] {
  return RECORDED_TABLES.flatMap((table) => triggersOf(table, schema));
}

/** For a table that has got new columns: the triggers name them all, and are then made anew. */
export function dropTriggers(table: Table, schema = 'main'): string[] {
  return EVENTS.map((event) => `DROP TRIGGER IF EXISTS ${schema}.Record${table.name}${event}`);
}

const EVENTS = ['Former', 'Insert', 'Update', 'Delete'] as const;

function triggersOf(table: Table, schema: string): string[] {
  const key = table.columns[0].name;
  const oldRow = replayOf(table, 'OLD');
  const newRow = replayOf(table, 'NEW');
  const deletionOf = (row: string) =>
    `${literal(`DELETE FROM \`${table.name}\` WHERE \`${key}\` = `)} || quote(${row}.\`${key}\`)`;

  const trigger = (name: (typeof EVENTS)[number], event: string, body: string) =>
    `CREATE TRIGGER IF NOT EXISTS ${schema}.Record${table.name}${name} ${event} ON ${table.name} ` +
    `WHEN NOT EXISTS (SELECT 1 FROM RecordingSwitch WHERE Enabled = 0) BEGIN ${body}; END`;
  const record = (query: string, rollBack: string) =>
    `INSERT INTO ClientDbRecord (UserID, Query, Date, RollBackAction) VALUES (` +
    `(SELECT Value FROM Param WHERE Name = ${literal(OWNER_PARAM)}), ${query}, datetime('now', 'localtime'), ${rollBack})`;

  // An INSERT OR REPLACE removes the former row without a word to the delete trigger. What it was is
  // kept for the moment between the two insert triggers, else undoing the change would lose it.
  const former = `(SELECT ${replayOf(table)} FROM ${table.name} WHERE ${clashes(table)} LIMIT 1)`;
  return [
    trigger('Former', 'BEFORE INSERT', `UPDATE RecordingSwitch SET Replaced = ${former}`),
    trigger(
      'Insert',
      'AFTER INSERT',
      record(newRow, `coalesce((SELECT Replaced FROM RecordingSwitch), ${deletionOf('NEW')})`),
    ),
    trigger('Update', 'AFTER UPDATE', record(newRow, oldRow)),
    trigger('Delete', 'AFTER DELETE', record(deletionOf('OLD'), oldRow)),
  ];
}

/** SQL that yields the text of an insert-or-replace of the whole row. */
function replayOf(table: Table, row?: 'OLD' | 'NEW'): string {
  const names = table.columns.map(({ name }) => `\`${name}\``);
  const values = names.map((name) => `quote(${row ? `${row}.` : ''}${name})`).join(` || ', ' || `);
  return `${literal(`INSERT OR REPLACE INTO \`${table.name}\` (${names.join(', ')}) VALUES (`)} || ${values} || ')'`;
}

/** The rows that the new one would push out: those with its key, or with its value in a unique column. */
function clashes(table: Table): string {
  return table.columns
    .filter(({ definition }) => /PRIMARY KEY|UNIQUE/.test(definition))
    .map(({ name }) => `\`${name}\` = NEW.\`${name}\``)
    .join(' OR ');
}

const literal = (text: string) => `'${text.replace(/'/g, "''")}'`;

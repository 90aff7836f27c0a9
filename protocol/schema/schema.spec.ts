/*
 * Runs the schema's statements against real SQLite files and checks what the database then does by
 * itself. Each test works in a fresh temporary folder, and connections made by `file` gather in
 * `open` so that they are closed before the folder is deleted. `device` pairs a racing file with
 * an attached user file; the change-record tests replay one pair's recorded SQL on another, or
 * roll it back. The rest binds the numbered statements and looks for clashing row ids.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Database } from 'node-sqlite3-wasm';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { rowIdOf } from '../row-ids';
import { ClientDbLogsPredefinedSQLs, RACING_STATEMENTS, clientParameters } from '../statements';
import {
  RECORDED_TABLES,
  USER_SCHEMA,
  USER_TABLES,
  localFileStatements,
  racingFileStatements,
  switchRecording,
  trackworkFileStatements,
  userFileStatements,
} from './index';

let folder: string;
let open: Database[];

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'schema-'));
  open = [];
});
afterEach(() => {
  open.forEach((db) => db.close());
  rmSync(folder, { recursive: true });
});

function file(name: string, statements: string[]): Database {
  const db = new Database(join(folder, name));
  open.push(db);
  statements.forEach((sql) => db.exec(sql));
  return db;
}

/** A racing connection with the user's file attached, as the app has it. */
function device(name: string): Database {
  const user = join(folder, `${name}-user.db`);
  file(`${name}-user.db`, userFileStatements()).exec(
    `INSERT INTO Param (Name, Value) VALUES ('UserID', '77')`,
  );
  // Taken off `open` as it is closed, or the clean-up would close it a second time.
  open.pop()?.close();
  const db = file(`${name}.db`, racingFileStatements());
  db.exec(`ATTACH '${user}' AS ${USER_SCHEMA}`);
  return db;
}

const userRows = (db: Database) =>
  RECORDED_TABLES.map(({ name }) => db.all(`SELECT * FROM ${USER_SCHEMA}.${name} ORDER BY 1`));
const records = (db: Database) => db.all('SELECT * FROM ClientDbRecord ORDER BY ID');

describe('the files', () => {
  it('take their statements twice and stay sound', () => {
    // Doubling the list runs each statement on a file that already holds its result, so one that
    // cannot bear repetition throws here.
    for (const statements of [
      racingFileStatements(),
      userFileStatements(),
      localFileStatements(),
      trackworkFileStatements(),
    ]) {
      const db = file(`${open.length}.db`, [...statements, ...statements]);
      expect(db.get('PRAGMA quick_check')).toEqual({ quick_check: 'ok' });
    }
  });

  it('share no table but Param between the racing file and the user file', () => {
    const db = device('a');
    // SQLite lists its own `sqlite_sequence` as a table too, and the user file has one because of
    // AUTOINCREMENT. A racing table declared that way would turn up here beside `Param`.
    const shared = db.all(
      `SELECT name FROM main.sqlite_master JOIN ${USER_SCHEMA}.sqlite_master AS user USING (name, type) WHERE type = 'table'`,
    );
    expect(shared.map(({ name }) => name)).toEqual(['Param']);
    expect(Object.keys(USER_TABLES).length).toBeGreaterThanOrEqual(17);
  });
});

it('mends a user file through the connection that it is attached to', () => {
  const db = device('a');
  for (const table of ['FinesseSetting', 'OddSettings', 'ClientDbRecord'])
    db.exec(`DROP TABLE ${USER_SCHEMA}.${table}`);
  userFileStatements(USER_SCHEMA).forEach((sql) => db.exec(sql));
  db.exec('INSERT INTO FinesseSetting (AlertID, Weight) VALUES (3, 2)');
  // Exactly one record: the new insert is recorded again, while refilling `OddSettings` with its
  // two rows left none.
  expect(records(db)).toMatchObject([{ UserID: '77' }]);
  expect(db.all('SELECT Type FROM OddSettings ORDER BY Type')).toEqual([{ Type: 0 }, { Type: 1 }]);
});

describe('change records', () => {
  // Order matters, as later edits work on rows that earlier ones left: `view` is inserted and then
  // replaced, preference 2 inserted and then deleted. The last upsert finds its row present and so
  // takes the update branch.
  const edits = [
    `INSERT INTO GeneralNotes (ID, Type, TypeID, Notes) VALUES (${rowIdOf('GeneralNotes', 0, 5)}, 0, 5, 'it''s "slow" -- ? \n 慢步出閘 🐎')`,
    `UPDATE GeneralNotes SET RacingAlert = 1, Recording = NULL`,
    `UPDATE OddSettings SET OddDec = 45, AllUpAlertWMinBetAmount = 7 WHERE Type = 1`,
    `INSERT INTO ClientParam (Name, Value) VALUES ('order', '1,2:3')`,
    `INSERT INTO ClientParam (Name, Value) VALUES ('view', '1')`,
    `INSERT OR REPLACE INTO ClientParam (Name, Value) VALUES ('view', '2')`,
    `INSERT INTO HorsePreferences (ID, RaceID, HorseID, Type, Seq, Color) VALUES (1, 9, 3, 0, 0, 2), (2, 9, 4, 2, 1, -1)`,
    `INSERT OR REPLACE INTO HorsePreferences (ID, RaceID, HorseID, Type, Seq, Color) VALUES (1, 9, 3, 0, 0, 5)`,
    `DELETE FROM HorsePreferences WHERE ID = 2`,
    `INSERT INTO FinesseSetting (AlertID, Weight) VALUES (12, 2) ON CONFLICT (AlertID) DO UPDATE SET Weight = 2`,
    `INSERT INTO FinesseSetting (AlertID, Weight) VALUES (12, 0) ON CONFLICT (AlertID) DO UPDATE SET Weight = 0`,
  ];

  it('repeat every change on another device, once or twice, and are not recorded there', () => {
    const [here, there] = [device('here'), device('there')];
    edits.forEach((sql) => here.exec(sql));
    expect(new Set(records(here).map(({ UserID }) => UserID))).toEqual(new Set(['77']));

    // The second round replays onto rows that are already there and must leave them unchanged.
    for (let round = 0; round < 2; round++) {
      there.exec(switchRecording(false, USER_SCHEMA));
      records(here).forEach(({ Query }) => there.exec(Query as string));
      there.exec(switchRecording(true, USER_SCHEMA));
      // Ids are compared too. `ClientParam` draws a random id when none is given, so the rows
      // match only if the record carries the id drawn on the first device.
      expect(userRows(there)).toEqual(userRows(here));
    }
    expect(records(there)).toEqual([]);
    there.exec(`UPDATE ClientParam SET Value = 'x' WHERE Name = 'view'`);
    expect(records(there)).toHaveLength(1);
  });

  it('undo every change, the newest first, back to the very rows before', () => {
    const db = device('a');
    const states = edits.map((sql) => {
      const before = { rows: userRows(db), last: records(db).length };
      db.exec(sql);
      return before;
    });
    const undo = records(db);
    // Rollbacks are writes as well; with recording on they would add records of their own.
    db.exec(switchRecording(false, USER_SCHEMA));
    for (const { rows, last } of states.reverse()) {
      // `last` is the number of records before the edit, and one edit may write several. If three
      // existed before a two-row insert, the fifth and the fourth are popped and run, and three
      // remain.
      while (undo.length > last) db.exec(undo.pop()?.['RollBackAction'] as string);
      expect(userRows(db)).toEqual(rows);
    }
  });
});

describe('numbered statements', () => {
  it('are accepted by the files they are for, with the parameters they announce', () => {
    const db = device('a');
    for (const { SQL, NumOfParameters } of [...ClientDbLogsPredefinedSQLs, ...RACING_STATEMENTS]) {
      expect(() => db.run(SQL, Array(NumOfParameters).fill(1)), SQL).not.toThrow();
    }
  });

  it.each([
    ['six', [0, 5, 'new', 1, 0, 8]],
    ['seven', [0, 5, 'new', 1, 0, null, 8]],
  ])('change a general note that comes with %s parameters', (_, params) => {
    const db = device('a');
    db.exec(`INSERT INTO GeneralNotes (ID, Notes) VALUES (8, 'old'), (9, 'other')`);
    // With seven values the null at index 5 is dropped, which leaves 0, 5, 'new', 1, 0, 8. Bound
    // as they came, the null would land on `ID = ?`, which matches no row.
    db.run(ClientDbLogsPredefinedSQLs[5].SQL, clientParameters(5, params));
    expect(db.all('SELECT Notes FROM GeneralNotes ORDER BY ID')).toEqual([
      { Notes: 'new' },
      { Notes: 'other' },
    ]);
  });
});

it('gives different things different row ids', () => {
  const ids = new Set<number>();
  for (let race = 1; race <= 300; race++) {
    for (let horse = 1; horse <= 300; horse++) ids.add(rowIdOf('HorsePreferences', race, horse));
  }
  expect(ids.size).toBe(90_000);
  // The bound equals the range of the random ids in `ClientParam`, 281474976710656, and is small
  // enough for a JavaScript number to hold exactly.
  expect(Math.max(...ids)).toBeLessThanOrEqual(2 ** 48);
});

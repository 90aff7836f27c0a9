/*
 * Drives the bridge through its public calls on Node, from single statements and transactions to
 * imports and lost files. Each test starts with a fresh bridge and an open Racing.db, whose UNIQUE
 * horse names make a second insert of the same name an easy failure. Tests about files also look
 * into `bridge.folder` or damage what lies there, where a database is stored under its name, a dot
 * and a number.
 */
import { createHash } from 'node:crypto';
import { readFileSync, readdirSync, writeFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { SqlConnection, SqlImportCheck, SqlResultSet } from './sqlite.types';
import { NodeSqliteBridge } from './testing/node-sqlite-bridge';

let bridge: NodeSqliteBridge;
let racing: SqlConnection;

beforeEach(async () => {
  bridge = new NodeSqliteBridge();
  racing = await bridge.open({ name: 'Racing.db' });
  await racing.executeSql('CREATE TABLE Horse (ID INTEGER PRIMARY KEY, Name TEXT UNIQUE)');
});

afterEach(() => {
  vi.useRealTimers();
  bridge.dispose();
});

const rowsOf = ({ rows }: SqlResultSet) => Array.from({ length: rows.length }, (_, i) => rows.item(i));
const names = async () =>
  rowsOf(await racing.executeSql('SELECT Name FROM Horse ORDER BY ID')).map((r) => r['Name']);
const add = (name: string) => ({ sql: 'INSERT INTO Horse (Name) VALUES (?)', params: [name] });

it('gives rows as records that a query may add to', async () => {
  const { rowsAffected, insertId } = await racing.executeSql(add('星火').sql, ['星火']);
  expect({ rowsAffected, insertId }).toEqual({ rowsAffected: 1, insertId: 1 });
  const { rows } = await racing.executeSql('SELECT ID, Name, ? AS Fast, ? AS Gone FROM Horse', [
    true,
    undefined,
  ]);
  // The second `item(0)` must give the same object, or the added field would be lost. SQLite has
  // no booleans and no undefined, so `true` comes back as 1 and `undefined` as null.
  rows.item(0)['DisplayName'] = '1 星火';
  expect(rows.item(0)).toEqual({ ID: 1, Name: '星火', Fast: 1, Gone: null, DisplayName: '1 星火' });
});

// The first word does not settle it: WITH can lead a SELECT as well as a DELETE or REPLACE, and a
// write sent twice could take effect twice.
it.each([
  ['SELECT Name FROM Horse', true],
  ["\n  WITH Named AS (\n SELECT replace(Name, 'A', 'B') Name FROM Horse)\n SELECT * FROM Named", true],
  ['WITH Old AS (SELECT ID FROM Horse)\nDELETE FROM Horse WHERE ID IN Old', false],
  ["with New(Name) AS (VALUES ('A')) replace INTO Horse (Name) SELECT Name FROM New", false],
  ["UPDATE Horse SET Name = 'A'", false],
])('has %j run again after the files were lost: %s', async (sql, isRepeated) => {
  // Set up after `beforeEach`, whose own `open` goes through `retry` as well and would be counted.
  const retry = vi.spyOn(bridge['link'], 'retry');
  await racing.executeSql(sql);
  expect(retry).toHaveBeenCalledTimes(Number(isRepeated));
});

it('keeps other writers out of a transaction, and rolls back only its own', async () => {
  const failing = racing.transaction(async (tx) => {
    await tx.executeSql(add('A').sql, ['A']);
    await new Promise((resolve) => setTimeout(resolve, 5));
    await tx.executeSql(add('B').sql, ['B']);
    throw new Error('changed my mind');
  });
  // Asked for while the pause holds the transaction open. Were C let in between A and B, the
  // rollback would take it along.
  const other = racing.executeSql(add('C').sql, ['C']);
  await expect(failing).rejects.toThrow('changed my mind');
  await other;
  expect(await names()).toEqual(['C']);
});

it('gives up a transaction that waits for itself', async () => {
  vi.useFakeTimers();
  // The inner statement uses the connection instead of a `tx`, so it waits for the transaction,
  // which in turn waits for it.
  const stuck = racing.transaction(() => racing.executeSql(add('A').sql, ['A']));
  // The expectation is attached before the clock moves, so the rejection finds a handler when it
  // comes.
  const outcome = expect(stuck).rejects.toMatchObject({ reason: 'busy' });
  await vi.advanceTimersByTimeAsync(10_000);
  await outcome;
});

it('goes on past a failed step of a batch only when its owner says so', async () => {
  // The second A breaks the UNIQUE rule. Without `onError`, or when it returns true, the whole
  // batch is undone; false skips just that step.
  const batch = (onError?: () => boolean) => racing.batch([add('A'), { ...add('A'), onError }, add('B')]);
  await expect(batch()).rejects.toMatchObject({ reason: 'constraint' });
  await expect(batch(() => true)).rejects.toMatchObject({ reason: 'constraint' });
  expect(await names()).toEqual([]);
  // B gets ID 2: the failed A used up no number, and the two batches undone before left no rows
  // behind.
  expect(await batch(() => false)).toMatchObject([
    { rowsAffected: 1 },
    { reason: 'constraint' },
    { insertId: 2 },
  ]);
  expect(await names()).toEqual(['A', 'B']);
});

it('refuses statements that would end a transaction behind its back', async () => {
  // `onError` lets the batch go on past the refused COMMIT, and the missing table then makes it
  // fail. Had the COMMIT run, A would have outlived the rollback.
  const log = [add('A'), { sql: 'COMMIT', onError: () => false }, { sql: 'INSERT INTO Nothing VALUES (1)' }];
  await expect(racing.batch(log)).rejects.toMatchObject({ reason: 'statement' });
  expect(await names()).toEqual([]);
});

it('attaches a file by its name, but never creates one that way', async () => {
  const attach = "ATTACH DATABASE 'User.db' AS User";
  await expect(racing.executeSql(attach)).rejects.toMatchObject({ reason: 'missing' });
  // Opening creates the file and closing leaves it there, so the same ATTACH now succeeds.
  await (await bridge.open({ name: 'User.db' })).close();
  await racing.executeSql(attach);
  await racing.executeSql('CREATE TABLE User.Note (Text)');
  await expect(bridge.delete('User.db')).rejects.toMatchObject({ reason: 'busy' });
  await racing.executeSql("DETACH DATABASE 'User'");
  await bridge.delete('User.db');
  expect(await bridge.list()).toEqual(['Racing.db']);
});

it('puts an imported file in place under open connections and their attachments', async () => {
  const user = await bridge.open({ name: 'User.db' });
  await user.executeSql('CREATE TABLE Note (Text)');
  await racing.executeSql("ATTACH DATABASE 'User.db' AS User");
  await racing.executeSql(add('old').sql, ['old']);
  const file = await bridge.export('Racing.db');
  // Empties the table after the export, so that 'old' can come back from the imported file alone.
  await racing.executeSql('DELETE FROM Horse');

  // The cuts at 7 and 5000 bytes follow no structure of the file: the pieces have to be joined in
  // order, without a gap.
  const pieces = [file.slice(0, 7), file.slice(7, 5000), file.slice(5000)];
  const sha256 = createHash('sha256').update(file).digest('hex');
  await bridge.import('Racing.db', pieces, { length: file.length, sha256 });
  expect(await names()).toEqual(['old']);
  await racing.executeSql("INSERT INTO User.Note VALUES ('still attached')");
  expect((await user.executeSql('SELECT * FROM Note')).rows.length).toBe(1);
  // The pattern wants a digit at the end, which leaves journals out. A single match shows that the
  // replaced file is gone.
  expect(readdirSync(bridge.folder).filter((name) => /^Racing.*\d$/.test(name))).toHaveLength(1);
});

// An empty check announces nothing, so the first and last case must be caught by the content
// itself. The two between send a sound file that differs from its announcement by one byte of
// length or by its hash.
it.each<[string, (file: Uint8Array) => Uint8Array, (file: Uint8Array) => SqlImportCheck]>([
  ['cut short', (file) => file.slice(0, 4096), () => ({})],
  ['shorter than announced', (file) => file, (file) => ({ length: file.length + 1 })],
  ['another than announced', (file) => file, (file) => ({ length: file.length, sha256: 'ab' })],
  ['no database', () => new Uint8Array(8192).fill(7), () => ({})],
])('keeps the old file when the new one is %s', async (_, spoil, checkOf) => {
  await racing.executeSql(add('kept').sql, ['kept']);
  const file = await bridge.export('Racing.db');
  const importing = bridge.import('Racing.db', [spoil(file)], checkOf(file));
  await expect(importing).rejects.toMatchObject({ reason: 'corrupt' });
  expect(await names()).toEqual(['kept']);
});

it('keeps the old file when the download breaks off', async () => {
  await racing.executeSql(add('kept').sql, ['kept']);
  const broken = async function* () {
    // Two full chunks of 1 MiB, so part of the file is already with the engine when the error
    // comes.
    yield new Uint8Array(1 << 21);
    throw new Error('offline');
  };
  await expect(bridge.import('Racing.db', broken())).rejects.toThrow('offline');
  expect(await names()).toEqual(['kept']);
});

it('finds every file again after a crash in the middle of an import, even without its registry', async () => {
  await racing.executeSql(add('kept').sql, ['kept']);
  const [live] = readdirSync(bridge.folder).filter((name) => /^Racing.*\d$/.test(name));
  const copy = readFileSync(`${bridge.folder}/${live}`);
  // A cut copy with a higher number than the live file, as a crash might leave it. The search for
  // a sound file starts at the highest number, so it must reject this one and go on to the older.
  writeFileSync(`${bridge.folder}/Racing.db.99`, copy.subarray(0, 5000));
  writeFileSync(`${bridge.folder}/registry`, 'x'.repeat(5000));
  const next = new NodeSqliteBridge(bridge.folder);
  // `names` reads through `racing`, which therefore has to be the connection of the second bridge.
  racing = await next.open({ name: 'Racing.db' });
  expect(await names()).toEqual(['kept']);
  next.dispose();
});

it('tells a damaged file apart from other failures when it is opened', async () => {
  await racing.close();
  const [live] = readdirSync(bridge.folder).filter((name) => /^Racing.*\d$/.test(name));
  writeFileSync(`${bridge.folder}/${live}`, 'x'.repeat(5000));
  await expect(bridge.open({ name: 'Racing.db' })).rejects.toMatchObject({ reason: 'corrupt' });
  // The failed open left no connection behind that would make the file busy, and its name is still
  // registered. Once it is deleted, the next open starts a new file.
  await bridge.delete('Racing.db');
  await bridge.open({ name: 'Racing.db' });
});

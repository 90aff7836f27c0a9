/*
 * Replays the server's change log into the racing file of a started test app and checks the rows,
 * the stored position and the notices that result. Entries arrive in one of two ways: a test
 * publishes them on the test server and calls loadDbLog, or hands them straight to loadDbLogData,
 * which needs no server. Before each test the file is downloaded and replayed once, so what a test
 * publishes is all that is new. The variables app and db are shared by the helpers, and a
 * simulated restart puts a new db in place.
 */
import { closeSync, openSync, readdirSync, writeSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { RACING_FILE } from '#protocol/schema/index';
import { racingOrdinal } from '#protocol/statements';
import { Constants } from '#app/util/constants';
import { valueOf } from '#app/providers/data/testing/sample-db';
import { startTestApp, type TestApp } from '#app/providers/data/testing/test-app';
import { placeUserFile } from '#app/providers/data/user-data/user-file/whose-file';
import { FIRST_ENTRIES } from './replay-entries';

let app: TestApp;
let db: TestApp['db'];

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  app = await startTestApp();
  await placeUserFile(app.bridge, String(app.stored.get(Constants.STORAGE_KEY_USER_ID)));
  db = app.db;
  await db.download();
  // The season's own second entry names a horse by three values, which no statement takes.
  await db.loadDbLog('first');
  // Emptied in place, because the app goes on writing to this same array. Without it the failure
  // from the first replay would show up in the tests that compare the whole log.
  app.logged.length = 0;
});

afterEach(async () => {
  vi.restoreAllMocks();
  await app.dispose();
});

/**
 * A plain string becomes a mode 0 entry, whose text runs as it stands. A pair becomes a mode 1
 * entry: the number picks a statement from the list, and the text holds its parameters.
 */
function publish(...queries: (string | [ordinal: number, parameters: string])[]): void {
  const { season } = app.running.server;
  const entries = queries.map((entry) =>
    typeof entry === 'string'
      ? { mode: 0, ordinal: 0, query: entry }
      : { mode: 1, ordinal: entry[0], query: entry[1] },
  );
  season.db.transaction(() => season.append(entries));
}

const nameOf = async (id: number) =>
  (await db.executeSql('SELECT EN FROM Message WHERE ID = ?', [id])).rows.item(0)?.['EN'];
const rename = (name: string) => `UPDATE Message SET EN = '${name}' WHERE ID = 1`;
/**
 * The position is stored as text, so it is turned into a number before it is compared with the
 * server's last id.
 */
const position = async () => Number(await db.getParam('ClientDbLog.MaxID'));
const lastEntry = () => app.running.server.season.maxLogId();

it('applies what the server has published and remembers the last entry', async () => {
  // Only the bare words are translated: the parameters become 9, the quoted text unchanged, null
  // and "EN". The quoted text contains NULL, EN and escaped quotes to show that data is left
  // alone.
  publish(rename('Spring Cup'), [racingOrdinal('Message'), '[9,"NULL, EN, \\"x\\"",NULL,EN]']);
  const end = vi.fn();
  expect(await db.loadDbLog('second', true, end)).toBe(true);
  expect(end.mock.calls).toEqual([[{ type: 'end', hasUpdate: true, fullDbUpdate: false, isCurrent: true }]]);
  expect(await nameOf(1)).toBe('Spring Cup');
  const texts = await db.executeSql('SELECT * FROM Message WHERE ID = 9');
  expect(texts.rows.item(0)).toEqual({ ID: 9, ZH_TW: 'NULL, EN, "x"', ZH_CN: null, EN: 'EN' });
  expect(await position()).toBe(lastEntry());
  // Nothing was published since, so every entry is filtered out by its id and the replay reports
  // no change.
  expect(await db.loadDbLog('third')).toBe(false);
});

// Each failing statement is answered by its own onError, which returns false, so the rest of the
// transaction goes on. The column and the table that exist already count as done and are not
// reported.
it('skips and reports an entry that fails, and takes what is there already for done', async () => {
  publish(
    'INSERT INTO Nowhere VALUES (1)',
    'ALTER TABLE Race ADD COLUMN RaceNum INTEGER',
    'CREATE TABLE Race (ID)',
    rename('Spring Cup'),
  );
  await db.loadDbLog('second');
  expect(await nameOf(1)).toBe('Spring Cup');
  // The first replay ended at entry 2, so the first one published here has id 3. The exact
  // comparison of the log below also proves that the two tolerated errors stayed out of it.
  const failure = expect.stringMatching(/^ROWID:3:.*Nowhere$/);
  expect(app.logged).toEqual([failure]);
  // For the installation's own users, whose errors are reported.
  expect(app.published).toContainEqual(['db:executeLogErrorOccured', failure]);
  // The position moves past the failed entry too, so it is not tried again with the next replay.
  expect(await position()).toBe(lastEntry());
});

// Without the row the position reads as -1, so entry 900 counts as new. Storing the place must
// then insert a row, since an update alone would change nothing.
it('creates the row of the position when a file lacks it', async () => {
  await db.executeSql("DELETE FROM Param WHERE Name = 'ClientDbLog.MaxID'");
  await db.loadDbLogData([{ id: 900, mode: 0, ordinal: 0, query: rename('Spring Cup') }]);
  expect(await position()).toBe(900);
});

it('leaves nothing of a batch behind when its position cannot be stored', async () => {
  // The trigger lets the entry succeed and makes the storing of the position fail. Both are in one
  // transaction, so the new name has to vanish with it.
  await db.executeSql("CREATE TRIGGER Full BEFORE UPDATE ON Param BEGIN SELECT RAISE(ABORT, 'no'); END");
  const before = await position();
  const entries = [{ id: 900, mode: 0, ordinal: 0, query: rename('Spring Cup') }];
  expect(await db.loadDbLogData(entries)).toMatchObject({ hasError: true, hasUpdate: false, maxID: before });
  expect(await nameOf(1)).toBe('Winter Cup');
  await db.executeSql('DROP TRIGGER Full');
  // The same entries go through now, because the stored position never reached 900.
  expect(await db.loadDbLogData(entries)).toMatchObject({ hasError: false, maxID: 900 });
});

// The statement adds one each time it runs, so the final value counts how often entries were
// applied: 2500 entries must give exactly 2500.
it('applies an entry once, also when the reply comes twice or the app dies in between', async () => {
  const entries = Array.from({ length: 2500 }, (_, i) => ({
    id: 100 + i,
    mode: 0,
    ordinal: 0,
    query: 'UPDATE Race SET KeyRace = KeyRace + 1',
  }));
  // The second transaction is the one that does not come through.
  const connection = db.db!;
  // Bound before the spy takes the method's place. The first call runs for real, the second
  // rejects, and later calls fall through to the original.
  const batch = connection.batch.bind(connection);
  const cut = vi.spyOn(connection, 'batch').mockImplementationOnce(batch);
  cut.mockImplementationOnce(() => Promise.reject(new Error('killed')));
  await db.loadDbLogData(entries);
  // Ids start at 100, so a first transaction of 100 entries ends at 199. The rejected one leaves
  // the position there, and the next call takes up the remaining 2400.
  expect(await position()).toBe(99 + FIRST_ENTRIES);
  await db.loadDbLogData(entries);
  await db.loadDbLogData(entries);
  expect((await db.executeSql('SELECT KeyRace FROM Race')).rows.item(0)).toEqual({ KeyRace: 2500 });
});

// The replay stops before the entry with number 999 and replaces the file. After that it runs with
// skipUnknown, so such an entry is passed over and cannot ask for another file.
it('fetches the whole file for a statement that it does not know, and goes on behind it', async () => {
  publish(rename('Spring Cup'), [999, '[1]'], rename('Summer Cup'));
  // This value must outlive the replacement, while the table made next must not: its absence
  // proves that the file is a new one.
  await db.updateParam(Constants.PARAM_NAME_CLIENT_LAST_ID, '17');
  await db.executeSql('CREATE TABLE OfTheOldFile (ID)');
  const end = vi.fn();
  await db.loadDbLog('second', true, end);
  expect(end).toHaveBeenCalledWith({ type: 'end', hasUpdate: true, fullDbUpdate: true, isCurrent: true });
  await expect(db.executeSql('SELECT * FROM OfTheOldFile')).rejects.toThrow('no such table');
  expect(await nameOf(1)).toBe('Summer Cup');
  expect(await position()).toBe(lastEntry());
  expect(await db.getParam(Constants.PARAM_NAME_CLIENT_LAST_ID)).toBe('17');
});

it('takes a long log as one file', async () => {
  publish(...Array.from({ length: 6000 }, (_, i) => rename(`Cup ${i}`)));
  await db.loadDbLog('second');
  expect(await nameOf(1)).toBe('Cup 5999');
  // The percentage is counted from the place where the replay began. From 2 to 6002, a first
  // transaction that reaches 102 gives floor(100 * 100 / 6000) = 1, and the last entry gives 100.
  expect(app.published.filter(([topic]) => topic === 'db:updateProgress').at(-1)?.[1]).toMatchObject({
    percentage: 100,
  });
});

it('brings every entry once when the server answers at the third request', async () => {
  publish('UPDATE Race SET KeyRace = KeyRace + 1');
  // Taken before the spy replaces it. The two rejections are used up first, and only then does the
  // real function answer.
  const { ask } = app.link;
  const asked = vi.spyOn(app.link, 'ask').mockRejectedValueOnce('gone').mockRejectedValueOnce('gone');
  asked.mockImplementation(ask);
  expect(await db.loadDbLog('second')).toBe(true);
  expect((await db.executeSql('SELECT KeyRace FROM Race')).rows.item(0)).toEqual({ KeyRace: 1 });
});

it.each([
  ['keeps failing', 'gone', 6],
  ['refuses access', Constants.CLIENT_ERROR_CODE_ACCESS_DENIED, 1],
])('gives up when the server %s', async (_, failure, requests) => {
  const ask = vi.spyOn(app.link, 'ask').mockRejectedValue(failure);
  expect(await db.loadDbLog('second')).toBe(false);
  expect(ask).toHaveBeenCalledTimes(requests);
});

it('replaces a racing file that is damaged from the start', async () => {
  // Page 0 holds the header of the SQLite file, so the very first query meets the damage.
  await damage(0);
  await expect(db.getLastRaceDate()).rejects.toMatchObject({ reason: 'corrupt' });
  expect(await app.bridge.exists(RACING_FILE)).toBe(false);
  await db.download();
  await isWhole();
});

it('replaces a racing file in which a query meets damage', async () => {
  // SQLite counts pages from 1 and damage counts from 0, hence the subtraction below. The header
  // stays intact, so the damage shows only when a query reads the Race table.
  const page = await valueOf<number>(db, "SELECT rootpage FROM sqlite_schema WHERE name = 'Race'");
  await damage(page - 1);
  await expect(db.getRaceDistanceByRaceID(71)).rejects.toMatchObject({ reason: 'corrupt' });
  await db.loadDbLog('second');
  await isWhole();
});

/** Overwrites a page while the app is closed. The user has a preference of his own by then. */
async function damage(page: number): Promise<void> {
  await db.executeSql('INSERT INTO TipsterPreference VALUES (7, 1, 0)');
  // Closed before the write, so that the open connection can neither hide the damage with cached
  // pages nor write over it.
  await db.dispose();
  const name = readdirSync(app.bridge.folder).find((file) => file.startsWith(`${RACING_FILE}.`))!;
  const file = openSync(join(app.bridge.folder, name), 'r+');
  // The offset assumes pages of 4096 bytes: page 2 starts at byte 8192. The mode r+ keeps the rest
  // of the file, where w would empty it.
  writeSync(file, new Uint8Array(4096).fill(7), 0, 4096, page * 4096);
  closeSync(file);
  app.restart();
  // The old db is disposed, so the helpers need the one that the restart made.
  db = app.db;
}

async function isWhole(): Promise<void> {
  expect(await db.getLastRaceDate()).toBe('2026-12-23');
  // The preference that damage stored is still there, so replacing the racing file has not touched
  // the user's own data.
  expect((await db.executeSql('SELECT * FROM TipsterPreference')).rows.length).toBe(1);
}

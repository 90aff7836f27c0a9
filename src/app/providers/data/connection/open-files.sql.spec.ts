/*
 * Runs the opening, download and change of database files against a test app with a real bridge
 * and files on disk. `app.restart()` stands for closing and starting the app: the files and stored
 * values remain, the connection does not. The cases cover shared opening, repair of old or damaged
 * files, the separation of users, and the trackwork file, which may be absent.
 */
import { readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import {
  RACING_FILE,
  racingFileStatements,
  trackworkFileStatements,
  USER_FILE,
} from '#protocol/schema/index';
import { startTestApp, type TestApp } from '#app/providers/data/testing/test-app';
import { DbConnection, LOCAL_FILE, TRACKWORK_FILE } from './open-files';
import { RacingDownload } from '#app/providers/data/racing-data/racing-file/replace-racing-file';
import { RacingFileProvider } from '#app/providers/data/racing-data/racing-file/download-racing-file';
import { Files } from '#app/platform/storage/files';
import { SqliteError } from '#app/platform/sqlite/sqlite-error';
import { placeUserFile } from '#app/providers/data/user-data/user-file/whose-file';
import { Constants } from '#app/util/constants';

let app: TestApp;
beforeEach(async () => {
  // Besides keeping the output quiet, the spy on console.error is what a test below asks for
  // logged failures.
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  app = await startTestApp();
});
afterEach(async () => {
  // Mocks go first, so that `dispose` works with the real bridge.
  vi.restoreAllMocks();
  await app.dispose();
});

const makeUserFile = () => placeUserFile(app.bridge, String(app.stored.get(Constants.STORAGE_KEY_USER_ID)));
/**
 * Every failure counts as unreadable, whether the table is missing or its file is not attached.
 */
const canRead = (table: string) =>
  app.db.executeSql(`SELECT * FROM ${table}`).then(
    () => true,
    () => false,
  );
const signIn = (user: string) => app.stored.set(Constants.STORAGE_KEY_USER_ID, user);

it.each([
  ['the length is known', [0, 75, 200], 200, ['0% loaded...', '37% loaded...', '100% loaded...']],
  ['it is not', [10, 75, 200], undefined, ['Loading', 'Loading.', 'Loading..']],
])('tells how far a download has come when %s', (_, loaded, total, texts) => {
  const file = app.get(RacingDownload);
  const shown = loaded.map((bytes) => {
    // With a known length the share is rounded down: 75 of 200 is 37.5, shown as 37%. Without one
    // the byte count is not shown, and each report adds a dot.
    file.showProgress(bytes, total);
    return app.db.sDownloadStatus;
  });
  expect(shown).toEqual(texts);
});

it('downloads the racing file once and opens it for whoever asks first after a restart', async () => {
  // Before any download a query fails with "missing", which differs from "closed" further down,
  // where the file exists but is not open yet.
  await expect(app.db.getLastRaceDate()).rejects.toMatchObject({ reason: 'missing' });
  await makeUserFile();
  await app.db.download();
  expect(app.stored.get(Constants.STORAGE_KEY_CLIENT_DB_LOG_MAX_ID)).toBe('1');
  expect(app.stored.get(Constants.STORAGE_KEY_CLIENT_FORCE_UPDATE_VERSION)).toBe('7');

  app.restart();
  // Raw SQL does not open the file by itself. The call to `getLastRaceDate` below is what starts
  // the opening.
  await expect(app.db.executeSql('SELECT 1')).rejects.toMatchObject({ reason: 'closed' });
  const open = vi.spyOn(app.bridge, 'open');
  const first = app.db.getLastRaceDate();
  // Yields one microtask at a time, to catch the moment when the connection is set but the opening
  // is not finished.
  while (!app.db.db) await null;
  // The racing file is open now, but this one needs the user's.
  expect(await app.db.getClientParam('Any')).toBe('');
  // The empty answer must come from a read that worked. A logged failure would mean that it ran
  // before the user's file was attached.
  expect(console.error).not.toHaveBeenCalledWith('[getParam]', 'Any', expect.anything());
  expect(await first).toBe('2026-12-23');
  // Both questions share a single opening.
  expect(open).toHaveBeenCalledTimes(1);
});

it('asks again once the file is open what could not be answered on the way', async () => {
  await makeUserFile();
  await app.db.download();
  app.restart();
  const { bridge } = app;
  // The real method is kept before the spy replaces it; otherwise the mock would call itself.
  const open = bridge.open.bind(bridge);
  const executeSql = vi.fn(() => Promise.reject(new SqliteError('The connection is closed', 'closed')));
  vi.spyOn(bridge, 'open').mockImplementation((request, ask) => {
    // Hands out an early connection on which each query fails as closed, before the real opening
    // begins.
    ask?.({ executeSql });
    return open(request);
  });
  void app.db.fixNullDb('start');
  expect(await app.db.getLastRaceDate()).toBe('2026-12-23');
  // The early connection was tried once, so the date came from a second attempt on the opened
  // file.
  expect(executeSql).toHaveBeenCalledOnce();
});

it("brings the file of an older server up to date, and keeps the user's rows in sight", async () => {
  await makeUserFile();
  const old = await app.bridge.open({ name: 'Old.db' });
  for (const statement of racingFileStatements()) await old.executeSql(statement);
  // One of today's tables is taken away, and an empty OddSettings is put into the racing file,
  // where the user's file has a table of that name.
  for (const change of ['DROP TABLE SireDamResult', 'CREATE TABLE OddSettings (ID)'])
    await old.executeSql(change);
  await old.close();
  const bytes = await app.bridge.export('Old.db');
  // Replaces the download with an import of the old file's bytes under the racing file's name.
  vi.spyOn(app.get(RacingFileProvider), 'download').mockImplementation(() =>
    app.bridge.import(RACING_FILE, [bytes]),
  );
  await app.db.download();
  expect(await canRead('SireDamResult')).toBe(true);
  // SQLite looks for an unqualified name in the main file before the attached ones, so the empty
  // table would hide the user's. Two rows show that it no longer does.
  expect((await app.db.executeSql('SELECT * FROM OddSettings')).rows.length).toBe(2);
});

it('shows nothing of one user to the next', async () => {
  await makeUserFile();
  await app.db.download();
  await app.db.updateLocalParam('Mark', 'mine');
  signIn('4711');
  app.restart();
  await app.db.openDatabase(LOCAL_FILE, true);
  // The mark belongs to the first user, and 4711 has no waiting file, so a new local file is in
  // use.
  expect(await app.db.getLocalParam('Mark')).toBe('');
  expect(await app.db.getLocalParam(Constants.PARAM_NAME_LOCAL_LAST_USER_ID)).toBe('4711');
  await app.db.getLastRaceDate();
  // The user's file still belongs to the first user, so it is not attached and its tables cannot
  // be read. It is not deleted either, as the next check shows.
  expect(await canRead('GeneralNotes')).toBe(false);
  expect(await app.bridge.exists(USER_FILE)).toBe(true);
});

it('starts a damaged local file afresh and keeps its bytes', async () => {
  await app.db.openDatabase(LOCAL_FILE, true);
  app.restart();
  // On disk the name has something after the database name, so it is found by its beginning.
  const name = readdirSync(app.bridge.folder).find((file) => file.startsWith(`${LOCAL_FILE}.`))!;
  // This overwrites the header too, so SQLite no longer takes the file for a database.
  writeFileSync(join(app.bridge.folder, name), 'x'.repeat(5000));
  const write = vi.spyOn(app.get(Files), 'write');
  await app.db.openDatabase(LOCAL_FILE, true);
  expect(await app.db.updateLocalParam('Mark', 'new')).toBe(true);
  // The 5000 damaged bytes are set aside under damaged/, while the update above already went into
  // a new file.
  expect(write.mock.calls[0]).toEqual([`damaged/${LOCAL_FILE}`, expect.objectContaining({ length: 5000 })]);
});

it('keeps what the local file holds for the same user', async () => {
  await app.db.openDatabase(LOCAL_FILE, true);
  await app.db.updateLocalParam('Mark', 'mine');
  app.restart();
  await app.db.openDatabase(LOCAL_FILE, true);
  expect(await app.db.getLocalParam('Mark')).toBe('mine');
});

it('deletes no file that only could not be opened', async () => {
  await app.db.download();
  app.restart();
  // A lock says nothing about the content, so unlike damage it must not lead to a fresh start. The
  // error reaches the caller, and both files are still listed.
  vi.spyOn(app.bridge, 'open').mockRejectedValue(new SqliteError('database is locked', 'busy'));
  await expect(app.db.openDatabase(RACING_FILE)).rejects.toMatchObject({ reason: 'busy' });
  await expect(app.db.openDatabase(LOCAL_FILE, true)).rejects.toMatchObject({ reason: 'busy' });
  expect(await app.bridge.list()).toEqual([LOCAL_FILE, RACING_FILE]);
});

it('attaches the loaded trackwork file again after a restart, and does without it when it is gone', async () => {
  await app.db.download();
  const trackwork = await app.bridge.open({ name: TRACKWORK_FILE });
  for (const statement of trackworkFileStatements()) await trackwork.executeSql(statement);
  // The file is made by hand and closed again, so that the next opening can attach it.
  await trackwork.close();
  // This stored flag tells the next opening that there is a trackwork file to attach.
  app.stored.set(Constants.STORAGE_KEY_LOADED_TRACKWORK, true);
  app.restart();
  await app.db.getLastRaceDate();
  expect(await canRead('TrackworkDb.Trackwork')).toBe(true);
  await app.db.removeTrackworkOldFile();
  expect(await app.bridge.exists(TRACKWORK_FILE)).toBe(false);

  // The flag is set although the file was just removed. The opening has to succeed all the same
  // and report that there is no trackwork file, so that queries leave it out.
  app.stored.set(Constants.STORAGE_KEY_LOADED_TRACKWORK, true);
  app.restart();
  await app.db.getLastRaceDate();
  expect(app.get(DbConnection).hasTrackworkFile).toBe(false);
});

it('keeps a trackwork file that arrives after a sign-out for the next opening', async () => {
  await app.db.download();
  await app.db.dispose();
  // No connection is open at this point, so the file cannot be attached now. The provider has to
  // remember that it is there.
  await app.get(DbConnection).takeTrackwork();
  expect(app.get(DbConnection).hasTrackworkFile).toBe(true);
});

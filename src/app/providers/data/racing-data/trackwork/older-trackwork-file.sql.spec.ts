/*
 * Runs TrackworkFileProvider against a test server and follows it through a first arrival, a
 * failed renewal and a restart. The shared `info` is what the provider is told about the files on
 * offer, so a test steers the next download by assigning it anew. Both tests use one app, and the
 * first leaves `info` altered, which is why the second asks the server for it again.
 */
import { startTestApp, type TestApp } from '#app/providers/data/testing/test-app';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import sqlite from 'node-sqlite3-wasm';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { DOWNLOADS, type TrackworkDownload } from '#protocol/downloads';
import { SEASON_FILES } from '#server/season/server-tables';
import { TRACKWORK_SCHEMA } from '#protocol/schema/index';
import { RestService } from '#app/services/account-calls.service';
import { ServerFiles } from '#app/services/server-files.service';
import { RacingFileProvider } from '#app/providers/data/racing-data/racing-file/download-racing-file';
import { ReadLineProvider } from './import-trackwork-text';
import { TrackworkFileProvider } from './older-trackwork-file';

let app: TestApp;
let info: TrackworkDownload;
beforeAll(async () => {
  const rest = { getTrackworkDbDownloadUrl: async () => info };
  app = await startTestApp(TrackworkFileProvider, ReadLineProvider, { provide: RestService, useValue: rest });
  await app.db.download();
  // The smallest season has none of its own.
  const folder = app.running.server.season.folder;
  const file = new sqlite.Database(join(folder, SEASON_FILES.trackwork));
  file.exec('CREATE TABLE Trackwork (ID INTEGER PRIMARY KEY)');
  file.close();
  writeFileSync(join(folder, SEASON_FILES.trackworkText), 'text');
  // Asked after both files are in the season folder, so that the answer can list them.
  info = await app.get(ServerFiles).json<TrackworkDownload>(DOWNLOADS.trackworkInfo);
});
afterAll(() => app.dispose());

const isAttached = async () => {
  // SQLite itself is asked, so the test does not rely on the provider's word alone.
  const statement = 'SELECT 1 FROM pragma_database_list WHERE name = ?';
  return (await app.db.executeSql(statement, [TRACKWORK_SCHEMA])).rows.length > 0;
};

it('serves as soon as it has arrived, and goes on serving when the next one does not', async () => {
  const trackwork = app.get(TrackworkFileProvider);
  const { dbPath, files } = info;
  expect([trackwork.isLoaded, await isAttached()]).toEqual([false, false]);
  info = { ...info, dbPath2: '' };
  await trackwork.downloadTrackwork();
  expect(trackwork.isLoaded).toBe(false);
  // The provider looks for the text in `files` by this path. When no entry has it, the database
  // file alone is taken and progress goes to 100.
  info = { dbPath, dbPath2: 'text', files };
  await trackwork.downloadTrackwork();
  expect([trackwork.isLoaded, await isAttached()]).toEqual([true, true]);

  const error = vi.spyOn(console, 'error').mockReturnValue();
  // With other hashes the fetch is expected to reject before `takeTrackwork` runs, so the file
  // attached earlier stays.
  info = { ...info, files: files.map((file) => ({ ...file, sha256: '0'.repeat(64) })) };
  await trackwork.downloadTrackwork();
  expect(error).toHaveBeenCalled();
  expect([trackwork.isLoaded, trackwork.isTrackworkDownloadRunning, await isAttached()]).toEqual([
    true,
    false,
    true,
  ]);
});

it('takes the newest records up again when the app was ended before they were all stored', async () => {
  const file = () => app.files.has(app.get(ReadLineProvider).fileName);
  info = await app.get(ServerFiles).json<TrackworkDownload>(DOWNLOADS.trackworkInfo);
  // The text is written but never moved into the database, as if the app had ended in between.
  const killed = vi.spyOn(ReadLineProvider.prototype, 'extractTrackwork').mockResolvedValue();
  await app.get(TrackworkFileProvider).downloadTrackwork();
  expect(file()).toBe(true);
  killed.mockRestore();

  // The spies sit on the prototypes because each restart builds new instances. They count calls
  // and still run the real methods.
  const whole = vi.spyOn(RacingFileProvider.prototype, 'fetchInto');
  const text = vi.spyOn(ServerFiles.prototype, 'read');
  for (let start = 0; start < 2; start++) {
    app.restart();
    await app.db.fixNullDb('test');
    await app.get(TrackworkFileProvider).downloadMissing();
    await vi.waitFor(() => expect(file()).toBe(false));
  }
  // Two starts, one read: the first takes the text up again, the second finds the extraction
  // marked as done.
  expect([whole.mock.calls.length, text.mock.calls.length]).toEqual([0, 1]);
});

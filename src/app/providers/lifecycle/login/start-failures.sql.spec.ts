/*
 * Makes the download of the racing data fail in four ways inside a started test app, and checks
 * which text key `reasonOfFailedStart` picks for the error that really comes out. Each case gets
 * its own app.
 */
import { startTestApp, type TestApp } from '#app/providers/data/testing/test-app';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SqliteError } from '#app/platform/sqlite/sqlite-error';
import { Downloads } from '#app/platform/transfer/downloads';
import { ServerFiles } from '#app/services/server-files.service';
import { reasonOfFailedStart } from './start-failures';

let app: TestApp;
beforeEach(async () => {
  app = await startTestApp();
  app.get(Downloads).retryMs = [];
});
afterEach(async () => {
  vi.restoreAllMocks();
  await app.dispose();
});

// The third entry is a function because `app` is only assigned in `beforeEach`, after this table
// has been built.
it.each<[string, string, () => unknown]>([
  [
    'ENOSPC',
    'the device is full',
    () => vi.spyOn(app.bridge, 'import').mockRejectedValue(new SqliteError('disk full', 'full')),
  ],
  [
    'downloadDamaged',
    'the download has a wrong checksum',
    () => {
      const files = app.get(ServerFiles);
      // Taken before the spy replaces it: calling `files.json` from inside the mock would call the
      // mock again.
      const { json } = files;
      vi.spyOn(files, 'json').mockImplementation(async (...args) => ({
        ...((await json.apply(files, args)) as object),
        sha256: 'ab',
      }));
    },
  ],
  [
    'serverInTrouble',
    'the server answers with an error',
    () => vi.spyOn(app.get(ServerFiles), 'address').mockReturnValue(`${app.running.url}/nothing`),
  ],
  [
    'startFailed',
    'no server answers',
    () => vi.spyOn(app.get(ServerFiles), 'address').mockReturnValue('http://localhost:9'),
  ],
])('says %s when %s', async (key, _, spoil) => {
  // Only now, so that the app has started undisturbed.
  spoil();
  const error: unknown = await app.db.download().catch((failure) => failure);
  expect(reasonOfFailedStart(error)).toBe(key);
});

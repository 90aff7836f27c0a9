/*
 * Starts a server twice on one data folder, with note folders added in between, to check which
 * account numbers are passed over and which count as closed.
 */
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { startTestServer } from '../testing/test-client';
import { closeAccount, createAccount, isAccountClosed } from './accounts';

it('gives nobody the number of a member whom the file lacks, and takes nobody for closed who has not left', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'lost-accounts-'));
  onTestFinished(() => rmSync(dataDir, { recursive: true }));
  const before = await startTestServer({ dataDir });
  const leaver = (await createAccount(before.server.db, '85255500201', 'secret_2'))!;
  closeAccount(before.server.db, leaver);
  await before.close();

  // Only '1' and '7' are plain numbers, so 7 is the highest to pass over and the next account gets
  // 8.
  for (const name of ['1', '7', 'notes', '9 (copy)'])
    mkdirSync(join(dataDir, 'user-files', name), { recursive: true });
  const { server, close } = await startTestServer({ dataDir });
  onTestFinished(close);
  expect(await createAccount(server.db, '85255500202', 'secret_2')).toBe(8);
  // Numbers passed over are lost, not closed; 8 is open, and 9 was never given out.
  const closed = [1, 2, 3, 4, 5, 6, 7, 8, 9].filter((id) => isAccountClosed(server.db, String(id)));
  expect(closed).toEqual([leaver]);
});

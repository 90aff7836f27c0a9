/*
 * Runs the start command as a real process in an empty data directory, follows what it prints, and
 * opens the app at the printed address.
 */
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { openDevice } from './support/device';

it('starts with one command, which tells where it is and who may sign in', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'raceday-start-'));
  const env = { ...process.env, PORT: '0', DATA_DIR: dataDir };
  const start = spawn('./start', { env, stdio: ['ignore', 'pipe', 'inherit'] });
  onTestFinished(async () => {
    start.kill();
    // Waits for the exit, as a process that is still running could write into the directory while
    // it is removed.
    await once(start, 'exit');
    rmSync(dataDir, { recursive: true });
  });
  let printed = '';
  start.stdout.on('data', (text) => (printed += text));
  await expect.poll(() => printed, { timeout: 300_000 }).toContain('Making the races');
  // A second one would make them in the same place.
  const second = spawnSync('./start', { env, encoding: 'utf8' });
  expect(second).toMatchObject({ status: 1, stderr: expect.stringContaining('A server runs on') });
  // Output comes in pieces, so the whole text gathered so far is searched.
  await expect.poll(() => printed, { timeout: 300_000 }).toMatch(/^Sign in: 852 \d+ \S+$/m);
  // Read without polling: the address has to be printed no later than the sign-in line.
  const url = /^Open (\S+)$/m.exec(printed)![1];
  expect((await fetch(`${url}/health`)).status).toBe(200);
  const { page } = await openDevice();
  await page.goto(url);
  await page.getByRole('button', { name: '登入', exact: true }).waitFor();
});

import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, inject } from 'vitest';
import { createAccount } from '../../server/accounts/accounts';
import { seedSampleAccounts } from '../../server/accounts/sample-accounts';
import { seasonFolder } from '../../server/season/options';
import { startServer } from '../../server/start-server';

/** How far the clock of the journeys is from the true one: for them it is always the same race night. */
export const timeShift = inject('raceNight') - Date.now();
/** The present, for the server and for every device. */
export const now = (): number => Date.now() + timeShift;

/** Data folder of the journey file's own server, for the control command. */
export const dataDir = mkdtempSync(join(tmpdir(), 'raceday-journeys-'));
cpSync(inject('season'), seasonFolder(dataDir), { recursive: true });

const running = await startServer({
  port: 0,
  dataDir,
  seasonFolder: seasonFolder(dataDir),
  appFolder: 'dist/app',
  now,
  print: () => {},
});
afterAll(async () => {
  await running.close();
  rmSync(dataDir, { recursive: true, force: true });
});

export const serverUrl = running.url;
export const { season } = running.server;
export const accounts = await seedSampleAccounts(running.server.db, dataDir);
/** Number of a member whose password a journey may change: the others sign in with theirs. */
export const forgetfulNumber = '55500009';
await createAccount(running.server.db, `852${forgetfulNumber}`, 'forgotten');

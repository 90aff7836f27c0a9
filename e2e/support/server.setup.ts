import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type TestProject } from 'vitest/node';
import { createAccount } from '../../server/accounts/accounts';
import { seedSampleAccounts, type SampleAccounts } from '../../server/accounts/sample-accounts';
import { seasonOfToday } from '../../server/racing/today';
import { startServer } from '../../server/start-server';

declare module 'vitest' {
  interface ProvidedContext {
    /** Address of the local server. */
    serverUrl: string;
    /** Its data folder, for the control command. */
    dataDir: string;
    accounts: SampleAccounts;
    /** Number of a member whose password a journey may change: the others sign in with theirs. */
    forgetfulNumber: string;
  }
}

const APP = 'dist/app';
const FORGETFUL_NUMBER = '55500009';

/** One server with a fresh data folder and a small season, for all journeys. */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  if (!existsSync(join(APP, 'index.html'))) throw new Error('Build the app first: npm run build');
  const dataDir = mkdtempSync(join(tmpdir(), 'raceday-journeys-'));
  const seasonFolder = seasonOfToday(dataDir, { meetings: 26 });
  const running = await startServer({ port: 0, dataDir, seasonFolder, appFolder: APP, print: () => {} });

  project.provide('serverUrl', running.url);
  project.provide('dataDir', dataDir);
  await createAccount(running.server.db, `852${FORGETFUL_NUMBER}`, 'forgotten');
  project.provide('forgetfulNumber', FORGETFUL_NUMBER);
  project.provide('accounts', await seedSampleAccounts(running.server.db, dataDir));
  return async () => {
    await running.close();
    rmSync(dataDir, { recursive: true, force: true });
  };
}

import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type TestProject } from 'vitest/node';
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
  }
}

const APP = 'dist/app';

/** One server with a fresh data folder and a small season, for all journeys. */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  if (!existsSync(join(APP, 'index.html'))) throw new Error('Build the app first: npm run build');
  const dataDir = mkdtempSync(join(tmpdir(), 'raceday-journeys-'));
  const seasonFolder = seasonOfToday(dataDir, { meetings: 26 });
  const running = await startServer({ port: 0, dataDir, seasonFolder, appFolder: APP, print: () => {} });

  project.provide('serverUrl', running.url);
  project.provide('dataDir', dataDir);
  project.provide('accounts', await seedSampleAccounts(running.server.db, dataDir));
  return async () => {
    await running.close();
    rmSync(dataDir, { recursive: true, force: true });
  };
}

import { join } from 'node:path';
import type { BrowserContext } from 'playwright-core';
import { createAccount } from '../../server/accounts/accounts';
import { seedSampleAccounts } from '../../server/accounts/sample-accounts';
import { seasonFolder } from '../../server/season/options';
import { startServer } from '../../server/start-server';
import { openBrowser } from './browser';
import { pageTime } from './page-time';
import { RACE_NIGHT } from './race-night';

/**
 * Where the prepared device finds the app. What a browser keeps belongs to an address, so this one is the same in every
 * lane, and the browser is told which server stands behind it.
 */
export const PREPARED_URL = 'http://localhost:8100';
export const leadingTo = (serverUrl: string): string =>
  `--host-resolver-rules=MAP localhost:8100 127.0.0.1:${new URL(serverUrl).port}`;

/** Number of a member whose password a journey may change: the others sign in with theirs. */
export const forgetfulNumber = '55500009';
/** Long enough before the journeys begin that nothing on the device is from their future. */
const EARLIER = 5 * 60_000;

export const profileIn = (dataDir: string): string => join(dataDir, 'device');

/**
 * Makes the accounts of the journeys in a data folder that has a season, and a device on which the main one is signed
 * in: with the racing data, and with nothing chosen, marked or read.
 */
export async function prepareDevice(dataDir: string): Promise<void> {
  const timeShift = RACE_NIGHT - EARLIER - Date.now();
  const running = await startServer({
    port: 0,
    dataDir,
    seasonFolder: seasonFolder(dataDir),
    appFolder: 'dist/app',
    now: () => Date.now() + timeShift,
    print: () => {},
  });
  const { db } = running.server;
  const { main } = await seedSampleAccounts(db, dataDir);
  await createAccount(db, `852${forgetfulNumber}`, 'forgotten');
  const context = await openBrowser(profileIn(dataDir), {
    url: PREPARED_URL,
    timeShift,
    language: 'EN',
    args: [leadingTo(running.url)],
  });
  try {
    await fetchAll(context, main);
  } finally {
    await context.close();
    await running.close();
  }
}

async function fetchAll(
  context: BrowserContext,
  member: { phoneNumber: string; password: string },
): Promise<void> {
  const [page] = context.pages();
  await page!.goto('/');
  await page!.getByLabel('Mobile number', { exact: true }).fill(member.phoneNumber);
  await page!.getByLabel('Password', { exact: true }).fill(member.password);
  // The trackwork comes last, when the races show already.
  const lastFile = page!.waitForResponse(/trackwork\.csv/);
  await page!.getByRole('button', { name: 'Sign in', exact: true }).click();
  await (await lastFile).finished();
  await page!.waitForFunction(() => localStorage['value.last-update-time']);
  await pageTime(page!, 3000);
  // Each journey speaks its own language.
  await page!.evaluate(() => localStorage.removeItem('value.lang'));
}

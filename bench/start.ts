import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type BrowserContext } from 'playwright-core';
import { serveFolder } from '../e2e/support/gallery';
import { shiftClock } from '../e2e/support/race-night';
import { seedSampleAccounts } from '../server/accounts/sample-accounts';
import { startServer } from '../server/start-server';
import { chromiumPath } from '../tools/chromium';
import { median, type Figure } from './figure';
import { bringPainted } from './painted-in-page';
import { clockOfRaceNight, seasonOfRaceNight } from './race-night';

const ROUNDS = 12;
const RUNNER = 'page-race-cards:not(.ion-page-invisible) horse-frame';
/** What shows that the user can begin: runners down to the foot of the screen, and the kit's content on the empty page. */
const SCREENFUL = `[...document.querySelectorAll('${RUNNER}')].at(-1)?.getBoundingClientRect().bottom >= innerHeight - 60`;
const CONTENT = `document.querySelector('ion-content.hydrated')`;

/** A start with the data on the device and no network, against the same browser opening an empty page of the UI kit. */
export async function startWithoutNetwork(): Promise<Figure> {
  execFileSync('npx', ['ng', 'build', '--configuration', 'production,empty-page'], { stdio: 'ignore' });
  const folder = mkdtempSync(join(tmpdir(), 'bench-start-'));
  const seasonFolder = seasonOfRaceNight(folder, { meetings: 26 });
  const dataDir = join(folder, 'data');
  const { now, timeShift } = clockOfRaceNight();
  const app = await startServer({
    port: 0,
    dataDir,
    seasonFolder,
    appFolder: 'dist/app',
    now,
    print: () => {},
  });
  const empty = await serveFolder('dist/empty-page');
  const { main } = await seedSampleAccounts(app.server.db, dataDir);
  const context = await chromium.launchPersistentContext(join(folder, 'profile'), {
    executablePath: chromiumPath(),
    args: ['--no-sandbox'],
    viewport: { width: 390, height: 844 },
  });
  await bringPainted(context);
  await context.addInitScript(shiftClock, timeShift);
  try {
    await signIn(context, app.url, main);
    const starts: number[] = [];
    const emptyPages: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      await context.setOffline(false);
      emptyPages.push(await timeUntil(context, empty.address, CONTENT));
      await context.setOffline(true);
      starts.push(await timeUntil(context, app.url, SCREENFUL));
    }
    // The first round finds everything cold.
    const value = median(starts.slice(1)) / median(emptyPages.slice(1));
    return { name: 'start without a network / an empty page', value, limit: 4.5 };
  } finally {
    await context.close();
    empty.close();
    await app.close();
    rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** Leaves the app and its data on the device. */
async function signIn(
  context: BrowserContext,
  url: string,
  { phoneNumber, password }: { phoneNumber: string; password: string },
): Promise<void> {
  const page = await context.newPage();
  await page.goto(url);
  await page.locator('input[type=tel]').fill(phoneNumber);
  await page.locator('input[type=password]').fill(password);
  await page.locator('input[type=password]').press('Enter');
  await page.locator(RUNNER).first().waitFor();
  await page.evaluate(() => navigator.serviceWorker.ready);
  // Ready says that it runs, not that it has fetched all files of the app.
  for (let before = 0, now = -1; now !== before;) {
    before = now;
    await page.waitForTimeout(1000);
    now = await page.evaluate(countOfKeptFiles);
  }
  await page.close();
}

async function countOfKeptFiles(): Promise<number> {
  let count = 0;
  for (const name of await caches.keys()) count += (await (await caches.open(name)).keys()).length;
  return count;
}

/** Milliseconds from the start of the navigation until the browser has painted what `isThere` finds. */
async function timeUntil(context: BrowserContext, url: string, isThere: string): Promise<number> {
  const page = await context.newPage();
  await page.addInitScript(`(async () => {
    for (let isThere = false; !isThere;) await painted(() => (isThere = ${isThere}));
    console.log('painted', performance.now());
  })()`);
  // Whoever looks into the page brings a script along, which would run in the middle of the start.
  const told = page.waitForEvent('console', (message) => message.text().startsWith('painted'));
  await page.goto(url);
  const milliseconds = Number((await told).text().split(' ')[1]);
  await page.close();
  return milliseconds;
}

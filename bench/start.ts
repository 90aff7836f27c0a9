import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type BrowserContext } from 'playwright-core';
import { serveFolder } from '../e2e/support/gallery';
import { seedSampleAccounts } from '../server/accounts/sample-accounts';
import { seasonOfToday } from '../server/racing/today';
import { startServer } from '../server/start-server';
import { chromiumPath } from '../tools/chromium';
import { median, type Figure } from './figure';

const ROUNDS = 7;
/** What shows that the user can begin: a runner of the race card, and the kit's content on the empty page. */
const RUNNER = 'page-race-cards:not(.ion-page-invisible) horse-frame';
const CONTENT = 'ion-content.hydrated';

/** A start with the data on the device and no network, against the same browser opening an empty page of the UI kit. */
export async function startWithoutNetwork(): Promise<Figure> {
  execFileSync('node', ['tools/prepare.mjs', 'build'], { stdio: 'ignore' });
  execFileSync('npx', ['ng', 'build', '--configuration', 'production,empty-page'], { stdio: 'ignore' });
  const folder = mkdtempSync(join(tmpdir(), 'bench-start-'));
  const seasonFolder = seasonOfToday(folder, { meetings: 26 });
  const dataDir = join(folder, 'data');
  const app = await startServer({ port: 0, dataDir, seasonFolder, appFolder: 'dist/app', print: () => {} });
  const empty = await serveFolder('dist/empty-page');
  const { main } = await seedSampleAccounts(app.server.db, dataDir);
  const context = await chromium.launchPersistentContext(join(folder, 'profile'), {
    executablePath: chromiumPath(),
    args: ['--no-sandbox'],
    viewport: { width: 390, height: 844 },
  });
  try {
    await signIn(context, app.url, main);
    const ratios: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      await context.setOffline(false);
      const bare = await timeUntil(context, empty.address, CONTENT);
      await context.setOffline(true);
      ratios.push((await timeUntil(context, app.url, RUNNER)) / bare);
    }
    // The first round finds everything cold.
    return { name: 'start without a network / an empty page', value: median(ratios.slice(1)), limit: 3 };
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

/** Milliseconds from the start of the navigation to the first frame with the element in it. */
async function timeUntil(context: BrowserContext, url: string, selector: string): Promise<number> {
  const page = await context.newPage();
  await page.addInitScript(`(function look() {
    if (document.querySelector(${JSON.stringify(selector)})) window.usableAt = performance.now();
    else requestAnimationFrame(look);
  })()`);
  await page.goto(url);
  const time = await page.waitForFunction(() => (window as { usableAt?: number }).usableAt);
  const milliseconds = (await time.jsonValue())!;
  await page.close();
  return milliseconds;
}

import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { Constants } from '#app/util/constants';
import { shiftClock } from '../e2e/support/race-night';
import { type SampleAccount, seedSampleAccounts } from '../server/accounts/sample-accounts';
import { type AppServer } from '../server/app-server';
import { startServer } from '../server/start-server';
import { chromiumPath } from '../tools/chromium';
import { median, type Figure } from './figure';
import { bringPainted } from './painted-in-page';
import { clockOfRaceNight, seasonOfRaceNight } from './race-night';

/** A modest phone, next to the machine that measures. */
export const SLOWER = 4;
export const FRAME = 1000 / 60;

/** Measures on the home screen in the built app, with the whole sample season behind it, as a modest phone shows it. */
export async function onRaceCard(
  measure: (page: Page, seasonFolder: string, server: AppServer, member: SampleAccount) => Promise<Figure[]>,
  day?: Parameters<typeof seasonOfRaceNight>[1],
): Promise<Figure[]> {
  const dataDir = mkdtempSync(join(tmpdir(), 'bench-race-card-'));
  const seasonFolder = seasonOfRaceNight(dataDir, day);
  const { now, timeShift } = clockOfRaceNight();
  const running = await startServer({
    port: 0,
    dataDir,
    seasonFolder,
    appFolder: 'dist/app',
    now,
    print: () => {},
  });
  const browser = await chromium.launch({ executablePath: chromiumPath() });
  try {
    const { main } = await seedSampleAccounts(running.server.db, dataDir);
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, baseURL: running.url });
    const page = await context.newPage();
    await bringPainted(page);
    await page.addInitScript(shiftClock, timeShift);
    await page.addInitScript(() => {
      window.WebSocket = class extends WebSocket {
        constructor(...address: ConstructorParameters<typeof WebSocket>) {
          super(...address);
          window.link = this;
        }
      };
    });
    await page.goto('/');
    await page.locator('input[type=tel]').fill(main.phoneNumber);
    await page.locator('input[type=password]').fill(main.password);
    await page.locator('form button').last().click();
    await page.locator('runner-list .win', { hasText: /\d/ }).first().waitFor({ timeout: 120_000 });
    // The first passes of the sync, and the races that are read ahead.
    await page.waitForTimeout(10_000);
    await watchNotices(page);

    const devTools = await context.newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    return await measure(page, seasonFolder, running.server, main);
  } finally {
    await browser.close();
    await running.close();
    rmSync(dataDir, { recursive: true, force: true });
  }
}

/** To the odds of the race on the card. */
export const openOdds = (page: Page): Promise<void> =>
  page.locator('#' + Constants.APPID_MAIN_HEADER_ODDS).click();

/** The work of each notice of new odds, down to the layout. */
export async function oddsUpdate(page: Page, view = 'rows'): Promise<Figure> {
  await page.evaluate(() => (window.notices = []));
  await page.waitForFunction(() => window.notices.length >= 15, undefined, { timeout: 120_000 });
  const times = await page.evaluate(() => window.notices);
  return {
    name: `new odds on all ${view} / one frame, on a processor ${SLOWER} times slower`,
    value: median(times) / FRAME,
    limit: 1,
  };
}

/** Notes how long each notice of new odds keeps the page busy. The engine gives them by a timer of its own. */
async function watchNotices(page: Page): Promise<void> {
  await page.evaluate(() => {
    const { setTimeout: wait } = window;
    window.notices = [];
    const odds = () => [...document.querySelectorAll('runner-odds')].map((cell) => cell.textContent).join();
    const timed = (work: () => void) => async () => {
      const before = odds();
      const start = performance.now();
      work();
      // Promises that the notice set off are settled in turns with these.
      for (let turn = 0; turn < 100; turn++) await null;
      void document.body.offsetHeight;
      const time = performance.now() - start;
      if (odds() !== before) window.notices.push(time);
    };
    window.setTimeout = ((work: () => void, delay?: number, ...args: unknown[]) => {
      if (!String(work).includes('odds:updated')) return wait(work, delay, ...args);
      return window.heldNotices ? window.heldNotices.push(work) : wait(timed(work), delay);
    }) as typeof window.setTimeout;
  });
}

declare global {
  interface Window {
    notices: number[];
    /** Set, it gets the engine's notices, to be run at once. */
    heldNotices?: (() => void)[];
    /** The app's own to the server. */
    link: WebSocket;
  }
}

import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { shiftClock } from '../e2e/support/race-night';
import { seedSampleAccounts } from '../server/accounts/sample-accounts';
import { startServer } from '../server/start-server';
import { chromiumPath } from '../tools/chromium';
import { median, type Figure } from './figure';
import { now, seasonOfRaceNight, timeShift } from './race-night';

/** A modest phone, next to the machine that measures. */
const SLOWER = 4;
const FRAME = 1000 / 60;

/** The home screen in the built app, with the whole sample season behind it. */
export async function raceCard(): Promise<Figure[]> {
  execFileSync('node', ['tools/prepare.mjs', 'build'], { stdio: 'ignore' });
  const dataDir = mkdtempSync(join(tmpdir(), 'bench-race-card-'));
  const seasonFolder = seasonOfRaceNight(dataDir);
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
    // The functions below are compiled with calls of this helper, which only the compiler's own output has.
    await page.addInitScript('globalThis.__name = (value) => value');
    await page.addInitScript(shiftClock, timeShift);
    await watchTimers(page);
    await page.goto('/');
    await page.locator('input[type=tel]').fill(main.phoneNumber);
    await page.locator('input[type=password]').fill(main.password);
    await page.locator('form button').last().click();
    await page.locator('runner-list .win', { hasText: /\d/ }).first().waitFor({ timeout: 120_000 });
    // The first passes of the sync, and the races that are read ahead.
    await page.waitForTimeout(10_000);

    const devTools = await context.newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    // The next race to run is on screen, and only its odds move all the time: so they come first.
    const update = await oddsUpdate(page);
    return [await changeOfRace(page), update, await fastScroll(page)];
  } finally {
    await browser.close();
    await running.close();
    rmSync(dataDir, { recursive: true, force: true });
  }
}

/** To and fro between the two largest fields, and then their finished markup in the same place. */
async function changeOfRace(page: Page): Promise<Figure> {
  const value = await page.evaluate(async (rounds) => {
    const middle = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]!;
    const nextTask = () =>
      new Promise<void>((resolve) => {
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => resolve();
        port2.postMessage(0);
      });
    const painted = () =>
      new Promise<void>((resolve) => requestAnimationFrame(() => void nextTask().then(resolve)));
    const tabs = [...document.querySelectorAll<HTMLElement>('main-header .race')];

    const sizes: [tab: HTMLElement, rows: number][] = [];
    for (const tab of tabs) {
      tab.click();
      await new Promise((resolve) => setTimeout(resolve, 1500));
      sizes.push([tab, document.querySelector('runner-list')!.querySelectorAll('article').length]);
    }
    const [first, second] = sizes.sort((a, b) => b[1] - a[1]).map(([tab]) => tab);

    const firstRunner = () => document.querySelector('runner-list h3')?.getAttribute('aria-label');
    const changes: number[] = [];
    const markup: string[] = [];
    for (let i = 0; i < rounds; i++) {
      await painted();
      const former = firstRunner();
      const start = performance.now();
      (i % 2 ? first! : second!).click();
      do await painted();
      while (firstRunner() === former);
      changes.push(performance.now() - start);
      markup[i % 2] = document.querySelector('runner-list')!.innerHTML;
      await new Promise((resolve) => setTimeout(resolve, 300));
    }

    const shown = document.querySelector('runner-list')!;
    const copy = shown.cloneNode() as HTMLElement;
    shown.replaceWith(copy);
    const inserts: number[] = [];
    for (let i = 0; i < rounds; i++) {
      await painted();
      const start = performance.now();
      copy.innerHTML = markup[i % 2]!;
      await painted();
      inserts.push(performance.now() - start);
      await new Promise((resolve) => setTimeout(resolve, 300));
    }
    copy.replaceWith(shown);
    return middle(changes) / middle(inserts);
  }, 20);
  return { name: 'change of race, from tap to paint / inserting the finished rows', value, limit: 4 };
}

/** The work of each notice of new odds, down to the layout. */
async function oddsUpdate(page: Page): Promise<Figure> {
  await page.evaluate(() => (window.notices = []));
  await page.waitForFunction(() => window.notices.length >= 15, undefined, { timeout: 120_000 });
  const times = await page.evaluate(() => window.notices);
  return {
    name: `new odds on all rows / one frame, on a processor ${SLOWER} times slower`,
    value: median(times) / FRAME,
    limit: 1,
  };
}

async function fastScroll(page: Page): Promise<Figure> {
  const longest = await page.evaluate(async () => {
    const content = document.querySelector('page-race-cards ion-content') as unknown as {
      getScrollElement(): Promise<HTMLElement>;
    };
    const scroller = await content.getScrollElement();
    const end = scroller.scrollHeight - scroller.clientHeight;
    let last = performance.now();
    let gap = 0;
    for (let step = 0; step <= 120; step++) {
      // Down and up again within two seconds.
      scroller.scrollTop = end * (1 - Math.abs(1 - step / 60));
      await new Promise(requestAnimationFrame);
      const now = performance.now();
      gap = Math.max(gap, now - last);
      last = now;
    }
    return gap;
  });
  return { name: 'longest wait for a frame in a fast scroll / one second', value: longest / 1000, limit: 1 };
}

/** Notes how long each notice of the odds engine keeps the page busy; it gives one a second after new odds. */
async function watchTimers(page: Page): Promise<void> {
  await page.addInitScript(() => {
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
    window.setTimeout = ((work: () => void, delay?: number, ...args: unknown[]) =>
      wait(delay === 1000 ? timed(work) : work, delay, ...args)) as typeof window.setTimeout;
  });
}

declare global {
  interface Window {
    notices: number[];
  }
}

import { type Page } from 'playwright-core';
import { encodeOddsFrame } from '#protocol/odds-frames';
import { framesSince } from '../server/odds/player';
import { loadPlans } from '../server/odds/race-plan';
import { type AppServer } from '../server/app-server';
import { type Figure } from './figure';
import { onRaceCard } from './on-race-card';
import { now } from './race-night';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const PAGE_CHANGES = 200;
const STEP = (60 * MINUTE) / PAGE_CHANGES;
/** Page changes. */
const TEN_MINUTES = Math.ceil((10 * MINUTE) / STEP);

const SHOWN = 'ion-router-outlet > .ion-page:not(.ion-page-hidden, .ion-page-invisible)';

/** An hour of a race night, played as fast as the app can follow, to a member who goes from page to page. */
export const wholeEvening = (): Promise<Figure[]> =>
  onRaceCard(async (page, _season, server) => {
    const begin = now();
    const ways = page.locator(`${SHOWN} header-section-buttons button`);
    const memory: number[] = [];
    for (let change = 1; change <= PAGE_CHANGES; change++) {
      sendOdds(server, begin + (change - 1) * STEP, begin + change * STEP);
      await ways.nth(change % 6).dispatchEvent('click', {}, { timeout: 5000 });
      await page.waitForTimeout(300);
      if (change % TEN_MINUTES === 0) memory.push(await usedMemory(page));
    }
    return [
      {
        name: 'memory after an hour of odds and 200 page changes, against ten minutes',
        value: memory.at(-1)! / memory[0]!,
        limit: 1.1,
      },
    ];
  });

function sendOdds({ season, sockets }: AppServer, from: number, to: number): void {
  const races = loadPlans(season.db);
  for (let time = from + SECOND; time <= to; time += SECOND)
    for (const race of races)
      for (const frame of framesSince(race, time - SECOND, time))
        sockets.broadcastFrame(encodeOddsFrame(frame));
}

/** Of what is still needed. */
async function usedMemory(page: Page): Promise<number> {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devTools.send('Runtime.getHeapUsage');
  await devTools.detach();
  return usedSize;
}

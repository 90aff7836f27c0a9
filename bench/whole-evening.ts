import { type Page } from 'playwright-core';
import { encodeOddsFrame } from '#protocol/odds-frames';
import { framesSince } from '../server/odds/player';
import { loadPlans } from '../server/odds/race-plan';
import { type AppServer } from '../server/app-server';
import { type Figure } from './figure';
import { onRaceCard } from './on-race-card';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const PAGE_CHANGES = 200;
const STEP = (60 * MINUTE) / PAGE_CHANGES;
/** After so many changes: ten minutes and an hour, both on the same page. */
const MEASURED = [36, 198];

const SHOWN = 'ion-router-outlet .ion-page:not(.ion-page-hidden, .ion-page-invisible)';

/** An hour of a race night, played as fast as the app can follow, to a member who goes from page to page. */
export const wholeEvening = (): Promise<Figure[]> =>
  onRaceCard(async (page, _season, server) => {
    const begin = server.now();
    const ways = page.locator(`${SHOWN} header-section-buttons button`);
    const memory: number[] = [];
    for (let change = 1; change <= PAGE_CHANGES; change++) {
      sendOdds(server, begin + (change - 1) * STEP, begin + change * STEP);
      await ways.nth(change % 6).dispatchEvent('click', {}, { timeout: 30_000 });
      await page.waitForTimeout(300);
      if (MEASURED.includes(change)) memory.push(await usedMemory(page));
    }
    return [
      {
        name: 'memory after an hour of odds and 200 page changes, against ten minutes',
        value: memory[1]! / memory[0]!,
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

/** What is still needed, without the machine code that the browser makes of what runs often. */
async function usedMemory(page: Page): Promise<number> {
  // Until the page that was left is gone.
  await page.waitForTimeout(3 * SECOND);
  const devTools = await page.context().newCDPSession(page);
  const chunks: string[] = [];
  devTools.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => chunks.push(chunk));
  // It collects the garbage first.
  await devTools.send('HeapProfiler.takeHeapSnapshot', { reportProgress: false });
  await devTools.detach();
  const { snapshot, nodes } = JSON.parse(chunks.join('')) as HeapSnapshot;
  const { node_fields: fields, node_types: types } = snapshot.meta;
  const [type, size] = [fields.indexOf('type'), fields.indexOf('self_size')];
  const code = types[0].indexOf('code');
  let sum = 0;
  for (let at = 0; at < nodes.length; at += fields.length)
    if (nodes[at + type] !== code) sum += nodes[at + size]!;
  return sum;
}

interface HeapSnapshot {
  snapshot: { meta: { node_fields: string[]; node_types: [string[], ...unknown[]] } };
  /** Of each node its fields, one after the other. */
  nodes: number[];
}

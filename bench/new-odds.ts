import { type Page } from 'playwright-core';
import { encodeOddsFrame } from '#protocol/odds-frames';
import { liveFrame } from '../server/odds/frames';
import { median } from './figure';
import { raceAt } from './odds';
import { now } from './race-night';

const ROUNDS = 20;

interface NewOdds {
  /** Their numbers. */
  races: readonly number[];
  /** Where their odds show, and what each of them stands in. */
  region: string;
  figures: string;
  /** Counts from the frame on; otherwise from the engine's notice, when the frames of all races are read. */
  isFromSocket: boolean;
}

/** Milliseconds until new odds are painted, of which each differs from the one before. */
export async function timeNewOdds(page: Page, { races, ...what }: NewOdds): Promise<number> {
  const start = now() + 600_000;
  const updates = Array.from({ length: ROUNDS }, (_, i) =>
    races.map((race) => {
      const frame = liveFrame(raceAt(race, start), now());
      const factor = i % 2 ? 1 : 0.7;
      for (const { odds } of frame.pools)
        for (const record of odds) record.odd = Math.round(record.odd * factor);
      // Later than those that the server sends meanwhile.
      return [...encodeOddsFrame({ ...frame, time: now() + 3_600_000 + i })];
    }),
  );
  const times = await page.evaluate(timeUpdates, { ...what, updates });
  return median(times.slice(2));
}

/** Runs in the page. */
async function timeUpdates(what: Omit<NewOdds, 'races'> & { updates: number[][][] }): Promise<number[]> {
  const region = document.querySelector(what.region)!;
  // Those out of sight catch up as one scrolls.
  const isInSight = (cell: Element) => {
    const { top, bottom } = cell.getBoundingClientRect();
    return top >= 0 && bottom <= innerHeight;
  };
  const figures = () =>
    [...region.querySelectorAll(what.figures)].filter(isInSight).map((cell) => cell.textContent);
  const settled = async () => {
    for (let turn = 0; turn < 100; turn++) await null;
  };
  const times: number[] = [];
  // One that was under way when the holding began still runs by itself; those after it are held.
  const notices: (() => void)[] = (window.heldNotices = []);
  while (!notices.length) await new Promise((resolve) => setTimeout(resolve, 200));
  for (const frames of what.updates) {
    const before = figures();
    const messages = frames.map(
      (bytes) => new MessageEvent('message', { data: Uint8Array.from(bytes).buffer }),
    );
    const take = async () => {
      for (const message of messages) window.link.onmessage!(message);
      await settled();
    };
    if (!what.isFromSocket) await take();
    await new Promise((resolve) => setTimeout(resolve, 300));
    await new Promise<void>((resolve) => {
      requestAnimationFrame(async () => {
        const start = performance.now();
        if (what.isFromSocket) await take();
        for (const notice of notices.splice(0)) notice();
        await settled();
        // Its turn comes after the paint.
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => resolve(void times.push(performance.now() - start));
        port2.postMessage(0);
      });
    });
    const after = figures();
    // Reserves have none.
    const same = after.filter((text, i) => text === before[i]).length;
    if (times.length > 1 && same >= after.length / 10) throw new Error(`${same} of ${after.length} stay`);
  }
  window.heldNotices = undefined;
  return times;
}

import { type Page } from 'playwright-core';
import { encodeOddsFrame } from '#protocol/odds-frames';
import { liveFrame } from '../server/odds/frames';
import { median, type Figure } from './figure';
import { raceAt } from './odds';
import { FRAME, onRaceCard, openOdds, SLOWER } from './on-race-card';
import { openings } from './openings';
import { now } from './race-night';
import { changeOfRace } from './race-card';

const BOARD = { page: 'page-odds-hot-trend', region: 'hot-trend-qqp-odds', name: 'odds-list .name' };
/** The next to run, with fourteen runners. */
const RACE = 5;
const ROUNDS = 20;
/** Grids out of sight rest, so each part is measured where it fills a phone's screen. */
const PARTS = {
  'win and place odds': 'odds-list',
  'odds of pairs': 'last-odds-qqp-table',
  'forecast odds': 'last-odds-fct-table',
};

/** The odds page with all its grids open. */
export const oddsBoard = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    await openOdds(page);
    await page.locator('hot-trend-forecast button').click();
    await page.locator('last-odds-fct-table [role=gridcell]').first().waitFor();
    const latestOdds = {
      name: 'latest odds of all pools',
      region: BOARD.region,
      tap: 'odds-hot-trend-header [role=tab]',
      prepare: () => page.locator('odds-hot-trend-header [role=tab]').nth(2).dispatchEvent('click'),
    };
    const frames: Figure[] = [];
    for (const [name, part] of Object.entries(PARTS)) frames.push(await wholeFrame(page, name, part));
    return [...frames, ...(await openings(page, [latestOdds])), await changeOfRace(page, BOARD)];
  });

/** A live frame in which everything differs from the one before. */
async function wholeFrame(page: Page, name: string, part: string): Promise<Figure> {
  const shown = page.locator(`${BOARD.page} ${part}`).first();
  await shown.evaluate((element) => element.scrollIntoView());
  // It is told that it is in sight.
  await page.waitForTimeout(500);
  const start = now() + 600_000;
  const frames = Array.from({ length: ROUNDS }, (_, i) => {
    const frame = liveFrame(raceAt(RACE, start), now());
    const factor = i % 2 ? 1 : 0.7;
    for (const { odds } of frame.pools)
      for (const record of odds) record.odd = Math.round(record.odd * factor);
    // Later than those that the server sends meanwhile.
    return [...encodeOddsFrame({ ...frame, time: now() + 3_600_000 + i })];
  });
  const times = await shown.evaluate(async (part, frames) => {
    // Those out of sight catch up as one scrolls.
    const isInSight = (cell: Element) => {
      const { top, bottom } = cell.getBoundingClientRect();
      return top >= 0 && bottom <= innerHeight;
    };
    const figures = () =>
      [...part.querySelectorAll('.value, [role=gridcell] > span')]
        .filter(isInSight)
        .map((cell) => cell.textContent);
    const settled = async () => {
      for (let turn = 0; turn < 100; turn++) await null;
    };
    const times: number[] = [];
    // One that was under way when the holding began still runs by itself; those after it are held.
    const notices: (() => void)[] = (window.heldNotices = []);
    while (!notices.length) await new Promise((resolve) => setTimeout(resolve, 200));
    for (const bytes of frames) {
      const before = figures();
      const data = Uint8Array.from(bytes).buffer;
      await new Promise((resolve) => setTimeout(resolve, 300));
      await new Promise<void>((resolve) => {
        requestAnimationFrame(async () => {
          const start = performance.now();
          window.link.onmessage!(new MessageEvent('message', { data }));
          await settled();
          for (const notice of notices.splice(0)) notice();
          await settled();
          // Its turn comes after the paint.
          const { port1, port2 } = new MessageChannel();
          port1.onmessage = () => resolve(void times.push(performance.now() - start));
          port2.postMessage(0);
        });
      });
      const after = figures();
      const same = after.filter((text, i) => text === before[i]).length;
      if (times.length > 1 && same > after.length / 50) throw new Error(`${same} of ${after.length} stay`);
    }
    window.heldNotices = undefined;
    return times;
  }, frames);
  return {
    name: `live frame with all new odds, ${name} on screen, from socket to paint / one frame, on a processor ${SLOWER} times slower`,
    value: median(times.slice(2)) / FRAME,
    limit: 1,
  };
}

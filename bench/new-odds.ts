import { type Page } from 'playwright-core';
import { encodeOddsFrame } from '#protocol/odds-frames';
import { type AppServer } from '../server/app-server';
import { liveFrame } from '../server/odds/frames';
import { type RacePlan } from '../server/odds/race-plan';
import { type Figure, median } from './figure';
import { raceAt } from './odds';

const ROUNDS = 20;

interface NewOdds {
  /** What changes, for the table. */
  name: string;
  races: readonly RacePlan[];
  /** Where their odds show, and what each of them stands in. */
  region: string;
  figures: string;
}

/**
 * New odds, each of them different from the one before, until they are painted. A hundred texts take a browser longer than
 * one frame, whoever writes them: the app is measured against the browser alone.
 */
export async function newOdds(
  page: Page,
  server: AppServer,
  { name, races, ...where }: NewOdds,
): Promise<Figure> {
  const start = server.now() + 600_000;
  const updates = Array.from({ length: ROUNDS }, (_, i) =>
    races.map(({ raceId, raceNum }) => {
      const frame = { ...liveFrame(raceAt(raceNum, start), server.now()), raceId };
      const factor = i % 2 ? 1 : 0.7;
      for (const { odds } of frame.pools)
        for (const record of odds) record.odd = Math.round(record.odd * factor);
      // Later than those that the server sends meanwhile.
      return [...encodeOddsFrame({ ...frame, time: server.now() + 3_600_000 + i })];
    }),
  );
  const { app, browser } = await page.evaluate(timeUpdates, { ...where, updates });
  return {
    name: `new odds ${name}, from the engine's notice to paint / the browser alone writing the same texts`,
    value: median(app.slice(2)) / median(browser.slice(2)),
    limit: 2,
  };
}

/** Runs in the page. */
async function timeUpdates(what: { region: string; figures: string; updates: number[][][] }) {
  const region = document.querySelector(what.region)!;
  // Those out of sight catch up as one scrolls.
  const isInSight = (cell: Element) => {
    const { top, bottom } = cell.getBoundingClientRect();
    return top >= 0 && bottom <= innerHeight;
  };
  const figures = () => [...region.querySelectorAll(what.figures)].filter(isInSight);
  const textsOf = (cells: Element[]) => cells.map(({ textContent }) => textContent);
  const settled = async () => {
    for (let turn = 0; turn < 100; turn++) await null;
  };
  const timed = async (work: () => void) => {
    let start = 0;
    await window.painted(() => {
      start = performance.now();
      work();
    });
    return performance.now() - start;
  };
  const pause = () => new Promise((resolve) => setTimeout(resolve, 300));
  const [app, browser]: number[][] = [[], []];
  // One that was under way when the holding began still runs by itself; those after it are held.
  const notices: (() => void)[] = (window.heldNotices = []);
  while (!notices.length) await new Promise((resolve) => setTimeout(resolve, 200));
  for (const frames of what.updates) {
    const before = textsOf(figures());
    for (const bytes of frames)
      window.link.onmessage!(new MessageEvent('message', { data: Uint8Array.from(bytes).buffer }));
    await settled();
    await pause();
    app!.push(
      await timed(() => {
        for (const notice of notices.splice(0)) notice();
      }),
    );
    const cells = figures();
    const after = textsOf(cells);
    // Reserves have none, nor has any pair with the runner that is withdrawn as the night of these figures begins.
    const same = after.filter((text, i) => text === before[i]).length;
    if (app!.length > 1 && same > after.length / 5) throw new Error(`${same} of ${after.length} stay`);

    const write = (texts: string[]) =>
      cells.forEach((cell, i) => ((cell.firstChild as Text).data = texts[i]!));
    await pause();
    browser!.push(await timed(() => write(before)));
    write(after);
  }
  window.heldNotices = undefined;
  // The engine gives no other notice before this one has come.
  for (const notice of notices) notice();
  return { app: app!, browser: browser! };
}

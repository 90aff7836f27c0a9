/*
 * Opens the odds page at one race, chooses the view of the night and gives two figures: the
 * opening of that view against inserting its finished markup, and the dearest step of a sideways
 * scroll. The openings run first and leave the grid open, which the scroll needs.
 */
import { type Locator } from 'playwright-core';
import { median, type Figure } from './figure';
import { FRAME, onRaceCard, openOdds, SLOWER } from './on-race-card';
import { openings } from './openings';

/** Has fourteen runners, and 25 captures of the night. */
const RACE = 5;
const ROUNDS = 10;

/** How a large field was bet on, hour by hour. */
export const overnightOdds = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    await openOdds(page);
    const top = page.locator('page-odds-hot-trend');
    const race = top.locator('main-header .race').nth(RACE - 1);
    await race.dispatchEvent('click');
    const views = top.locator('odds-hot-trend-header [role=tab]');
    await views.nth(1).dispatchEvent('click');
    await top.locator('overnight-bar select').selectOption({ index: 1 });
    const grid = top.locator('time-grid[aria-colcount="26"]');
    await grid.waitFor();
    const figures = await openings(page, [
      {
        name: 'odds of the night',
        region: 'time-grid',
        tap: 'odds-hot-trend-header [role=tab]',
        place: 1,
        prepare: () => views.first().dispatchEvent('click'),
      },
    ]);
    return [...figures, await sidewaysScroll(grid)];
  });

/** What the dearest frame costs while a finger moves the grid to its oldest column and back. */
async function sidewaysScroll(grid: Locator): Promise<Figure> {
  const passes = await grid.evaluate(async (grid, rounds) => {
    const end = grid.scrollWidth - grid.clientWidth;
    const passes: number[][] = [];
    for (let round = 0; round < rounds; round++) {
      const frames: number[] = [];
      // Out and back in 41 steps: step 0 stands at 0, step 10 halfway, step 20 at the end, step 40
      // at 0 again.
      for (const to of [...Array(41).keys()].map((step) => end * (1 - Math.abs(step / 20 - 1)))) {
        await window.painted();
        const start = performance.now();
        grid.scrollLeft = to;
        // The browser sends its own scroll event only with the next frame, after the clock is
        // read. Sent by hand, it runs the listeners within the measured time, and reading the
        // width forces the layout.
        grid.dispatchEvent(new Event('scroll'));
        void grid.scrollWidth;
        frames.push(performance.now() - start);
      }
      passes.push(frames);
    }
    return passes;
  }, ROUNDS);
  // Median of each step over the passes first, then the highest, so that a hitch in a single pass
  // is not taken for a dear step.
  const frames = passes[0]!.map((_, frame) => median(passes.map((pass) => pass[frame]!)));
  return {
    name: `sideways scroll through the night, dearest step / one frame, on a processor ${SLOWER} times slower`,
    value: Math.max(...frames) / FRAME,
    limit: 1,
  };
}

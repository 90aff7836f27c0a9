/*
 * Replays the change log in Chromium, then has a worker run the same statements bare, and makes
 * two ratios of the times. The worker has to come second: it needs the transaction sizes that the
 * replay recorded, and works on the tables the replay made in Racing.db.
 */
import { inChromium } from './in-chromium';
import { median, type Figure } from './figure';

/** Replaying the change log, against its statements alone; and what a screen notices of it. */
export async function replayOfChangeLog(): Promise<Figure[]> {
  const { times, waits, bare } = await inChromium(
    async (page) => {
      await page.addScriptTag({ url: '/replay.page.js', type: 'module' });
      // The module sets this at its very end, so once it is there the replay can be called.
      await page.waitForFunction(() => 'replay' in window);
      return page.evaluate(async () => {
        const replayed = await window.replay();
        const worker = new Worker('/replay.worker.js', { type: 'module' });
        const bare = await new Promise<number[]>((resolve) => {
          worker.onmessage = ({ data }) => resolve(data);
          worker.postMessage(replayed.sizes);
        });
        return { ...replayed, bare };
      });
    },
    { 'replay.page': 'bench/replay.page.ts', 'replay.worker': 'bench/replay.worker.ts' },
  );
  return [
    {
      name: 'replay of 10,000 change-log entries / the same statements bare in the worker',
      value: median(times) / median(bare),
      limit: 2,
    },
    {
      name: "a query's longest wait during a replay / the longest transaction",
      value: median(waits),
      limit: 1.5,
    },
  ];
}

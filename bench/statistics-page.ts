import { type Page } from 'playwright-core';
import { median, type Figure } from './figure';
import { onRaceCard } from './on-race-card';
import { timeInsertion } from './openings';

const ROUNDS = 12;
const PAGE = 'page-stats';
const TABLES = `${PAGE} ion-content .tables`;
/** The box of the race card that leads to the topmost table. */
const WAY = 'page-race-cards stat-race-card thead button';

/** The twelve tables of a race of 14 runners, next to their finished markup and the same statements alone. */
export const statisticsPage = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    await page.locator(WAY).first().waitFor();
    await page.evaluate(noteStatements);
    const times = { first: [] as number[], all: [] as number[], bare: [] as number[] };
    for (let round = 0; round < ROUNDS; round++) {
      const { first, all } = await page.evaluate(timeOpening, { tap: WAY, tables: TABLES });
      await page.waitForTimeout(1000);
      const statements = await page.evaluate(timeStatements);
      const insertion = await page.evaluate(timeInsertion, TABLES);
      times.first.push(first);
      times.all.push(all);
      times.bare.push(insertion + statements);
      await leave(page);
    }
    const ratio = (times: number[], bare: number[]) => median(times) / median(bare);
    const against = 'from tap to paint / inserting the finished markup plus the bare statements';
    return [
      {
        name: `the first four statistics tables, ${against}`,
        value: ratio(times.first, times.bare),
        limit: 4,
      },
      { name: `all twelve statistics tables, ${against}`, value: ratio(times.all, times.bare), limit: 4 },
    ];
  });

async function leave(page: Page): Promise<void> {
  await page.evaluate(() => history.back());
  await page.locator(PAGE).waitFor({ state: 'detached' });
  await page.waitForTimeout(500);
}

/** Runs in the page: until four tables have rows, and until all of them do. */
async function timeOpening(what: { tap: string; tables: string }): Promise<{ first: number; all: number }> {
  const count = (sections: string) => document.querySelectorAll(`${what.tables} > ${sections}`).length;
  const filled = () => count('section:has(tbody tr:not(.waiting))');
  if (filled()) throw new Error('The page is open before the tap');
  await window.painted();
  window.statements = [];
  const start = performance.now();
  document.querySelector<HTMLElement>(what.tap)!.click();
  do await window.painted();
  while (filled() < 4);
  const first = performance.now() - start;
  while (filled() < count('section')) await window.painted();
  return { first, all: performance.now() - start };
}

/** Runs in the page: keeps what it asks the databases. */
function noteStatements(): void {
  const { postMessage } = Worker.prototype;
  Worker.prototype.postMessage = function (this: Worker, ...message: unknown[]) {
    const [call] = message as [Asked];
    if (call.command === 'run') window.statements?.push([this, call]);
    return Reflect.apply(postMessage, this, message);
  };
}

/** Runs in the page: what the opening asked is asked once more, all at once, and nobody looks at the answers. */
async function timeStatements(): Promise<number> {
  const asked = window.statements!.filter(([, { args }]) => /^\s*(SELECT|WITH)/.test(args[1] as string));
  window.statements = undefined;
  const last = -asked.length;
  const start = performance.now();
  await new Promise<void>((resolve) => {
    const [[worker]] = asked as [[Worker, Asked]];
    const hear = ({ data }: MessageEvent<{ id: number }>) => {
      if (data.id !== last) return;
      worker.removeEventListener('message', hear);
      resolve();
    };
    worker.addEventListener('message', hear);
    asked.forEach(([, call], i) => worker.postMessage({ ...call, id: -i - 1 }));
  });
  return performance.now() - start;
}

interface Asked {
  command: string;
  id: number;
  args: unknown[];
}

declare global {
  interface Window {
    /** Set, it gets what the page asks the databases. */
    statements?: [Worker, Asked][];
  }
}

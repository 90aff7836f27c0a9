import { type Page } from 'playwright-core';
import { median, type Figure } from './figure';

const ROUNDS = 20;

/** Something that a tap opens. */
export interface Opening {
  name: string;
  /** Where it stands once it is open. */
  region: string;
  /** What the tap draws in all, when that is more than the region: the page around it. */
  whole?: string;
  /** What is tapped: the first that the selector finds, or the one of that place. */
  tap: string;
  place?: number;
  /** Brings the page to where the tap is possible, and the region is closed. */
  prepare: () => Promise<unknown>;
}

/** How long each takes to open, next to the browser inserting the same markup ready-made. In turns, not one by one. */
export async function openings(page: Page, all: readonly Opening[]): Promise<Figure[]> {
  const times = all.map(() => ({ openings: [] as number[], insertions: [] as number[] }));
  for (let round = 0; round < ROUNDS; round++) {
    for (const [i, { region, whole = region, tap, place = 0, prepare }] of all.entries()) {
      await prepare();
      await page.waitForTimeout(300);
      times[i]!.openings.push(await page.evaluate(timeOpening, { region, tap, place }));
      await page.waitForTimeout(700);
      times[i]!.insertions.push(await page.evaluate(timeInsertion, whole));
      await page.waitForTimeout(200);
    }
  }
  return all.map(({ name }, i) => ({
    name: `opening of the ${name}, from tap to paint / inserting the finished markup`,
    value: median(times[i]!.openings) / median(times[i]!.insertions),
    limit: 4,
  }));
}

/** Runs in the page: from the tap until the region is there with something in it. */
export async function timeOpening(what: { region: string; tap: string; place: number }): Promise<number> {
  const target = document.querySelectorAll<HTMLElement>(what.tap)[what.place]!;
  const isOpen = () => !!document.querySelector(what.region)?.textContent?.trim();
  if (isOpen()) throw new Error(`${what.region} is open before the tap`);
  await window.painted();
  const start = performance.now();
  target.click();
  do await window.painted();
  while (!isOpen());
  return performance.now() - start;
}

/** Runs in the page. */
export async function timeInsertion(region: string): Promise<number> {
  const shown = document.querySelector<HTMLElement>(region)!;
  const copy = shown.cloneNode() as HTMLElement;
  const markup = shown.innerHTML;
  shown.replaceWith(copy);
  await window.painted();
  const start = performance.now();
  copy.innerHTML = markup;
  await window.painted();
  const time = performance.now() - start;
  copy.replaceWith(shown);
  return time;
}

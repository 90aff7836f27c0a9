/*
 * Times the way to a horse's page, first from the race card and then from one runner to the next.
 * Each round taps, waits until the page tells of the tapped horse, lets it settle, and then times
 * the browser inserting the markup now shown. The result is the median tap divided by the median
 * insertion. The second series starts on the page that the last round of the first one left open.
 */
import { type Page } from 'playwright-core';
import { median, type Figure } from './figure';
import { onRaceCard } from './on-race-card';

const ROUNDS = 20;
const PAGE = 'page-in-race-horse-details';
const SECTION = 'in-race-horse-details-finesse-tabs';
/** What tells of the horse, and what stands around it. */
const ABOUT_HORSE = ['.head', SECTION];
const WHOLE_PAGE = ['main-header', 'in-race-horses-tabs', ...ABOUT_HORSE];

/** A horse's page from the race card, and from one runner to the next. */
export const horsePage = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    const opening = await compare(page, WHOLE_PAGE, async (round) => {
      // In the first round no such page is open, and going back then would leave the race card.
      await page.evaluate((name) => document.querySelector(name) && history.back(), PAGE);
      await page.locator(PAGE).waitFor({ state: 'detached' });
      return { tap: 'runner-list .name button', place: round % 8 };
    });
    // The chosen tab is not counted, so the place shifts with the choice. With five tabs A to E
    // and A chosen, places 0, 1, 2 and 3 lead to B, C, D and E in turn, and the next 0 back to A.
    const change = await compare(page, ABOUT_HORSE, (round) =>
      Promise.resolve({ tap: `${PAGE} .tab:has(> b):not(.chosen)`, place: round % 4 }),
    );
    return [
      { name: "a horse's page, from tap to paint / inserting the finished markup", value: opening, limit: 4 },
      {
        name: 'from one runner to the next, from tap to paint / inserting the finished markup',
        value: change,
        limit: 4,
      },
    ];
  });

/** Each round taps another horse. */
async function compare(
  page: Page,
  parts: string[],
  prepare: (round: number) => Promise<{ tap: string; place: number }>,
): Promise<number> {
  const taps: number[] = [];
  const insertions: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const target = await prepare(round);
    await page.waitForTimeout(500);
    taps.push(await page.evaluate(timeTap, { ...target, page: PAGE, section: SECTION }));
    await page.waitForTimeout(700);
    insertions.push(await page.evaluate(timeInsertion, { page: PAGE, parts }));
  }
  return median(taps) / median(insertions);
}

/** Runs in the page: from the tap until the head and the section are there and tell of the tapped horse. */
async function timeTap(what: { tap: string; place: number; page: string; section: string }): Promise<number> {
  const target = document.querySelectorAll<HTMLElement>(what.tap)[what.place]!;
  const name = target.ariaLabel ?? target.querySelector('.ui-hidden')!.textContent;
  // The name alone is not enough: the head may be there before the section has any text. A head
  // marked `former` doesn't count, nor does a page that is still invisible.
  const isShown = () => {
    const page = document.querySelector(`${what.page}:not(.ion-page-invisible)`);
    const head = page?.querySelector('.head:not(.former) .name')?.textContent?.trim();
    return head === name && !!page!.querySelector(what.section)?.textContent?.trim();
  };
  // If the horse were already shown, the loop below would end after one paint and report a time
  // that means nothing.
  if (isShown()) throw new Error(`${name} is shown before the tap`);
  await window.painted();
  const start = performance.now();
  target.click();
  do await window.painted();
  while (!isShown());
  return performance.now() - start;
}

/** Runs in the page. */
export async function timeInsertion(what: { page: string; parts: string[] }): Promise<number> {
  const shown = what.parts.map((part) => document.querySelector<HTMLElement>(`${what.page} ${part}`)!);
  const markup = shown.map((part) => part.innerHTML);
  // A shallow clone keeps the tag and its attributes, so the styles that hang on them apply, but
  // none of the children.
  const copies = shown.map((part) => part.cloneNode() as HTMLElement);
  shown.forEach((part, i) => part.replaceWith(copies[i]!));
  await window.painted();
  const start = performance.now();
  copies.forEach((copy, i) => (copy.innerHTML = markup[i]!));
  await window.painted();
  const time = performance.now() - start;
  // The app's own elements return, as the next round has to tap and change them.
  copies.forEach((copy, i) => copy.replaceWith(shown[i]!));
  return time;
}

/*
 * Compares the time the results page needs to show another past race with the time its finished
 * markup takes to insert. A horse's record leads to the page once; both comparisons then run on
 * that open page, so each round starts from the race the round before left there. Playwright sets
 * the pace, while timeChange runs inside the page and gets its selector, kind of change and round
 * as arguments.
 */
import { type Page } from 'playwright-core';
import { median, type Figure } from './figure';
import { choose, openHorse } from './horse-with-a-past';
import { onRaceCard } from './on-race-card';
import { timeInsertion } from './openings';

const ROUNDS = 20;
const PAGE = 'page-race-history-n-dividend:not(.ion-page-invisible)';
const RESULT = `${PAGE} main`;

/** From one past race to the next of its day, and to another year. */
export const raceResults = (): Promise<Figure[]> =>
  onRaceCard(async (page, seasonFolder) => {
    await openHorse(page, seasonFolder);
    await choose(page, 1);
    // The notice of the first time.
    await page.locator('ion-alert button').click();
    await page.locator('horse-form-records .record').first().waitFor();
    await page.locator('horse-form-records-race .record').first().click();
    await page.locator('zooming-popup footer button').first().click();
    await page.locator(`${PAGE} result-runners tbody`).first().waitFor();

    const race = await compare(page, 'race');
    const year = await compare(page, 'year');
    const figure = 'from tap to paint / inserting the finished markup';
    return [
      { name: `another past race, ${figure}`, value: race, limit: 4 },
      { name: `past races of another year, ${figure}`, value: year, limit: 4 },
    ];
  });

async function compare(page: Page, what: 'race' | 'year'): Promise<number> {
  const [changes, insertions]: number[][] = [[], []];
  for (let round = 0; round < ROUNDS; round++) {
    await page.waitForTimeout(300);
    changes!.push(await page.evaluate(timeChange, { page: PAGE, what, round }));
    await page.waitForTimeout(700);
    insertions!.push(await page.evaluate(timeInsertion, RESULT));
  }
  return median(changes!) / median(insertions!);
}

/** Runs in the page: until its head, its table and its dividends all tell of another race. */
async function timeChange(how: { page: string; what: string; round: number }): Promise<number> {
  const page = document.querySelector(how.page)!;
  const texts = () =>
    ['past-race-summary', 'result-runners tbody', 'dividend'].map((part) =>
      page.querySelector(part)?.textContent?.trim(),
    );
  const before = texts();
  // Empty text counts as not shown, so a part that is cleared before it is filled does not stop
  // the clock early.
  const isShown = () =>
    !page.querySelector('.former') && texts().every((text, i) => text && text !== before[i]);
  const [years] = page.querySelectorAll<HTMLSelectElement>('day-chooser select');
  // Without the selected tab, so that a tap leads to a different race. The round picks among the
  // rest: with 4 others, round 5 taps index 1.
  const others = page.querySelectorAll<HTMLElement>('past-race-chooser [role=tab][aria-selected=false]');
  await window.painted();
  const start = performance.now();
  if (how.what === 'year') {
    // Wraps round at the end: with 3 years, index 2 gives (2 + 1) % 3 = 0.
    years!.selectedIndex = (years!.selectedIndex + 1) % years!.options.length;
    // Setting the index from a script fires no event, so the page would not notice the new year
    // without this.
    years!.dispatchEvent(new Event('change'));
  } else others[how.round % others.length]!.click();
  do await window.painted();
  while (!isShown());
  return performance.now() - start;
}

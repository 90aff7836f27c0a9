/*
 * Times four things on the records of a horse with many runs: opening them, loading each further
 * page, changing the filter, and scrolling. The steps share one page and build on each other: the
 * further pages are loaded until none is left, and only then do the filter and the scrolling work
 * on the full list. Changes are divided by the time the browser needs to insert the same finished
 * markup, scrolling by the length of one frame.
 */
import { type Page } from 'playwright-core';
import { median, type Figure } from './figure';
import { FRAME, onRaceCard, SLOWER } from './on-race-card';
import { choose, openHorse, PICKER, timeScrolling } from './horse-with-a-past';
import { openings, timeInsertion } from './openings';

const MANY_RUNS = 50;
const ROUNDS = 12;
const LIST = 'horse-form-records > div';

/** What a horse did: the first page, each further one, a filter, and scrolling through all of it. */
export const formRecords = (): Promise<Figure[]> =>
  onRaceCard(async (page, seasonFolder) => {
    await openHorse(page, seasonFolder);
    // Opening the section once beforehand gets the notice out of the way, which would otherwise
    // cover the rounds that are timed.
    await choose(page, 1);
    // The notice of the first time.
    await page.locator('ion-alert button').click();
    const [first] = await openings(page, [
      {
        name: 'form records of a horse with many runs',
        region: LIST,
        tap: '[role=menuitemradio]',
        place: 1,
        prepare: async () => {
          await choose(page, 0);
          await page.locator(PICKER).click();
        },
      },
    ]);
    const further = await furtherPages(page);
    const filter = await filterChange(page);
    const scrolling = await page.evaluate(timeScrolling, LIST);
    const next = 'from the change to paint / inserting the finished markup';
    return [
      first!,
      { name: `a further page of form records, ${next}`, value: further, limit: 4 },
      { name: `another filter of the form records, ${next}`, value: filter, limit: 4 },
      {
        name: `scrolling through the form records / one frame, on a processor ${SLOWER} times slower`,
        value: median(scrolling) / FRAME,
        limit: 1.1,
      },
    ];
  });

async function furtherPages(page: Page): Promise<number> {
  const [changes, insertions]: number[][] = [[], []];
  // The list holds a `loading-more` element as long as there is more to fetch, so its absence ends
  // the loop.
  while (await page.locator(`${LIST} > loading-more`).count()) {
    // Counted before the change, so that the insertion afterwards takes only the children from
    // this place on and not the whole list.
    const from = await page.locator(`${LIST} > *`).count();
    changes!.push(await page.evaluate(timeChange, { list: LIST, filter: null }));
    await page.waitForTimeout(500);
    insertions!.push(await page.evaluate(timeInsertionFrom, { list: LIST, from }));
  }
  // Checked once everything is loaded: with a shorter list the figures would still come out, but
  // mean something else.
  const runs = await page.locator(`${LIST} > [data-run]`).count();
  if (runs < MANY_RUNS) throw new Error(`No horse has run ${MANY_RUNS} times any more`);
  return median(changes!) / median(insertions!);
}

async function filterChange(page: Page): Promise<number> {
  const [changes, insertions]: number[][] = [[], []];
  // Even rounds choose entry 2 and odd ones entry 0, so each round changes the filter. The two
  // must show different numbers of runs, as `timeChange` waits until the number differs.
  for (let round = 0; round < ROUNDS; round++) {
    // All records, or those over the same distance.
    changes!.push(await page.evaluate(timeChange, { list: LIST, filter: round % 2 ? 0 : 2 }));
    await page.waitForTimeout(700);
    insertions!.push(await page.evaluate(timeInsertion, LIST));
    await page.waitForTimeout(200);
  }
  return median(changes!) / median(insertions!);
}

/** Runs in the page: until there are more or fewer runs, after a scroll to the end or another choice of the filter. */
async function timeChange({ list, filter }: { list: string; filter: number | null }): Promise<number> {
  const countRuns = () => document.querySelectorAll(`${list} > [data-run]`).length;
  const before = countRuns();
  await window.painted();
  const start = performance.now();
  // Compared with null, since 0 is a filter too: the first entry.
  if (filter === null) document.querySelector(`${list} > :last-child`)!.scrollIntoView();
  else {
    const select = document.querySelector<HTMLSelectElement>('form-records-bar select')!;
    select.selectedIndex = filter;
    // Setting `selectedIndex` from a script fires no event, so the app would not notice the
    // choice.
    select.dispatchEvent(new Event('change'));
  }
  do await window.painted();
  while (countRuns() === before);
  return performance.now() - start;
}

/** Runs in the page. */
async function timeInsertionFrom({ list, from }: { list: string; from: number }): Promise<number> {
  const parent = document.querySelector(list)!;
  const added = [...parent.children].slice(from);
  const markup = added.map(({ outerHTML }) => outerHTML).join('');
  const holder = document.createElement('div');
  // A comment node keeps the place of each part. The very same elements go back afterwards, so
  // whatever the app has bound to them still holds in the next round.
  const places = added.map((part) => {
    const place = document.createComment('');
    part.replaceWith(place);
    return place;
  });
  await window.painted();
  const start = performance.now();
  holder.innerHTML = markup;
  // The markup is parsed in a detached holder and enters the page in one step, which leaves a
  // single layout to be painted.
  parent.append(holder);
  await window.painted();
  const time = performance.now() - start;
  holder.remove();
  places.forEach((place, i) => place.replaceWith(added[i]!));
  return time;
}

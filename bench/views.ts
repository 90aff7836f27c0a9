import { type Page } from 'playwright-core';
import { type Figure } from './figure';
import { oddsUpdate, onRaceCard } from './on-race-card';

/** By their places in the menu. */
const VIEWS = [
  { name: 'rows', choice: 0, region: 'runner-list' },
  { name: 'boxes', choice: 2, region: 'alert-boxes' },
  { name: 'comparison', choice: 3, region: 'race-comparison' },
];
const STATISTICS = { fold: 'race-statistics h2 button', region: 'stat-race-card' };

/** The other ways to look at the runners, and the section that folds. */
export const views = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    // The first time, the app has a word about tablets.
    await chooseView(page, 1);
    await page.locator('ion-alert button').click();
    const changes = await page.evaluate(timeOpenings, { views: VIEWS, statistics: STATISTICS, rounds: 20 });
    const figures: Figure[] = changes.map(([name, value]) => ({
      name: `opening of the ${name}, from tap to paint / inserting the finished markup`,
      value,
      limit: 4,
    }));
    for (const { name, choice } of VIEWS.slice(1)) {
      await chooseView(page, choice);
      figures.push(await oddsUpdate(page, name));
    }
    return figures;
  });

async function chooseView(page: Page, choice: number): Promise<void> {
  await page.locator('race-view-menu button').first().click();
  await page.getByRole('menuitemradio').nth(choice).click();
}

/** Runs in the page: each thing that opens, and the middle of its times in terms of its markup's. */
async function timeOpenings(what: {
  views: typeof VIEWS;
  statistics: typeof STATISTICS;
  rounds: number;
}): Promise<[name: string, ratio: number][]> {
  const { views, statistics, rounds } = what;
  const middle = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]!;
  const rest = (time: number) => new Promise((resolve) => setTimeout(resolve, time));
  const find = (selector: string) => document.querySelector<HTMLElement>(`page-race-cards ${selector}`);

  /** From the tap until the region is there with something in it. */
  const opening = async (tap: () => void, region: string) => {
    await window.painted();
    const start = performance.now();
    tap();
    do await window.painted();
    while (!find(region)?.textContent?.trim());
    return performance.now() - start;
  };
  const insertion = async (region: string) => {
    const shown = find(region)!;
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
  };

  const times = new Map<string, { openings: number[]; insertions: number[] }>();
  const note = async (name: string, region: string, tap: () => void) => {
    const { openings, insertions } = times.get(name) ?? { openings: [], insertions: [] };
    openings.push(await opening(tap, region));
    await rest(700);
    insertions.push(await insertion(region));
    times.set(name, { openings, insertions });
    await rest(200);
  };
  for (let round = 0; round < rounds; round++) {
    for (const { name, choice, region } of [...views.slice(1), views[0]!]) {
      find('race-view-menu button')!.click();
      await rest(300);
      const choices = document.querySelectorAll<HTMLElement>('[role=menuitemradio]');
      await note(name, region, () => choices[choice]!.click());
    }
    find(statistics.fold)!.click();
    await rest(200);
    await note('statistics', statistics.region, () => find(statistics.fold)!.click());
  }
  return [...times].map(([name, { openings, insertions }]) => [name, middle(openings) / middle(insertions)]);
}

/*
 * Gives three figures for the race card: new odds on the rows, a change between the two largest
 * fields, and the longest wait for a frame in a fast scroll. The change of race takes its page and
 * selectors as a parameter, so that other pages with the same header of races can be measured too.
 * It ends on the largest field, and that is what the scroll then moves through.
 */
import { type Page } from 'playwright-core';
import { type Figure } from './figure';
import { oddsUpdate, onRaceCard } from './on-race-card';

export const raceCard = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    // The next race to run is on screen, and only its odds move all the time: so they come first.
    const update = await oddsUpdate(page);
    return [await changeOfRace(page), update, await fastScroll(page)];
  });

/** What a change of race exchanges, and a name in it that tells when it is done. */
const RUNNERS = { page: 'page-race-cards', region: 'runner-list', name: 'runner-list h3' };

/** To and fro between the two largest fields, and then their finished markup in the same place. */
export async function changeOfRace(page: Page, what = RUNNERS): Promise<Figure> {
  const value = await page.evaluate(async (what) => {
    const rounds = 20;
    const find = (selector: string) => document.querySelector<HTMLElement>(`${what.page} ${selector}`)!;
    // The function runs in the page and can't reach this module's imports, so it brings its own
    // median. Of 20 values it takes the one at index 10, the upper of the middle two.
    const middle = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]!;
    const tabs = [...document.querySelectorAll<HTMLElement>(`${what.page} main-header .race`)];

    const sizes: [tab: HTMLElement, rows: number][] = [];
    for (const tab of tabs) {
      tab.click();
      await new Promise((resolve) => setTimeout(resolve, 1500));
      // The length of the markup stands for the size of the field.
      sizes.push([tab, find(what.region).innerHTML.length]);
    }
    const [first, second] = sizes.sort((a, b) => b[1] - a[1]).map(([tab]) => tab);

    const firstRunner = () => find(what.name)?.textContent;
    const changes: number[] = [];
    const markup: string[] = [];
    for (let i = 0; i < rounds; i++) {
      await window.painted();
      const former = firstRunner();
      const start = performance.now();
      (i % 2 ? first! : second!).click();
      do await window.painted();
      while (firstRunner() === former);
      changes.push(performance.now() - start);
      // Place 0 keeps the second largest field and place 1 the largest; the insertions below
      // alternate in the same order.
      markup[i % 2] = find(what.region).innerHTML;
      await new Promise((resolve) => setTimeout(resolve, 300));
    }

    const shown = find(what.region);
    const copy = shown.cloneNode() as HTMLElement;
    // An empty copy takes the markup, so the app's own element stays untouched and can go back in
    // at the end.
    shown.replaceWith(copy);
    const inserts: number[] = [];
    for (let i = 0; i < rounds; i++) {
      await window.painted();
      const start = performance.now();
      copy.innerHTML = markup[i % 2]!;
      await window.painted();
      inserts.push(performance.now() - start);
      await new Promise((resolve) => setTimeout(resolve, 300));
    }
    copy.replaceWith(shown);
    return middle(changes) / middle(inserts);
  }, what);
  return {
    name: `change of race on ${what.page}, from tap to paint / inserting the finished markup`,
    value,
    limit: 4,
  };
}

async function fastScroll(page: Page): Promise<Figure> {
  const longest = await page.evaluate(async () => {
    const content = document.querySelector('page-race-cards ion-content') as unknown as {
      getScrollElement(): Promise<HTMLElement>;
    };
    const scroller = await content.getScrollElement();
    const end = scroller.scrollHeight - scroller.clientHeight;
    let last = performance.now();
    let gap = 0;
    // Step 0 is at the top, step 60 at the bottom and step 120 at the top again, with one frame
    // awaited after each.
    for (let step = 0; step <= 120; step++) {
      // Down and up again within two seconds.
      scroller.scrollTop = end * (1 - Math.abs(1 - step / 60));
      await new Promise(requestAnimationFrame);
      const now = performance.now();
      gap = Math.max(gap, now - last);
      last = now;
    }
    return gap;
  });
  return { name: 'longest wait for a frame in a fast scroll / one second', value: longest / 1000, limit: 1 };
}

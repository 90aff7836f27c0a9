/*
 * Checks the overseas view of the odds page: its times, its gaps, its message for a race without
 * ratings, and its layout. The first test slows the page down and runs `changeRaces` inside it,
 * which returns a `Picture` for each frame it looked at that had runners. The test then compares
 * these with the race card and with the start times in the tabs, so a mix of two races shows even
 * if it lasted one frame.
 */
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { openOddsPage, type OddsPage } from './support/odds-page';
import { racesOfToday, runnersOf } from './support/race-card';

/** What a frame showed: whose ratings, and from when. */
interface Picture {
  race: number;
  names: string[];
  /** The oldest: it comes hours before the start, and stays. */
  first: string;
}

it('shows each race with its own times and runners, however fast race and view change on a slow device', async () => {
  const { page } = await openOverseasOdds();
  const { over, next } = racesOfToday();
  // A race already over, the next one and the one after it. The call below goes through them as
  // first, second, third, first, third, so it comes back to a race already seen and ends on the
  // third.
  const races = [over.at(-1)!, next, next + 1];
  // Read before the races change. A tab without a clock time gives undefined, and the check of the
  // times passes over that race.
  const starts = await page
    .locator('page-odds-hot-trend main-header .race')
    .evaluateAll((tabs) => tabs.map((tab) => /\d\d:\d\d/.exec(tab.textContent)?.[0]));
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 6 });
  // Playwright sends the function to the page as text, so it can use nothing from this module but
  // its argument.
  const pictures = await page.evaluate(changeRaces, [...races, races[0]!, races[2]!]);
  // Pictures of a single race would prove nothing about changing between races.
  expect(new Set(pictures.map(({ race }) => race)).size).toBeGreaterThan(1);
  for (const { race, names, first } of pictures) {
    expect(names).toEqual(runnersOf(race));
    // The race that starts next counts down in its tab.
    if (starts[race - 1]) expect(minutesBetween(first, starts[race - 1]!)).toBe(150);
  }
  expect(pictures.at(-1)!.race).toBe(races[2]);
});

it('leaves one gap where a runner lacks a rating, and says so when a race has none', async () => {
  const { top } = await openOverseasOdds();
  const gaps = top.locator('time-grid .cell', { hasText: '-' });
  await expect.poll(() => gaps.count()).toBe(1);
  const column = await gaps.getAttribute('data-column');
  // The column number of the gap serves as the index of its heading, so both must count from zero
  // and in the same order.
  await expect.poll(() => top.locator('.time').nth(Number(column)).innerText()).toContain('30 min');
  // Tabs count from zero: index 5 is race 6, which the message names.
  await top.locator('main-header .race').nth(5).click();
  await top.getByText('No overseas odds for race 6 yet').waitFor();
  expect(await top.locator('time-grid').count()).toBe(0);
});

it('keeps the runners, their odds and what the signs mean at every width, in every language', async () => {
  const { page, top } = await openOverseasOdds();
  await top
    .locator('main-header .race')
    .nth(racesOfToday().over[0]! - 1)
    .click();
  await top.locator('.time', { hasText: '30 sec' }).waitFor();
  await fits(page);
});

async function openOverseasOdds(): Promise<OddsPage> {
  const odds = await openOddsPage({ size: 'tablet' });
  await odds.top.getByRole('tab', { name: 'Overseas' }).click();
  await odds.page.locator('ion-alert').getByRole('button', { name: 'OK' }).click();
  await odds.page.locator('ion-alert').waitFor({ state: 'detached' });
  await odds.top.locator('time-grid .cell img').first().waitFor();
  return odds;
}

function minutesBetween(earlier: string, later: string): number {
  // Minutes since midnight, so both times must belong to the same day. "12:45" gives 12 * 60 + 45
  // = 765.
  const [from, to] = [earlier, later].map(
    (clock) => Number(clock.slice(0, 2)) * 60 + Number(clock.slice(3, 5)),
  );
  return to! - from!;
}

/** Runs in the page: race after race, with another view between, and each state that a frame showed. */
async function changeRaces(races: number[]): Promise<Picture[]> {
  const top = document.querySelector('page-odds-hot-trend')!;
  const tabs = () => [...top.querySelectorAll<HTMLElement>('main-header .race')];
  const views = [...top.querySelectorAll<HTMLElement>('[role=tab]')];
  const pictures: Picture[] = [];
  const look = async () => {
    // Looks once per frame, just before the browser paints it.
    await new Promise(requestAnimationFrame);
    // Without a current tab `findIndex` gives -1 and the race becomes 0, which is no race's
    // number.
    const race = tabs().findIndex((tab) => tab.ariaCurrent) + 1;
    const texts = (selector: string) =>
      Array.from(top.querySelectorAll(`overseas-odds ${selector}`), (cell) => cell.textContent.trim());
    const [names, first] = [texts('.row .name'), texts('.time b').at(-1)!];
    // A frame without names, as while a race loads, has nothing to compare and is left out.
    if (names.length) pictures.push({ race, names, first });
  };
  for (const race of races) {
    tabs()[race - 1]!.click();
    await look();
    // Away to the first view and back to the last without a frame between, so the view has to cope
    // with being left and entered at once.
    views[0]!.click();
    views.at(-1)!.click();
    await look();
  }
  const [wanted, longest] = [races.at(-1), performance.now() + 60_000];
  // Up to a minute for the last race to show its runners; after that the caller's check of the
  // last picture fails instead of the loop hanging.
  while (pictures.at(-1)?.race !== wanted && performance.now() < longest) await look();
  // What was asked for before must not come after.
  for (const end = performance.now() + 3000; performance.now() < end;) await look();
  return pictures;
}

/*
 * Opens the overnight view of the odds page through `openNight` and checks how it loads while one
 * scrolls, how it marks a row and how it changes races. `figures` takes the whole text of the grid
 * as the fingerprint of a race's night, which the tests compare.
 */
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { type OddsPage, openOddsPage } from './support/odds-page';
import { pageTime } from './support/page-time';

async function openNight(): Promise<OddsPage> {
  const odds = await openOddsPage();
  await odds.view('Overnight').click();
  await odds.top.locator('time-grid .cell', { hasText: /\d/ }).first().waitFor();
  return odds;
}

/** By a tap on the race in the header, which may be hidden while one reads. */
const openRace = (odds: OddsPage, race: number) => odds.race(race).dispatchEvent('click');
const figures = ({ top }: OddsPage) => top.locator('time-grid').innerText();

it('shows twelve hours at once on a phone, then capture after capture as one scrolls, of the race alone', async () => {
  const odds = await openNight();
  const { x, width } = (await odds.top.locator('time-grid .time', { hasText: '12 hr' }).boundingBox())!;
  expect(x + width).toBeLessThanOrEqual(odds.page.viewportSize()!.width);
  const sections = odds.top.locator('overnight-odds section');
  await expect.poll(() => sections.count()).toBe(1);
  for (let count = 2; count <= 5; count++) {
    await odds.top.locator('overnight-odds loading-more').scrollIntoViewIfNeeded();
    // At least, not exactly: one scroll may bring in more than one section.
    await expect.poll(() => sections.count()).toBeGreaterThanOrEqual(count);
  }
  // The betting on this race opened late: it has three captures.
  await openRace(odds, 9);
  await expect.poll(() => odds.top.locator('time-grid .time').count()).toBe(3);
  await expect.poll(() => sections.count()).toBe(1);
});

it('marks the row of a tapped figure, and never shows the night of another race', async () => {
  const odds = await openNight();
  const row = odds.top.locator('time-grid .row').nth(6);
  // A bet office missed this one.
  await row.locator('.cell', { hasText: '--' }).click();
  await expect.poll(() => row.getAttribute('class')).toContain('highlight');

  const nights: string[] = [];
  for (const race of [5, 8]) {
    await openRace(odds, race);
    // Waits until the grid shows none of the nights noted so far. For race 5 the list is empty and
    // this passes at once, so the second of page time below is what lets its figures settle.
    await expect.poll(async () => nights.includes(await figures(odds))).toBe(false);
    await pageTime(odds.page, 1000);
    nights.push(await figures(odds));
  }
  // No wait between the taps, so answers for earlier races may still be under way when race 8 is
  // chosen last. Its night was noted second, as `nights[1]`.
  for (const race of [5, 4, 8, 5, 8]) await openRace(odds, race);
  await pageTime(odds.page, 1000);
  await expect.poll(() => figures(odds)).toBe(nights[1]);
});

it('keeps the grid and the tables of the night whole at every width, in every language', async () => {
  const odds = await openNight();
  await odds.top.getByRole('button', { name: 'Show forecast odds' }).first().click();
  await odds.top.locator('last-odds-fct-table').waitFor();
  await fits(odds.page);
});

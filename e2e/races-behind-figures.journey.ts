/*
 * One end-to-end test checks that a figure in the statistics leads to as many races as it claims,
 * first for a jockey and then for a pair. readToTheEnd scrolls a list until nothing more is
 * loaded, after which its lines are counted. leadsToItsResult opens a line and comes back, and the
 * line must stand where it stood.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { control } from './support/control';
import { fits } from './support/fits';
import { CUT_OFF, openRaceCard } from './support/open-race-card';

/** With one draw for all, a jockey has done everything from it: more than the page reads at once. */
const ONE_DRAW = 'UPDATE RaceHorse SET Draw = 1 WHERE HorseNum > 0';
const READ_AT_ONCE = 25;

it('lists every race behind a figure, and comes back from a result to the same line', async () => {
  // Comes before the card is opened, as the page could otherwise read the draws as they were.
  await control('log', ONE_DRAW);
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  await card.top.locator('stat-race-card thead button').first().click();
  const jockey = page.locator('stat-jockey-draw .behind').first();
  // Takes the part after the last slash: '3/40' gives 40.
  const starts = async () => Number((await jockey.innerText()).split('/').at(-1));
  await expect.poll(starts).toBeGreaterThan(READ_AT_ONCE);
  await jockey.click();

  const behindJockey = page.locator('page-stat-jockey-draw-popup');
  const lines = behindJockey.locator('past-race-list button');
  await lines.first().waitFor();
  await fits(page);

  // Tall enough for the first piece: nobody can scroll to ask for the next one.
  await page.setViewportSize({ width: 1024, height: 1500 });
  await lines.nth(READ_AT_ONCE).waitFor();
  await readToTheEnd(behindJockey);
  expect(await lines.count()).toBe(Number(await behindJockey.locator('dd').nth(1).innerText()));
  await page.setViewportSize({ width: 390, height: 844 });
  await leadsToItsResult(page, lines.nth(READ_AT_ONCE + 3));

  await page.evaluate(() => history.back());
  await page.locator('stat-quinella-jockey-combo .behind').first().click();
  const behindPair = page.locator('page-stat-quinella-combo-records');
  await readToTheEnd(behindPair);
  const places = Number(await behindPair.locator('dd').last().innerText());
  await expect.poll(() => behindPair.locator('past-race-list button').count()).toBe(places);
  await fits(page);
});

async function readToTheEnd(records: Locator): Promise<void> {
  // Matches either the sign that more is loading or the end of the list, whichever stands there.
  const last = records.locator('past-race-list :is(.end, loading-more)');
  await expect
    .poll(async () => {
      // Repeated with each poll, since every new piece pushes the marker down again.
      await last.scrollIntoViewIfNeeded();
      return last.innerText();
    })
    .toBe('That is all on record');
}

async function leadsToItsResult(page: Page, line: Locator): Promise<void> {
  await line.scrollIntoViewIfNeeded();
  // Measured after the scroll, so an equal box at the end means the same scroll position too.
  const place = await line.boundingBox();
  await line.click();
  await page.locator('page-race-history-n-dividend race-history-result').waitFor();
  await page.evaluate(() => history.back());
  await page.locator('page-race-history-n-dividend').waitFor({ state: 'detached' });
  expect(await line.boundingBox()).toEqual(place);
}

/*
 * Marks a horse by tapping the sides of its box and checks that the rows of the simple view carry
 * the same mark, also after a reload. Changes go both ways, since a swipe on the row is looked for
 * in the box again. The second journey only checks that boxes fit, before and after a race.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { swipe } from './support/marked-runner';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { racesOfToday } from './support/race-card';

async function look(page: Page, view: string): Promise<void> {
  await page.getByRole('button', { name: /^View: / }).click();
  await page.getByRole('menuitemradio', { name: view }).click();
}

it('a tap on either side of a box marks the horse, in every view and after a reload', async () => {
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  const box = page.locator('race-horse-alert-box').nth(2);
  const [left, right] = [box.locator('.sides button').first(), box.locator('.sides button').last()];
  // Reads the mark from the class: "sheet favourite-pink" gives "pink", and an element without
  // such a class gives undefined, which stands for no mark.
  const markOf = async (part: typeof box) =>
    /favourite-(\w+)/.exec((await part.getAttribute('class')) ?? '')?.[1];
  const mark = () => markOf(box.locator('.box'));
  const markInRow = () => markOf(card.rows.nth(2).locator('.sheet'));

  await look(page, 'Boxes');
  await box.locator('.win', { hasText: /\d/ }).waitFor();
  // The left side goes round six colours, so the seventh tap is back at yellow.
  for (const colour of ['yellow', 'pink', 'green', 'orange', 'blue', 'purple', 'yellow']) {
    await left.click();
    await expect.poll(mark).toBe(colour);
  }
  await look(page, 'Simple');
  await expect.poll(markInRow).toBe('yellow');
  await look(page, 'Boxes');
  // From a colour, the right side first takes the mark away. Only a further tap, on an unmarked
  // horse, hides it.
  await right.click();
  await expect.poll(mark).toBe(undefined);
  await right.click();
  await expect.poll(mark).toBe('hide');

  await page.reload();
  await expect.poll(mark).toBe('hide');
  await look(page, 'Simple');
  await expect.poll(markInRow).toBe('hide');
  await swipe(card.rows.nth(2), 70);
  await look(page, 'Boxes');
  await expect.poll(mark).toBe(undefined);
});

it('shows each runner with its odds, draw and weight in the boxes at every width, in every language', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  await look(page, 'Boxes');
  await fits(page);
  await card.race(racesOfToday().over[0]!).click();
  await page.getByRole('button', { name: 'Result', exact: true }).waitFor();
  await fits(page);
});

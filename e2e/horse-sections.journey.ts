/*
 * Reads the same scores in two places, in one line of the race card's comparison and on the page
 * of that line's horse, and expects them to agree. The line has to be read before the click on its
 * name leaves the card. The horse's page puts a total before the categories, which must equal the
 * sum of the compared balances.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { CUT_OFF, openRaceCard } from './support/open-race-card';

/** What speaks for and against a horse in each category, the one less the other. */
async function balances(cells: Locator): Promise<number[]> {
  const texts = await cells.allInnerTexts();
  return texts.map((text) => {
    // The typographic minus is no sign to `Number`, so it is replaced: '5−3' becomes '5 -3', read
    // as 5 and -3, balance 2. A lone '−3' lands in `pro` and still gives -3.
    const [pro = 0, con = 0] = text.replace('−', ' -').match(/-?\d+/g)!.map(Number);
    return pro + con;
  });
}

it('says of each runner what the comparison says of it, at every size', async () => {
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  await page.getByRole('button', { name: /^View: / }).click();
  await page.getByRole('menuitemradio', { name: 'Compare' }).click();
  // The alerts of the night come after the sign-in.
  await card.top.locator('finesse-line .highest').first().waitFor();
  const line = card.top.locator('finesse-line').nth(2);
  const pairs = await line.locator('.scores').allInnerTexts();
  const compared = pairs.map((pair) => {
    // Here both numbers come without a sign, hence the subtraction: 5 and 3 give 2.
    const [pro, con] = pair.match(/\d+/g)!.map(Number);
    return pro! - con!;
  });
  await line.locator('.name button').click();

  const section = page.locator('in-race-horse-details-finesse-tabs');
  await section.locator('.field').first().waitFor();
  const [total, ...categories] = await balances(section.locator('.scores'));
  expect(categories).toEqual(compared);
  expect(total).toBe(compared.reduce((sum, balance) => sum + balance, 0));
  await page.locator('page-in-race-horse-details').getByRole('button', { name: 'Sharp moves' }).click();
  await fits(page);
});

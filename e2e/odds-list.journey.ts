/*
 * Checks the list of odds on the odds page: its fit, the explanation of a figure, the shortening
 * odds and the medals. Moving odds are tested by reading a text once and polling until it differs.
 * Where something must be missing, the test first makes sure that the list is there.
 */
import { expect, it } from 'vitest';
import { control } from './support/control';
import { fits } from './support/fits';
import { openOddsPage } from './support/odds-page';

it('keeps every runner with its win and place odds at every width, in every language', async () => {
  const { page } = await openOddsPage();
  await fits(page);
});

it('explains a figure while its odds go on moving, and lets the board move on afterwards', async () => {
  const odds = await openOddsPage();
  const { page, popover } = odds;
  await odds.runner(2).getByRole('button', { name: /^W / }).click();
  await popover.getByText('2 min ago').waitFor();
  // Read only when the age is shown, so that the popover is already filled and the change waited
  // for is one of figures, not the first drawing.
  const first = await popover.innerText();
  await expect.poll(() => popover.innerText()).not.toBe(first);
  await fits(page);

  // Going back closes the popover alone: the board read below still belongs to the same odds page.
  await page.evaluate(() => history.back());
  await popover.waitFor({ state: 'detached' });
  const board = () => odds.top.locator('odds-list').innerText();
  const before = await board();
  await expect.poll(board).not.toBe(before);

  await odds.top.getByRole('button', { name: 'Show forecast odds' }).click();
  // One cell stands for both orders of its pair, so 3-7 has to explain 3→7 and 7→3. The s flag in
  // the patterns lets the dot run across line breaks within a heading.
  await odds.grid('Forecast').getByRole('gridcell', { name: /^3-7/ }).click();
  await expect
    .poll(() => popover.locator('h3').allInnerTexts())
    .toEqual([expect.stringMatching(/3\s.*→\s*7\s/s), expect.stringMatching(/7\s.*→\s*3\s/s)]);
  await page.keyboard.press('Escape');
  await popover.waitFor({ state: 'detached' });
});

it('lists in every pool whose odds get shorter', async () => {
  const { page, top } = await openOddsPage();
  await top.getByRole('button', { name: 'Shortening odds' }).click();
  const more = page.locator('page-odds-list-more');
  // The favourite is hot, and so are its pairs.
  await more.getByRole('region', { name: 'Quinella Place' }).locator('.card').first().waitFor();
  await fits(page);
});

it('gives the first four their medals when the result comes, but not to those who hide it', async () => {
  const { page, top } = await openOddsPage();
  const medals = top.locator('odds-list').getByRole('img', { name: /^[1-4]$/ });
  // None may be there before the result, or the four below could be old ones.
  expect(await medals.count()).toBe(0);
  await control('result', '4');
  await expect.poll(() => medals.count()).toBe(4);

  await page.evaluate(() => history.back());
  await page.getByRole('button', { name: 'Hide the result' }).click();
  await page.locator('header-section-buttons').getByRole('button', { name: 'Odds' }).click();
  // An empty list would have no medals either, so a row must be drawn before they are counted.
  await top.locator('odds-list .row').first().waitFor();
  expect(await medals.count()).toBe(0);
});

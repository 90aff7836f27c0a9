import { expect, it } from 'vitest';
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
  const first = await popover.innerText();
  await expect.poll(() => popover.innerText()).not.toBe(first);
  await fits(page);

  await page.evaluate(() => history.back());
  await popover.waitFor({ state: 'detached' });
  const board = () => odds.top.locator('odds-list').innerText();
  const before = await board();
  await expect.poll(board).not.toBe(before);
});

it('lists in every pool whose odds get shorter', async () => {
  const { page, top } = await openOddsPage();
  await top.getByRole('button', { name: 'Shortening odds' }).click();
  const more = page.locator('page-odds-list-more');
  // The favourite is hot, and so are its pairs.
  await more.getByRole('region', { name: 'Quinella Place' }).locator('.card').first().waitFor();
  await fits(page);
});

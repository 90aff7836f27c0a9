import { expect, it } from 'vitest';
import { control } from './support/control';
import { fits } from './support/fits';
import { openRaceCard } from './support/open-race-card';

it('tells at once of a sharp move, lists it without moving a row, and stays closed once closed', async () => {
  const { page, card } = await openRaceCard();
  const button = page.getByRole('button', { name: 'Sharp moves' });
  const list = page.getByRole('region', { name: 'Sharp moves' });
  const place = () => page.locator('horse-frame').first().boundingBox();
  const before = await place();
  const race = await card.shown();

  await control('move', `${race}`, '6', '4.7', '2.1');
  await page.locator('odds-history-button .new').waitFor();
  await button.click();
  await list.getByText(/\d+:\d\d\s*6 .*4\.7→2\.1/).waitFor();
  expect(await place()).toEqual(before);
  await control('move', `${race}`, '7', '13', '7.5');
  await list.locator('.new').getByText('13→7.5').waitFor();
  await fits(page);

  await button.click();
  await list.waitFor({ state: 'detached' });
  await card.open(race + 1);
  await button.and(page.locator(':enabled')).waitFor();
  expect(await list.count()).toBe(0);
});

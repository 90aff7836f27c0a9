import { expect, it } from 'vitest';
import { control } from './support/control';
import { fits } from './support/fits';
import { openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';

it('tells at once of a sharp move, lists it without moving a row, and stays closed once closed', async () => {
  const { page, card } = await openRaceCard();
  const button = page.getByRole('button', { name: 'Sharp moves' });
  const list = page.getByRole('region', { name: 'Sharp moves' });
  const place = () => page.locator('horse-frame').first().boundingBox();
  const before = await place();
  const race = await card.shown();

  // The server says it once, and a page that is just taking all its odds anew does not hear it.
  const move = async (...figures: string[]) => {
    await control('move', `${race}`, ...figures);
    await pageTime(page, 2000);
  };
  const isNew = page.locator('odds-history-button .new');
  while (!(await isNew.count())) await move('6', '4.7', '2.1');
  await button.click();
  await list.getByText(/\d+:\d\d\s*6 .*4\.7→2\.1/).waitFor();
  expect(await place()).toEqual(before);
  const second = list.locator('.new').getByText('13→7.5');
  while (!(await second.count())) await move('7', '13', '7.5');
  await fits(page);

  await button.click();
  await list.waitFor({ state: 'detached' });
  await card.open(race + 1);
  await button.and(page.locator(':enabled')).waitFor();
  expect(await list.count()).toBe(0);
});

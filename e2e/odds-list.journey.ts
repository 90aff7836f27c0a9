import { it } from 'vitest';
import { fits } from './support/fits';
import { openOddsPage } from './support/odds-page';

it('keeps every runner with its win and place odds at every width, in every language', async () => {
  const { page } = await openOddsPage();
  await fits(page);
});

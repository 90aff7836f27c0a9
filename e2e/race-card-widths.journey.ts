/*
 * Two end-to-end tests run the fits check on the race card, in two of its views and for a race
 * that is over.
 */
import { it } from 'vitest';
import { fits } from './support/fits';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { racesOfToday } from './support/race-card';

it('keeps the races, their starts and every runner with its odds at every width, in every language', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  await fits(page);
  // It ends in English.
  await page.getByRole('button', { name: 'View: Simple' }).click();
  await page.getByRole('menuitemradio', { name: 'Detail' }).click();
  await fits(page);
});

it('keeps all that one can choose for a race that is over', async () => {
  const { page, card } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  // Needs at least one race of today to be over already.
  await card.open(racesOfToday().over[0]!);
  await fits(page);
});

/*
 * Stacks several dialogs over tonight's card on a tablet, has the server bring out the next card,
 * and checks that the open dialogs lose their odds. The same probe, haveOdds, is read before and
 * after the change, so its later "no" means something. Back is then pressed until no dialog is
 * left, and once more to reach the question about leaving.
 */
import { expect, it } from 'vitest';
import { control } from './support/control';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';
import { fromSeason } from './support/race-card';

it('takes the next card in while one looks at tonight: Back leads to none of its races, and its odds are gone', async () => {
  const { page, card } = await openRaceCard({ size: 'tablet', expectedErrors: [CUT_OFF] });
  for (const race of [1, 2, 5]) await card.open(race);
  await card.top.locator('race-tips .who').first().click();
  const tips = page.locator('page-race-card-tipster-profile');
  await tips.locator('.chosen tipster-pick button').first().click();
  await page.getByRole('dialog').locator('.ui-horse-link').first().click();
  const horse = page.locator('ion-modal page-in-race-horse-details');
  // One digit in the joined texts counts as odds. A place that is gone gives no texts, hence an
  // empty string, and reads as false like one that is merely empty.
  const haveOdds = () =>
    Promise.all(
      [tips.locator('runner-odds'), horse.locator('runner-odds'), horse.locator('ion-header .odds')].map(
        async (odds) => /\d/.test((await odds.allInnerTexts()).join()),
      ),
    );
  await expect.poll(haveOdds).toEqual([true, true, true]);

  await control('race-card');
  // Has every open app ask for what is new.
  await control('dividends', '1');
  const [next] = fromSeason("SELECT strftime('%d/%m', MAX(RaceDateTime)) AS Day FROM Entry");
  await card.top.getByText(String(next!['Day'])).first().waitFor();
  await expect.poll(haveOdds).toEqual([false, false, false]);
  // The runner that led from one dialog to the other goes by itself or, while the app tells of an update, with the lower.
  const open = page.locator('ion-modal, app-anchored-overlay');
  // The count is taken anew each round, because one Back may close one layer or two.
  for (let count = await open.count(); count; count = await open.count()) {
    await card.back();
    await expect.poll(() => open.count()).toBeLessThan(count);
    await pageTime(page, 500);
  }
  await card.back();
  await card.alert.getByText('Leave the app?').waitFor();
});

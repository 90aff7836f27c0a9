import { it } from 'vitest';
import { AccountPages } from './support/account-pages';
import { openDevice } from './support/device';
import { RaceCard } from './support/race-card';
import { CUT_SHORT, signIn, signOut } from './support/sign-in';

it('asks before it leaves the app, from the races and from the sign-in, every time', async () => {
  const { page } = await openDevice({ language: 'EN', expectedErrors: [CUT_SHORT] });
  const alert = page.locator('ion-alert');
  const closings = [
    () => page.evaluate(() => history.back()),
    () => alert.getByRole('button', { name: 'Cancel' }).click(),
    () => alert.locator('ion-backdrop').click({ position: { x: 5, y: 5 } }),
  ];
  const askEveryTime = async () => {
    for (const close of closings) {
      await page.evaluate(() => history.back());
      await alert.getByRole('button', { name: 'Cancel' }).waitFor();
      await close();
      await alert.waitFor({ state: 'detached' });
    }
  };
  const accounts = new AccountPages(page);
  await accounts.see('Member sign-in');
  await askEveryTime();
  await signIn(page);
  await askEveryTime();
  await page.reload();
  await new RaceCard(page).rows.first().waitFor();
  await askEveryTime();
  await signOut(page);
  await accounts.see('Member sign-in');
  await askEveryTime();
});

/*
 * Checks the ways of leaving: Back from the first page, which must ask each time, and signing out,
 * which must warn while the server cannot be reached and remove the sign-in there once it can. The
 * second test cuts off requests and sockets separately and restores both before the real sign-out.
 */
import { expect, it, onTestFinished } from 'vitest';
import { AccountPages } from './support/account-pages';
import { control } from './support/control';
import { openDevice } from './support/device';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { RaceCard } from './support/race-card';
import { server } from './support/server';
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
    // Each way of closing gets its own Back, so a question that came just once would fail in the
    // second round.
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

it('warns of a sign-out while the server is away, and ends the sign-in on the server too', async () => {
  const { page, context } = await openRaceCard({ expectedErrors: [CUT_OFF, CUT_SHORT] });
  // Counts the rows in the server's own table, so the last check does not rest on what the app
  // shows.
  const signIns = () => server.db.all('SELECT * FROM SignIn').length;
  const before = signIns();
  // The phone itself is online.
  await context.route('**/rest/**', (route) => route.abort());
  // Requests are aborted in the browser, but sockets are not caught by that route and have to be
  // refused by the server.
  await control('sockets', 'refuse');
  onTestFinished(() => control('sockets', 'resume'));
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  const warning = page.locator('ion-alert').filter({ hasText: 'Sign out without a connection?' });
  // Cancel must leave the member signed in, or the sign-out below would have nothing to end.
  await warning.getByRole('button', { name: 'Cancel' }).click();
  await page.locator('ion-menu').getByText('Sign out').press('Escape');

  // Lifted before the sign-out, whose request would otherwise be aborted and leave the row in
  // place.
  await context.unroute('**/rest/**');
  // The first socket may still be one that is refused.
  const isHeard = new Promise((resolve) =>
    page.on('websocket', (socket) => socket.once('framereceived', resolve)),
  );
  // The listener above is already in place, so the first frame after this cannot slip by. A frame,
  // unlike a mere socket, shows that the server answers.
  await control('sockets', 'resume');
  await isHeard;
  await signOut(page);
  // One row fewer: this sign-in is gone, and others in the table stay.
  await expect.poll(signIns).toBe(before - 1);
});

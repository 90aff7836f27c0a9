/*
 * Checks what somebody meets on entering the app by any address in its route files, signed out or
 * signed in, and that going back from the first page asks before leaving. The addresses are taken
 * from the source text of those files, so a route added there in the same notation is visited
 * without a change here.
 */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { AccountPages } from './support/account-pages';
import { openDevice } from './support/device';
import { RaceCard } from './support/race-card';
import { CUT_SHORT, signIn, signOut } from './support/sign-in';

/** Every page that the app has, as somebody may type it or have it among the bookmarks. */
const ADDRESSES = ['src/app/app.routes.ts', 'src/app/pages/account/account.routes.ts']
  .flatMap((file) => [...readFileSync(file, 'utf8').matchAll(/path: '([\w/:-]+)'/g)])
  .map(([, path]) => `/${path!.replace(':time', '1')}`);

it('leads a visitor from every address to the sign-in, without a word of the member before', async () => {
  const { page } = await openDevice({ language: 'EN', expectedErrors: [CUT_SHORT] });
  await signIn(page);
  const runner = await new RaceCard(page).firstRunner();
  await signOut(page);
  // A route written as 'x/:time' is visited as '/x/1'. An empty path is left out, because the
  // pattern wants at least one character.
  for (const address of ADDRESSES) {
    await page.goto(address);
    await page.locator('page-mobile-login-phone').waitFor();
    expect(await page.locator('page-race-cards').count(), address).toBe(0);
    expect(await page.locator('body').innerText(), address).not.toContain(runner);
  }
});

it('leads a member from every address to the races, with odds that move', async () => {
  const { page } = await openDevice({ language: 'EN' });
  await signIn(page);
  const card = new RaceCard(page);
  for (const address of ADDRESSES) {
    // The promise is made before the visit and awaited after it; a socket opened while the page
    // loads would otherwise go unnoticed.
    const socket = page.waitForEvent('websocket');
    await page.goto(address);
    await card.rows.first().waitFor();
    await socket;
    expect(new URL(page.url()).pathname, address).toBe('/race-cards');
  }
  await card.waitForOdds();
  // Joined into one string, so that a change in a single runner's odds is enough.
  const odds = async () => (await card.winOdds()).join();
  const first = await odds();
  await expect.poll(odds).not.toBe(first);
});

it('asks before it leaves the app, from the races and from the sign-in, every time', async () => {
  const { page } = await openDevice({ language: 'EN', expectedErrors: [CUT_SHORT] });
  const alert = page.locator('ion-alert');
  // Three ways to stay: Back once more while the question is open, the button, and a tap in the
  // corner beside the alert.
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
      // The next round must not find the old alert still fading out and take it for a new one.
      await alert.waitFor({ state: 'detached' });
    }
  };
  const accounts = new AccountPages(page);
  await accounts.see('Member sign-in');
  await askEveryTime();
  await signIn(page);
  await askEveryTime();
  // A reload starts the app afresh, and the question must still come.
  await page.reload();
  await new RaceCard(page).rows.first().waitFor();
  await askEveryTime();
  await signOut(page);
  await accounts.see('Member sign-in');
  await askEveryTime();
});

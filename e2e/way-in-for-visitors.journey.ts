/*
 * Signs a member in and out, then visits each address and expects the sign-in page with nothing
 * left of the races.
 */
import { expect, it } from 'vitest';
import { ADDRESSES } from './support/addresses';
import { openDevice } from './support/device';
import { RaceCard } from './support/race-card';
import { CUT_SHORT, signIn, signOut } from './support/sign-in';

it('leads a visitor from every address to the sign-in, without a word of the member before', async () => {
  const { page } = await openDevice({ language: 'EN', expectedErrors: [CUT_SHORT] });
  await signIn(page);
  // Read while still signed in: this name is what must not turn up in the text of the pages below.
  const runner = await new RaceCard(page).firstRunner();
  await signOut(page);
  for (const address of ADDRESSES) {
    await page.goto(address);
    await page.locator('page-mobile-login-phone').waitFor();
    expect(await page.locator('page-race-cards').count(), address).toBe(0);
    expect(await page.locator('body').innerText(), address).not.toContain(runner);
  }
});

/*
 * Takes members through their profile: photo, nickname, password and e-mail, and in the second
 * test the closing of the account. `openProfile` goes there by the menu, and `AccountPages` fills
 * in and taps from then on. Both tests end with a sign-out after using what was changed: the new
 * password in one, the same number registered anew in the other.
 */
import { expect, it } from 'vitest';
import { AccountPages, lastMessage } from './support/account-pages';
import { openDevice, type Device } from './support/device';
import { fits } from './support/fits';
import { MarkedRunner } from './support/marked-runner';
import { CUT_OFF, openRaces } from './support/open-race-card';
import { accounts as members } from './support/server';
import { CUT_SHORT, signIn, signOut } from './support/sign-in';

const { registered } = members;
const phone = { width: 390, height: 844 };

async function openProfile({ page }: Device): Promise<AccountPages> {
  await page.getByRole('button', { name: 'Menu' }).first().click();
  await page.getByRole('button', { name: 'Your profile' }).click();
  // The field is waited for because the caller goes on to fill in the form at once.
  const accounts = new AccountPages(page);
  await accounts.top.getByLabel('Nickname').waitFor();
  return accounts;
}

it('takes a photo, a name and a new password, and says what is wrong with them', async () => {
  const device = await openRaces({ expectedErrors: [CUT_OFF, CUT_SHORT] });
  const { page } = device;
  const profile = await openProfile(device);
  // The wait begins before the tap and is awaited after it; begun later, it could miss the event.
  const chooser = page.waitForEvent('filechooser');
  await profile.tap('Choose a photo');
  await (await chooser).setFiles('src/assets/img/icon-192.png');
  const photo = profile.top.getByRole('img', { name: 'Your photo' });
  // Polled, since the picture is turned into a JPEG data address only some time after the file was
  // chosen.
  await expect.poll(() => photo.getAttribute('src')).toMatch(/^data:image\/jpeg/);

  await profile.fill('Nickname', 'a b');
  await profile.fill('New password', 'short');
  await profile.tap('Save');
  // Both complaints must come from one attempt to save, not one after the other.
  await profile.top.getByText('without spaces or symbols').waitFor();
  await profile.top.getByText('Use 6 to 10').waitFor();
  await profile.fill('Nickname', 'Racegoer');
  await profile.fill('New password', 'newpass_1');
  await profile.fill('Confirm password', 'newpass_2');
  await profile.tap('Save');
  await profile.top.getByText('The two passwords are not the same.').waitFor();
  await profile.fill('Confirm password', 'newpass_1');
  await profile.tap('Save');
  await page.getByText('Saved.').waitFor();
  await profile.tap('Back');
  // Attached is enough: the menu is closed, so its text can't be visible.
  await page.locator('app-side-menu .who', { hasText: 'Racegoer' }).waitFor({ state: 'attached' });

  const again = await openProfile(device);
  await again.top.getByText('Once chosen, a nickname stays.').waitFor();
  // The server's own picture for members without a photo is smaller.
  const width = () => photo.evaluate((image: HTMLImageElement) => image.naturalWidth);
  // Width of the file itself, not of its place on the page, so the layout can't change the result.
  await expect.poll(width).toBe(192);
  await page.locator('ion-toast').waitFor({ state: 'detached' });
  await fits(page);
  // The steps below look for English texts. The menu is closed, and an event reaches the button
  // where a click would wait for it to become visible.
  await page.locator('app-side-menu [lang=en]').dispatchEvent('click');
  await page.setViewportSize(phone);
  // An unfinished address makes the form differ from what was saved, so Back has to ask first.
  await again.fill('E-mail', 'half@');
  await again.tap('Back');
  const question = page.locator('ion-alert');
  await question.waitFor();
  // The phone's own Back answers the question, and asks it again.
  for (const state of ['detached', 'visible'] as const) {
    await page.goBack();
    await question.waitFor({ state });
  }
  // Saving from the question has to run the same checks as the form: the address is refused and
  // the page stays.
  await question.getByRole('button', { name: 'Save', exact: true }).click();
  await again.top.getByText('e-mail address').waitFor();
  await again.fill('E-mail', '');
  await again.tap('Sign out');
  await page.locator('page-mobile-login-phone').waitFor();
  // Signing in with the new password shows that the server took it, not just the form.
  await signIn(page, { ...members.main, password: 'newpass_1' });
});

it('closes an account after two confirmations, and the number begins anew', async () => {
  const device = await openDevice({ language: 'EN', expectedErrors: [CUT_OFF, CUT_SHORT] });
  const { page, context } = device;
  await signIn(page, registered);
  const runner = new MarkedRunner(page);
  await runner.show();
  // Leaves a mark on a runner, so that the end of the test can tell the old account from the new
  // one.
  await runner.swipe(70);
  await runner.see('yellow');
  const accounts = await openProfile(device);
  await accounts.tap('Delete account');
  await accounts.see('Delete account');
  await fits(page);
  await page.locator('app-side-menu [lang=en]').dispatchEvent('click');
  await page.setViewportSize(phone);
  const button = accounts.top.getByRole('button', { name: 'Delete account' });
  // Closed until the last four digits of the number are typed in, which is the first of the two
  // confirmations.
  expect(await button.isDisabled()).toBe(true);
  await accounts.top.getByRole('textbox').fill(registered.phoneNumber.slice(-4));
  await context.setOffline(true);
  await button.click();
  await accounts.top.getByText('needs a connection').waitFor();
  await context.setOffline(false);
  const question = page.locator('ion-alert');
  // Waits until the page itself reports the connection, so that the next tap isn't made while it
  // still counts as offline.
  await page.waitForFunction(() => navigator.onLine);
  await button.click();
  // Cancel has to leave the account as it is. The question must be gone before the button is
  // tapped again, or it would lie over it.
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'detached' });
  await button.click();
  await question.getByRole('button', { name: 'Delete account' }).click();
  await accounts.see('Member sign-in');
  // All that is stored is searched as one text, so the number is found under whatever key it may
  // stand.
  const kept = await page.evaluate(() => JSON.stringify(localStorage));
  expect(kept).not.toContain(registered.phoneNumber);

  await accounts.tap('Register');
  await accounts.fill('Mobile number', registered.phoneNumber);
  await accounts.tick('I am 18 or over');
  await accounts.tap('Next');
  // The page that names the number comes first; only then is the message with the code read.
  await accounts.top.getByText(/\+852/).waitFor();
  const { code } = await lastMessage(registered.countryCode + registered.phoneNumber);
  await accounts.fill('Six-digit code', code);
  await accounts.tap('Next');
  await accounts.tap('Sign in');
  await accounts.arriveAtRaces();
  await runner.show();
  // The same number is a new member: the yellow mark of the closed account must not come back.
  await runner.see(undefined);
  await signOut(page);
});

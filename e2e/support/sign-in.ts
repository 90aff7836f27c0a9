import type { Page } from 'playwright-core';
import { AccountPages } from './account-pages';
import { accounts } from './server';

/** Signs in on a device that shows the app in English, and waits for the races. */
export async function signIn(page: Page, account = accounts.main): Promise<void> {
  await new AccountPages(page).signIn(account.phoneNumber, account.password);
  await atTheRaces(page);
}

/** On a new device the whole racing data comes first. */
export async function atTheRaces(page: Page): Promise<void> {
  await page.locator('page-race-cards:not(.ion-page-invisible)').waitFor();
}

/** Until the socket is open, the server's news pass the device by; `open` is the step that opens the app. */
export async function connected(page: Page, open: () => Promise<unknown>): Promise<void> {
  const socket = page.waitForEvent('websocket');
  await open();
  await (await socket).waitForEvent('framereceived');
}

/** What the jobs note in the console when a sign-out cuts them short. */
export const CUT_SHORT = /ERR_|401|WebSocket|odds-debug|getRaceHorseAlert|TrackworkFile|HttpError|\[sync\]/;

export async function signOut(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await page.locator('page-mobile-login-phone').waitFor();
}

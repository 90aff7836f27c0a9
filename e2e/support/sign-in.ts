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
  await page.locator('page-race-cards:not(.ion-page-invisible)').waitFor({ timeout: 60_000 });
}

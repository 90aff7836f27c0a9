import type { Page } from 'playwright-core';
import { inject } from 'vitest';

/** Signs in on a device that shows the app in English, and waits for the races. */
export async function signIn(page: Page, account = inject('accounts').main): Promise<void> {
  await page.getByLabel('Mobile number').fill(account.countryCode + account.phoneNumber);
  await page.getByLabel('Password').fill(account.password);
  await page.getByRole('button', { name: 'Sign in' }).click();
  await atTheRaces(page);
}

export async function atTheRaces(page: Page): Promise<void> {
  await page.locator('page-race-cards:not(.ion-page-invisible)').waitFor();
}

import type { Page } from 'playwright-core';
import { expect, inject, it, onTestFinished } from 'vitest';
import { control } from './support/control';
import { openDevice } from './support/device';
import { signIn } from './support/sign-in';

it('brings a mark that was made without a connection to the next device by itself', async () => {
  // Nobody else's journey looks at this account's horses.
  const account = inject('accounts').registered;
  const phone = await openDevice({ language: 'EN', expectedErrors: [/WebSocket|401|404/] });
  await signIn(phone.page, account);
  await control('sockets', 'refuse');
  onTestFinished(() => control('sockets', 'resume'));
  await control('sockets', 'break');
  await swipe(phone.page);
  await expect.poll(() => tint(phone.page)).toContain('favourite-yellow');
  await phone.page.getByRole('button', { name: 'Menu' }).click();
  const menu = phone.page.locator('ion-menu');
  await menu.getByText('Tap to sync').waitFor();
  await control('sockets', 'resume');
  await menu.getByText('Synced').click({ timeout: 60_000 });
  await phone.page.getByText('All your records are saved on the server.').waitFor();

  const tablet = await openDevice({ size: 'tablet', language: 'EN' });
  await signIn(tablet.page, account);
  await expect.poll(() => tint(tablet.page), { timeout: 10_000 }).toContain('favourite-yellow');
});

const tint = (page: Page) => page.locator('page-race-cards horse-eng .sheet').nth(1).getAttribute('class');

/** Drags the second row to the right. */
async function swipe(page: Page) {
  const row = page.locator('page-race-cards horse-eng').nth(1);
  await row.scrollIntoViewIfNeeded();
  const box = (await row.boundingBox())!;
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + 35, y);
  await page.mouse.move(x + 70, y);
  await page.mouse.up();
}

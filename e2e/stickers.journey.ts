/*
 * Opens sticker packs from the side menu and checks the two ways in which a picture leaves the
 * app, as a download or through the phone's share sheet, and that the pages fit. The helper
 * switches the app to simplified Chinese on its way, so the journeys that call it look for labels
 * in that language afterwards.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { fits } from './support/fits';
import { openRaces } from './support/open-race-card';

const PREVIEW = 'page-sticker-preview';

async function openPack(page: Page, app: string): Promise<void> {
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.locator('app-side-menu [lang="zh-Hans"]').click();
  await page.getByRole('button', { name: '表情贴纸' }).click();
  // More than one button can have this name, and a click needs a single one, so the last is taken.
  await page.locator('page-sticker').getByRole('button', { name: app, exact: true }).last().click();
  await page.locator(`${PREVIEW} img`).first().waitFor();
}

it('saves stickers where a device cannot send them, and a pack again only when asked to', async () => {
  const { page } = await openRaces();
  await openPack(page, '微信');
  const preview = page.locator(PREVIEW);
  await expect.poll(() => preview.locator('.pictures button').count()).toBe(11);
  const [saved] = await Promise.all([
    page.waitForEvent('download'),
    preview.locator('.pictures button').nth(2).click(),
  ]);
  // `nth` counts from 0, so `nth(2)` is the third picture, and the name ends in 3.
  expect(saved.suggestedFilename()).toBe('TorvelPack-3-3.png');

  // Counting starts after the single download, so 11 stands for the whole pack alone.
  let downloads = 0;
  page.on('download', () => downloads++);
  await preview.getByRole('button', { name: '保存全部' }).click();
  await expect.poll(() => downloads).toBe(11);
  await preview.getByRole('button', { name: '保存全部' }).click();
  await page.locator('ion-alert').getByRole('button', { name: '取消' }).click();
  await page.locator('ion-alert').waitFor({ state: 'detached' });
  // Still 11: the second request brought up a question, and declining it saved nothing.
  expect(downloads).toBe(11);

  await fits(page);
  await preview.getByRole('button', { name: /WeChat/ }).click();
  await page.locator('page-sticker-tutorial li').first().waitFor();
  await fits(page);
});

it('sends a sticker through the sheet of the phone', async () => {
  const { page } = await openRaces();
  await page.addInitScript(() => {
    const sent: string[] = [];
    Object.assign(navigator, {
      canShare: () => true,
      share: async ({ files }: { files: File[] }) =>
        void sent.push(...files.map(({ name, type }) => `${name} ${type}`)),
    });
    // Puts the list on the window, where the test can read it by name.
    Object.assign(window, { sent });
  });
  await page.reload();
  await openPack(page, 'WhatsApp');
  await page.locator(`${PREVIEW} .pictures button`).first().click();
  await expect.poll(() => page.evaluate('sent')).toEqual(['TorvelPack-3-1.png image/png']);
});

it('has room for every pack', async () => {
  const { page } = await openRaces({ language: 'ZH_TW' });
  await page.getByRole('button', { name: '選單' }).click();
  await page.getByRole('button', { name: '貼圖' }).click();
  await page.locator('page-sticker section').first().waitFor();
  await page.getByRole('button', { name: '在微信索取貼圖' }).click();
  const contact = page.locator('ion-alert');
  await contact.getByText('+852 0000 0000').waitFor();
  await page.keyboard.press('Escape');
  // The alert has to be gone before the page is measured.
  await contact.waitFor({ state: 'detached' });
  await fits(page);
});

import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openGallery } from './support/gallery';

const gallery = openGallery();

/** A long page, with the pointer on it. */
async function read(width: number): Promise<Page> {
  const page = await gallery.browser.newPage({ viewport: { width, height: 800 } });
  await page.goto(`${gallery.address}/reading`);
  await page.getByText('Line 1', { exact: true }).hover();
  return page;
}

const headerTop = (page: Page) => page.locator('ion-header').evaluate((it) => it.getBoundingClientRect().top);

it('makes room on a phone while one reads on, and comes back with the first turn upwards', async () => {
  const page = await read(390);
  const { height } = (await page.locator('ion-header').boundingBox())!;
  const firstLine = page.getByText('Line 1', { exact: true });
  expect((await firstLine.boundingBox())!.y).toBeGreaterThanOrEqual(height);

  const names = page.getByRole('heading', { name: 'Lines' });
  const namesTop = async () => (await names.boundingBox())!.y;
  await page.mouse.wheel(0, 600);
  await expect.poll(() => headerTop(page)).toBe(-height);
  expect(await namesTop()).toBe(0);
  await page.mouse.wheel(0, -height);
  await expect.poll(() => headerTop(page)).toBe(0);
  expect(await namesTop()).toBe(height);
});

it('stays where it is on a tablet', async () => {
  const page = await read(1180);
  await page.mouse.wheel(0, 600);
  const lineTop = async () => (await page.getByText('Line 1', { exact: true }).boundingBox())!.y;
  await expect.poll(lineTop).toBeLessThan(-400);
  expect(await headerTop(page)).toBe(0);
});

it('hears a finger swipe upwards, which scrolls the page as well', async () => {
  const page = await read(390);
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...at: number[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: at.map((y) => ({ x: 200, y })) });
  await touch('touchStart', 600);
  for (let y = 560; y >= 320; y -= 40) await touch('touchMove', y);
  await touch('touchEnd');
  await page.getByText('Swiped: up').waitFor({ state: 'attached' });
  const lineTop = async () => (await page.getByText('Line 1', { exact: true }).boundingBox())!.y;
  await expect.poll(lineTop).toBeLessThan(0);
});

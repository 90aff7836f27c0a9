import type { Page } from 'playwright-core';
import { expect, inject, it } from 'vitest';
import { openDevice } from './support/device';
import { RaceDay } from './support/race-day';
import { signIn } from './support/sign-in';

it('a horse marked on the phone is marked after a reload and on the tablet, and the other way round', async () => {
  const account = inject('accounts').registered;
  // What a device asks for while the other one takes the sign-in over stays without an answer.
  const expectedErrors = [/fetching odds/, /401/];
  const phone = await openDevice({ language: 'EN', expectedErrors });
  const sentByPhone = countSentMarks(phone.page);
  await signIn(phone.page, account);
  await openLastRace(phone.page);
  await swipe(phone.page, 70);
  await expect.poll(() => mark(phone.page)).toBe('yellow');
  await expect.poll(sentByPhone, { timeout: 10_000 }).toBeGreaterThan(0);
  await phone.page.reload();
  await openLastRace(phone.page);
  await expect.poll(() => mark(phone.page)).toBe('yellow');

  const tablet = await openDevice({ size: 'tablet', language: 'EN', expectedErrors });
  const sentByTablet = countSentMarks(tablet.page);
  await signIn(tablet.page, account);
  await openLastRace(tablet.page);
  await expect.poll(() => mark(tablet.page)).toBe('yellow');
  await swipe(tablet.page, -70);
  await expect.poll(() => mark(tablet.page)).toBeUndefined();
  await swipe(tablet.page, -70);
  await expect.poll(() => mark(tablet.page)).toBe('hide');
  await expect.poll(sentByTablet, { timeout: 10_000 }).toBe(2);

  await phone.page.getByRole('button', { name: 'OK' }).click();
  await signIn(phone.page, account);
  await openLastRace(phone.page);
  await expect.poll(() => mark(phone.page)).toBe('hide');
});

/** Marks on their way to the server. */
function countSentMarks(page: Page): () => number {
  let count = 0;
  const note = ({ payload }: { payload: string | Buffer }) => {
    count += String(payload).split('"query":"INSERT OR REPLACE INTO `HorsePreferences`').length - 1;
  };
  page.on('websocket', (socket) => socket.on('framesent', note));
  return () => count;
}

/** The race that nothing but the user changes meanwhile. */
async function openLastRace(page: Page): Promise<void> {
  const day = new RaceDay(page);
  await day.race(10).click();
  await expect.poll(() => day.shown()).toBe(10);
  await row(page).waitFor();
}

const row = (page: Page) => page.locator('page-race-cards horse-eng').nth(1);

async function mark(page: Page): Promise<string | undefined> {
  const style = await row(page).locator('.sheet').getAttribute('class');
  return /favourite-(\w+)/.exec(style ?? '')?.[1];
}

async function swipe(page: Page, by: number): Promise<void> {
  await row(page).scrollIntoViewIfNeeded();
  const box = (await row(page).boundingBox())!;
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + by / 2, y);
  await page.mouse.move(x + by, y);
  await page.mouse.up();
}

import { expect, it } from 'vitest';
import { openDevice } from './support/device';
import { atTheRaces, signIn } from './support/sign-in';

it('fetches the racing data once, and then starts without a network or another sign-in', async () => {
  const { page, context } = await openDevice({
    language: 'EN',
    storesApp: true,
    expectedErrors: [/ERR_INTERNET_DISCONNECTED|504|AdBanner|LiveRadio|UserRecords/],
  });
  await signIn(page);

  const downloads: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('/download/racing')) downloads.push(request.url());
  });
  await page.reload();
  await atTheRaces(page);
  expect(downloads).toEqual([]);

  // The app is stored file by file, in the order of their names.
  const isStored = () =>
    page.evaluate(
      async () => !!(await caches.match(document.querySelector<HTMLLinkElement>('link[href^=styles]')!.href)),
    );
  await expect.poll(isStored, { timeout: 60_000 }).toBe(true);
  await context.setOffline(true);
  await page.reload();
  await atTheRaces(page);
  await page.locator('page-race-cards').getByRole('heading').nth(3).waitFor();
});

import { expect, it } from 'vitest';
import { openDevice } from './support/device';
import { atTheRaces, signIn } from './support/sign-in';

it('fetches the racing data once, and then starts without a network or another sign-in', async () => {
  const { page, context } = await openDevice({
    language: 'EN',
    expectedErrors: [/ERR_INTERNET_DISCONNECTED/],
  });
  await signIn(page);

  const downloads: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('/download/racing')) downloads.push(request.url());
  });
  await page.reload();
  await atTheRaces(page);
  expect(downloads).toEqual([]);

  await page.evaluate(() => navigator.serviceWorker.ready);
  await context.setOffline(true);
  await page.reload();
  await atTheRaces(page);
  await page.getByRole('row').nth(3).waitFor();
});

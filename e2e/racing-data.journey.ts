import { expect, inject, it } from 'vitest';
import { openDevice } from './support/device';

it('fetches the racing data once, and then starts without a network', async () => {
  const { page, context } = await openDevice({
    language: 'EN',
    expectedErrors: [/ERR_INTERNET_DISCONNECTED/],
  });
  const { countryCode, phoneNumber, password } = inject('accounts').main;
  await page.getByLabel('Mobile number').fill(countryCode + phoneNumber);
  await page.getByLabel('Password').fill(password);
  await page.getByRole('button', { name: 'Sign in' }).click();
  await page.getByText(/Race: \d+/).waitFor();

  const downloads: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('/download/')) downloads.push(request.url());
  });
  await page.reload();
  await page.getByText(/Race: \d+/).waitFor();
  expect(downloads).toEqual([]);

  await page.evaluate(() => navigator.serviceWorker.ready);
  await context.setOffline(true);
  await page.reload();
  await page.getByText(/Race: \d+/).waitFor();
});

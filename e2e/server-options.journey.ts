/*
 * Reaches the hidden server settings from the sign-in page and checks what they accept. Wrong
 * entries keep the form open, accepted ones outlast a reload, and one switch brings up the screen
 * of a failed start, from which the settings can be reached too.
 */
import { expect, it } from 'vitest';
import { openDevice } from './support/device';

it('opens the server settings with ten taps on a logo, refuses what is no server, and keeps the rest', async () => {
  const { page } = await openDevice({ language: 'EN' });
  const form = page.locator('page-server-options');
  const tapLogo = async (times: number) => {
    for (let tap = 0; tap < times; tap++) await page.locator('app-logo').click();
  };
  const debug = form.getByRole('switch', { name: 'Send debug lines to the server' });
  const submit = form.getByRole('button', { name: 'Submit' });

  await page.locator('page-mobile-login-phone').waitFor();
  // Nine taps must not be enough; the single one after them completes the ten.
  await tapLogo(9);
  expect(await form.count()).toBe(0);
  await tapLogo(1);
  const host = form.getByLabel('Server', { exact: true });
  const known = await host.inputValue();
  await host.fill('https://racing.example/app');
  await form.getByLabel('Port').fill('0');
  await submit.click();
  // One alert for each field: an address with a path is refused, and so is port 0.
  await expect.poll(() => form.getByRole('alert').count()).toBe(2);
  await host.fill(known);
  await form.getByLabel('Port').fill('8443');
  await debug.click();
  await submit.click();
  await form.waitFor({ state: 'detached' });

  await page.reload();
  await page.locator('page-mobile-login-phone').waitFor();
  await tapLogo(10);
  await expect.poll(() => debug.getAttribute('aria-checked')).toBe('true');
  expect(await form.getByLabel('Port').inputValue()).toBe('8443');
  await form.getByRole('switch', { name: 'Show the screen of a failed start' }).click();
  await submit.click();

  const restart = page.getByRole('button', { name: 'Restart' });
  await restart.waitFor();
  // The switch is left on, so closing the form without submitting must still let Restart lead to
  // the sign-in page.
  await tapLogo(10);
  await form.getByRole('button', { name: 'Close' }).click();
  await form.waitFor({ state: 'detached' });
  await restart.click();
  await page.locator('page-mobile-login-phone').waitFor();
});

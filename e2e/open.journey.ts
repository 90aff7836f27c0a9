/*
 * Opens the app at phone and at tablet size and waits for its title and sign-in button.
 */
import { expect, it } from 'vitest';
import { openDevice } from './support/device';

it.each(['phone', 'tablet'] as const)('opens on a %s', async (size) => {
  const { page } = await openDevice({ size });
  expect(await page.title()).toBe('賽日');
  await page.getByRole('button', { name: '登入', exact: true }).waitFor();
});

/*
 * Checks which addresses are let out of the app, by the returned flag and by the call to the
 * browser.
 */
import { expect, it, vi } from 'vitest';
import { BrowserTabs } from './browser-tabs';

it.each([
  ['https://example.com/a?b=1', true],
  ['HTTP://example.com', true],
  ['javascript:alert(1)', false],
  ['  javascript:alert(1)', false],
  ['data:text/html,x', false],
  ['file:///etc/passwd', false],
  ['/terms', false],
  ['https://', false],
])('opens %s: %s', (address, opens) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  expect(new BrowserTabs().open(address)).toBe(opens);
  // A refused address must not reach window.open at all, whatever open returns.
  expect(open.mock.calls).toEqual(opens ? [[address, '_blank', 'noopener,noreferrer']] : []);
  open.mockRestore();
});

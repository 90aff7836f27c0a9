/*
 * Feeds addresses to `OutsideOpenerProvider` while `window.open` is replaced, and compares the
 * returned boolean with the calls that reached the window.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { OutsideOpenerProvider } from './outside-opener';

it.each([
  ['https://racing.example/replay?race=3', undefined, true],
  ['http://racing.example/', 'racing.example', true],
  ['https://racing.example.evil.example/', 'racing.example', false],
  ['https://racing.example@evil.example/', 'racing.example', false],
  ['https://racing.example:8443/', 'racing.example', false],
  ['javascript:alert(1)', undefined, false],
  ['data:text/html,hello', undefined, false],
  ['/race-cards', undefined, false],
])('%s for host %s opens: %s', (address, host, opens) => {
  // Browsers also return null under `noopener`, so null must still count as opened.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  expect(TestBed.inject(OutsideOpenerProvider).open(address, host)).toBe(opens);
  expect(open).toHaveBeenCalledTimes(opens ? 1 : 0);
  if (opens) expect(open.mock.calls[0]![2]).toContain('noopener');
  open.mockRestore();
});

it('says so when there is no network, and opens nothing', () => {
  const say = vi.fn();
  TestBed.overrideProvider(BriefNotice, { useValue: { say } });
  // Only the first read answers false; later ones get the real value.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValueOnce(false);
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  expect(TestBed.inject(OutsideOpenerProvider).open('https://racing.example/')).toBe(false);
  expect([say.mock.calls.length, open.mock.calls.length]).toEqual([1, 0]);
  open.mockRestore();
});

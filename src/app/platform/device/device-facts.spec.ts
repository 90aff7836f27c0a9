/*
 * Checks what is read from a browser's user agent and touch count. The two Macintosh rows share
 * one agent and differ only in touches: 5 make it an iPad, 0 a browser.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { DeviceFacts } from './device-facts';

afterEach(() => vi.unstubAllGlobals());

it.each([
  [
    'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/140.0 Mobile',
    5,
    'android',
    'Pixel 8',
    '14',
  ],
  [
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4_1 like Mac OS X) Version/17.4 Mobile',
    5,
    'ios',
    'iPhone',
    '17.4.1',
  ],
  ['Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) Version/17.4 Safari', 5, 'ios', 'Macintosh', '10.15.7'],
  [
    'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) Version/17.4 Safari',
    0,
    'browser',
    'Macintosh',
    '10.15.7',
  ],
  ['Mozilla/5.0 (Windows NT 10.0; Win64; x64) Chrome/140.0', 10, 'browser', 'Windows NT 10.0', '10.0'],
])('knows %s with %i touches as %s', (userAgent, maxTouchPoints, platform, model, osVersion) => {
  // Stubbed before the service is injected, because its fields read navigator as it is made.
  vi.stubGlobal('navigator', { userAgent, maxTouchPoints });
  const facts = TestBed.inject(DeviceFacts);
  expect(facts).toMatchObject({ platform, model, osVersion });
  // Four 32-bit numbers, padded to 8 hex digits each, make 32.
  expect(facts.uniqueId).toMatch(/^[0-9a-f]{32}$/);
});

/*
 * Checks that the stored day counts up to its last second: "31-12-2026" is turned into
 * "2026-12-31" and compared as text with the first ten characters of the race clock, while null
 * points out nothing.
 */
import { afterEach, expect, it } from 'vitest';
import { type CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Util } from '#app/util/util';
import { isBroadcastHighlighted } from './broadcast-day';

afterEach(() => Util.setRaceNow());

it.each([
  ['31-12-2026', '2026-12-31 23:59:59', true],
  ['31-12-2026', '2027-01-01 00:00:00', false],
  [null, '2026-12-31 12:00:00', false],
])('points out broadcasts stored for %s at %s: %s', (lastDay, now, isPointedOut) => {
  Util.setRaceNow(now);
  const storage = { get: () => lastDay } as unknown as CustomStorageProvider;
  expect(isBroadcastHighlighted(storage)).toBe(isPointedOut);
});

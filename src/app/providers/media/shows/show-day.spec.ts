/*
 * Checks both ends of the stored highlight day against a set race clock: reading it back as still
 * due or past, and choosing it from a list of episodes. Small stubs stand in for the storage.
 */
import { afterEach, expect, it } from 'vitest';
import { type Episode } from '#protocol/shows';
import { type CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Util } from '#app/util/util';
import { isBroadcastHighlighted, pointOutNextShow } from './show-day';

afterEach(() => Util.setRaceNow());

// The stored day is turned year first, so that comparing text compares dates: "2027-01-01" sorts
// after "2026-12-31" and ends the highlight.
it.each([
  ['31-12-2026', '2026-12-31 23:59:59', true],
  ['31-12-2026', '2027-01-01 00:00:00', false],
  [null, '2026-12-31 12:00:00', false],
])('points out broadcasts stored for %s at %s: %s', (lastDay, now, isPointedOut) => {
  Util.setRaceNow(now);
  const storage = { get: () => lastDay } as unknown as CustomStorageProvider;
  expect(isBroadcastHighlighted(storage)).toBe(isPointedOut);
});

it('points out the next show that is announced, until another feed has none', () => {
  Util.setRaceNow('2026-12-25 12:00:00');
  let stored: unknown;
  const storage = { set: (_: string, day: unknown) => (stored = day) } as unknown as CustomStorageProvider;
  // Out of order on purpose: the past day and the missing one drop out, then sorting puts
  // 2026-12-31 before 2027-01-03.
  const shows = [{ day: '2027-01-03' }, { day: '2026-12-31' }, { day: '2026-12-24' }, {}] as Episode[];
  pointOutNextShow(storage, shows);
  expect(stored).toBe('31-12-2026');
  // Leaves just the past show and the one without a day, so null replaces the day stored before.
  pointOutNextShow(storage, shows.slice(2));
  expect(stored).toBeNull();
});

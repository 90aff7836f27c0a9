/*
 * Checks that ShownResults hides a day's results until midnight, separately for each user id, and
 * has the screens read anew through 'db:updated' when that changes. The clock is set to 21:00 on
 * 25 December, and 'db:completed' is published to make the service notice a new day.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { Constants } from '#app/util/constants';
import { setRaceNow } from '#app/util/helpers/clock';
import { ShownResults } from './shown-results';

const [BOXING_DAY, CHRISTMAS] = ['2026-12-26', '2026-12-25'];

function open() {
  // The clock comes first, so that the service already starts on this day.
  setRaceNow(`${CHRISTMAS} 21:00:00`);
  const results = TestBed.inject(ShownResults);
  const events = TestBed.inject(TempCustomEventService);
  const read = vi.fn();
  events.subscribe('db:updated', read);
  return { results, events, read };
}

afterEach(() => setRaceNow());

// The day of hiding sets the end, not the race day: results of 20 December also stay hidden until
// the 26th.
it.each([
  ['of the same day', CHRISTMAS],
  ['of an earlier one', '2026-12-20'],
])('hides the results %s until midnight, and has the screens read anew', (_, raceDate) => {
  const { results, events, read } = open();
  results.show(raceDate, false);
  expect([results.hiddenDay, results.areShown(raceDate), read.mock.calls.length]).toEqual([
    raceDate,
    false,
    1,
  ]);
  events.publish('db:completed');
  // It is still the 25th, so nothing has changed and the screens are not told again.
  expect(read).toHaveBeenCalledTimes(1);
  setRaceNow(`${BOXING_DAY} 00:01:00`);
  events.publish('db:completed');
  expect([results.hiddenDay, results.areShown(raceDate), read.mock.calls.length]).toEqual([null, true, 2]);
});

it('shows them again when asked to, but not with the results of another day', () => {
  const { results } = open();
  results.show(CHRISTMAS, false);
  results.show('2026-12-23', true);
  // Asking for the results of the 23rd leaves those of the 25th hidden.
  expect(results.hiddenDay).toBe(CHRISTMAS);
  results.show(CHRISTMAS, true);
  expect(results.hiddenDay).toBeNull();
});

it('hides nothing from the next member on the device', () => {
  const { results } = open();
  const storage = TestBed.inject(CustomStorageProvider);
  storage.set(Constants.STORAGE_KEY_USER_ID, 7);
  results.show(CHRISTMAS, false);
  storage.set(Constants.STORAGE_KEY_USER_ID, 8);
  expect(results.hiddenDay).toBeNull();
  // The choice of user 7 outlasts the change to user 8 and applies again on return.
  storage.set(Constants.STORAGE_KEY_USER_ID, 7);
  expect(results.hiddenDay).toBe(CHRISTMAS);
});

// Here the stored value is a bare date. It holds only when it is today's, so 20 December gives
// null, although hiding that day through show would last until midnight.
it.each([
  ['today', CHRISTMAS, CHRISTMAS],
  ['on another day', '2026-12-20', null],
])('of what an earlier version has hidden %s, keeps %s as %s', (_, stored, hidden) => {
  setRaceNow(`${CHRISTMAS} 21:00:00`);
  TestBed.inject(CustomStorageProvider).set(Constants.STORAGE_KEY_RACE_CARD_RESULTS_HIDDEN, stored);
  expect(TestBed.inject(ShownResults).hiddenDay).toBe(hidden);
});

/*
 * Checks on fake timers when repeated work is logged and when it ends.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { repeat } from './repeat';

afterEach(() => void vi.useRealTimers());

it('goes on after a failure, and writes it down once', () => {
  vi.useFakeTimers();
  const log = vi.spyOn(console, 'error').mockReturnValue();
  // The first runs at once, the next four in 4 seconds. The second 1 in a row is silent, the 0
  // resets, so two are logged; the last 0 stays, as `stop` came first.
  const outcomes = [0, 1, 1, 0, 1, 0];
  const stop = repeat('The work', 1000, () => {
    if (outcomes.shift()) throw new Error('disk full');
  });
  vi.advanceTimersByTime(4000);
  stop();
  vi.advanceTimersByTime(4000);
  expect([outcomes, log.mock.calls.length]).toEqual([[0], 2]);
  log.mockRestore();
});

/*
 * Runs the repeating job and the cancelable sleep on fake timers, so that pauses pass without real
 * waiting. It checks the rhythm of the passes, that restarts never make two passes overlap, and
 * that a canceled wait resolves.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { makeCancelableSleep, RepeatingJob } from './repeating-job';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('waits from the end of one pass to the next, also after a failure', async () => {
  const starts: number[] = [];
  const begin = Date.now();
  const job = new RepeatingJob(
    async () => {
      starts.push(Date.now() - begin);
      await new Promise((resolve) => setTimeout(resolve, 10));
      throw new Error('expected here');
    },
    () => 100,
  );
  vi.spyOn(console, 'error').mockImplementation(() => {});
  job.start();
  await vi.advanceTimersByTimeAsync(250);
  job.stop();
  await vi.advanceTimersByTimeAsync(500);
  // A pass lasts 10 ms and the pause 100, so passes begin at 0, 110 and 220. The next would be due
  // at 330, but the stop at 250 cancels it.
  expect(starts).toEqual([0, 110, 220]);
});

it('never does its work twice at a time, however often it is started', async () => {
  let [running, most, passes] = [0, 0, 0];
  const job = new RepeatingJob(
    async () => {
      most = Math.max(most, ++running);
      await new Promise((resolve) => setTimeout(resolve, 50));
      running--;
      passes++;
    },
    () => 1000,
  );
  job.start();
  await vi.advanceTimersByTimeAsync(10);
  job.stop();
  job.start();
  job.start();
  await vi.advanceTimersByTimeAsync(500);
  // The first pass runs until 50, although it is stopped at 10. Of the two later starts the first
  // is outdated by the second, so one more pass runs from 50 to 100, and the pause of 1000
  // outlasts the test.
  expect([most, passes]).toEqual([1, 2]);
});

it('ends a wait early', async () => {
  const sleep = makeCancelableSleep(new Promise<string>(() => {}));
  sleep.cancel();
  expect(await sleep).toEqual({ canceled: true });
  expect(await makeCancelableSleep(Promise.resolve('slept'))).toBe('slept');
});

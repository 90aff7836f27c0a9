/*
 * Runs openDeviceDatabase against a fake indexedDB that fails a set number of times, by error or
 * by silence, and checks the result and the number of tries.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { openDeviceDatabase } from './device-database';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it.each([
  { fault: 'UnknownError', times: 3, opens: true, tries: 4 },
  { fault: 'UnknownError', times: Infinity, opens: false, tries: 4 },
  { fault: 'SecurityError', times: Infinity, opens: false, tries: 1 },
  { fault: 'silence', times: 1, opens: true, tries: 2 },
  { fault: 'silence', times: Infinity, opens: false, tries: 4 },
])('meets $fault $times times, and opens: $opens', async ({ fault, times, opens, tries }) => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
  const database = {};
  const open = vi.fn(() => {
    const request = { result: database, error: { name: fault }, onsuccess() {}, onerror() {} };
    // Answers in a microtask, because the caller assigns its handlers only after open has
    // returned.
    queueMicrotask(() => {
      if (open.mock.calls.length > times) request.onsuccess();
      else if (fault !== 'silence') request.onerror();
    });
    return request;
  });
  vi.stubGlobal('indexedDB', { open });
  const opened = openDeviceDatabase();
  // Outlasts the slowest case: four silent tries of 5000 ms and pauses of 100, 500 and 2000 ms
  // make 22,600 ms.
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await opened).toBe(opens ? database : undefined);
  expect(open).toHaveBeenCalledTimes(tries);
});

/*
 * Runs the log service against a file held in one string and a store that knows only when the log
 * was last cleared. That time is set before the service writes or checks, and the tests compare
 * the whole file, so that lost, doubled or misplaced lines show. The clock stands still at `NOW`,
 * which makes stamps and ages exact.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Files } from '#app/platform/storage/files';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { LoggingService } from './log-file.service';

const NOW = new Date('2024-03-01T15:04:05Z');
const HOUR = 3_600_000;

let log: LoggingService;
let file: string;
let cleared: string | null;

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
  file = 'earlier\n';
  cleared = NOW.toISOString();
  const files = { readText: async () => file, write: async (_: string, text: string) => void (file = text) };
  // Gives the same value for any key, so the switch for logging reads a string or null, never
  // `true`, and stays off.
  const storage = { get: () => cleared, set: (_: string, value: Date) => (cleared = value.toISOString()) };
  TestBed.configureTestingModule({
    providers: [
      { provide: Files, useValue: files },
      { provide: CustomStorageProvider, useValue: storage },
    ],
  });
  log = TestBed.inject(LoggingService);
});

afterEach(() => void vi.useRealTimers());

it('keeps every line of many that are written at once, stamped with Hong Kong time', async () => {
  await Promise.all(['a', 'b', 'c'].map((line) => log.Log(line)));
  const stamp = '2024-03-01 23:04:05 - ';
  expect(await log.readLog()).toBe(`earlier\n${stamp}a\n${stamp}b\n${stamp}c\n`);
});

it('begins a new run of the app with what is not yet too old', async () => {
  // No stored time counts as 1970, and both lines wait for the one clearing.
  cleared = null;
  await Promise.all([log.Log('a'), log.Log('b')]);
  const stamp = '2024-03-01 23:04:05 - ';
  expect(file).toBe(`${stamp}log cleared....\n${stamp}a\n${stamp}b\n`);
});

// Exactly 72 hours is enough, a minute less gives about 71.98, and the future gives -1.
it.each([
  ['never', null, true],
  ['72 hours ago', NOW.getTime() - 72 * HOUR, true],
  ['a minute less ago', NOW.getTime() - 72 * HOUR + 60_000, false],
  ['in the future', NOW.getTime() + HOUR, false],
])('cleared last %s: clears again %s', async (_, time, clears) => {
  cleared = time === null ? null : new Date(time).toISOString();
  await log.checkClearLog();
  expect(file).toBe(clears ? '2024-03-01 23:04:05 - log cleared....\n' : 'earlier\n');
});

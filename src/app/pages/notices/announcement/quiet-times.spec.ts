import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { setRaceNow } from '#app/util/helpers/clock';
import { QuietTimes } from './quiet-times';

afterEach(() => setRaceNow());

function start(stored: Map<string, unknown>, nextRace: string | null = null): QuietTimes {
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: [
      {
        provide: CustomStorageProvider,
        useValue: {
          get: (key: string) => stored.get(key) ?? null,
          set: (key: string, value: unknown) => stored.set(key, value),
        },
      },
      { provide: DbProvider, useValue: { getNextRaceTimeByCurrentTime: async () => nextRace } },
      { provide: LoginProvider, useValue: { isSignedIn: () => true } },
    ],
  });
  return TestBed.inject(QuietTimes);
}

it('keeps notices from a new member until the next start', async () => {
  const stored = new Map<string, unknown>();
  const first = start(stored);
  first.endFirstRun();
  expect(await first.left()).toBe(Infinity);
  expect(await start(stored).left()).toBe(0);
});

it.each([
  ['20:44:59', 0],
  ['20:45:00', 300],
  ['20:49:50', 10],
])('at %s, before a race at 20:50, notices wait for %i seconds', async (time, seconds) => {
  setRaceNow(`2026-01-14 ${time}`);
  const stored = new Map<string, unknown>();
  start(stored).endFirstRun();
  expect(await start(stored, '2026-01-14 20:50:00').left()).toBe(seconds * 1000);
});

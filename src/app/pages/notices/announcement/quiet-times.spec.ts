/*
 * Checks how long QuietTimes holds notices back in a first run, around a race and while a note is
 * written. Each call of start stands for a start of the app: it builds a fresh service, while the
 * map passed in carries over what an earlier start has stored.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';
import { setRaceNow } from '#app/util/helpers/clock';
import { QuietTimes } from './quiet-times';

// A time set in one test must not carry over to the next.
afterEach(() => setRaceNow());

function start(stored: Map<string, unknown>, races: object[] = []): QuietTimes {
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
      { provide: DbProvider, useValue: { getRacesInfo: async () => races } },
      { provide: LoginProvider, useValue: { isSignedIn: () => true } },
    ],
  });
  return TestBed.inject(QuietTimes);
}

it('keeps notices from a new member until the next start', async () => {
  const stored = new Map<string, unknown>();
  const first = start(stored);
  // Storing the flag does not end the quiet of this run, since isFirstRun was read when the
  // service was built.
  first.endFirstRun();
  expect(await first.left()).toBe(Infinity);
  expect(await start(stored).left()).toBe(0);
});

it.each([
  ['20:44:59', 0, 0],
  ['20:45:00', 0, 720],
  // Called off.
  ['20:45:00', 1, 0],
  ['20:53:00', 0, 240],
  ['20:53:00', 1, 240],
  ['20:57:00', 0, 0],
])(
  'at %s, with a race at 20:50 of which %i are over, notices wait for %i seconds',
  async (time, IsOver, seconds) => {
    setRaceNow(`2026-01-14 ${time}`);
    const stored = new Map<string, unknown>();
    start(stored).endFirstRun();
    // A wait lasts until seven minutes after the start and counts if it is twelve at most. At
    // 20:45:00 the 20:50 race gives 720 seconds; one second earlier it gives 721 and is left out.
    // The 20:15 race is long past and the 21:20 one too far off in each row.
    const races = [
      { RaceID: 3, RaceDate: '2026-01-14 20:15:00', IsOver: 0 },
      { RaceID: 4, RaceDate: '2026-01-14 20:50:00', IsOver },
      { RaceID: 5, RaceDate: '2026-01-14 21:20:00', IsOver: 0 },
    ];
    expect(await start(stored, races).left()).toBe(seconds * 1000);
  },
);

it('keeps notices from who is writing a note', async () => {
  const stored = new Map<string, unknown>();
  start(stored).endFirstRun();
  const quiet = start(stored);
  const { isOpen } = TestBed.inject(NotesOpener);
  isOpen.next(true);
  expect(await quiet.left()).toBe(Infinity);
  isOpen.next(false);
  expect(await quiet.left()).toBe(0);
});

/*
 * Checks which race counts as the active one over a meeting day, how a race's status follows from
 * the last started and last ended ids, and how runners are found. Storage, database and server are
 * small fakes around the same ten races, and the race cards are loaded before each test. The clock
 * is set by hand, and 0 as active race stands for the tips package.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { WebSocketService } from '#app/services/web-socket.service';
import { setRaceNow } from '#app/util/helpers/clock';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { HORSE_RACE_STATUS, HorseRaceDataProvider } from './active-race';

/** Ten races from one o'clock on, half an hour apart, with the ids 101 to 110. */
const RACES = Array.from({ length: 10 }, (_, i) => ({
  raceId: 101 + i,
  raceNum: i + 1,
  raceDate: '2026-03-01',
  raceTime: `${13 + (i >> 1)}:${i % 2 ? '30' : '00'}`,
  horses: [{ id: 7, code: 'K7', num: 4, scratched: false }],
}));

let races: HorseRaceDataProvider;
/**
 * The fake database reads this when it is called, so a test can change it after the setup.
 */
let ended: number;

beforeEach(async () => {
  ended = 0;
  const stored = new Map<string, unknown>();
  const rows = RACES.map(({ raceId, raceNum, raceDate, raceTime }) => ({
    RaceID: raceId,
    RaceNum: raceNum,
    RaceDateTime: `${raceDate} ${raceTime}:00`,
  }));
  TestBed.configureTestingModule({
    providers: [
      {
        provide: CustomStorageProvider,
        useValue: {
          // Null for a missing key, as the map itself would give undefined.
          get: (key: string) => stored.get(key) ?? null,
          set: (key: string, value: unknown) => stored.set(key, value),
        },
      },
      {
        provide: DbProvider,
        useValue: {
          getLastRaceDate: async () => '2026-03-01',
          getRaceNum: async () => rows,
          getFinishPlaceLastRaceNum: async () => ended,
        },
      },
      { provide: WebSocketService, useValue: { getHorseRaceCards: async () => ({ RaceCards: RACES }) } },
    ],
  });
  races = TestBed.inject(HorseRaceDataProvider);
  await races.getRaceCards();
});
// Without an argument the hand-set time is dropped, so that it does not carry over to the next
// test.
afterEach(() => setRaceNow());

// Race 1 starts at 13:00, so 12:25 is still more than half an hour before it. Race 3 is due at
// 14:00 and has no result at 14:05, so it counts. Race 10 starts at 17:30 and counts until its own
// result is in.
it.each([
  ['12:25', 0, 0, 'the tips package, until half an hour before race 1'],
  ['12:50', 0, 1, 'race 1, shortly before it starts'],
  ['13:02', 0, 1, 'race 1 while it runs'],
  ['14:05', 2, 3, 'the race after the last result'],
  ['17:40', 9, 10, 'the last race'],
  ['17:50', 10, 0, 'the tips package again, after the last race'],
])('at %s, with %i races over, race %i counts: %s', async (time, over, expected) => {
  setRaceNow(`2026-03-01 ${time}:00`);
  ended = over;
  // The number of races over was changed after the cards were loaded, so the event is needed to
  // have it read again.
  TestBed.inject(TempCustomEventService).publish('db:completed');
  // A timer runs after the pending promises, which lets the reading finish before the check.
  await new Promise((resolve) => setTimeout(resolve));
  expect(races.getActiveRaceNum()).toBe(expected);
});

it('tells races that are over, running and to come', () => {
  const statusOf = () => [103, 104, 105].map((raceId) => races.getRaceStatus(raceId));
  const { HORSE_RACE_NOT_STARTED, HORSE_RACE_START_SOON, HORSE_RACE_ENDED } = HORSE_RACE_STATUS;
  expect(statusOf()).toEqual(Array(3).fill(HORSE_RACE_NOT_STARTED));
  // Race 104 has started but not ended, which gives the status in between; 105 lies beyond both
  // ids.
  Object.assign(races, { lastStartedRaceId: 104, lastEndedRaceId: 103 });
  expect(statusOf()).toEqual([HORSE_RACE_ENDED, HORSE_RACE_START_SOON, HORSE_RACE_NOT_STARTED]);
  // With 104 as both last started and last ended, ended wins.
  races.lastEndedRaceId = 104;
  expect(races.getRaceStatus(104)).toBe(HORSE_RACE_ENDED);
});

it('forgets the races of an earlier meeting, though the tips package stands first', () => {
  setRaceNow('2026-03-01 08:00:00');
  // The id 90 is not among today's 101 to 110. Asking for the active race must reset both ids to
  // -1, even though the answer is 0 this early.
  Object.assign(races, { lastStartedRaceId: 90, lastEndedRaceId: 90 });
  expect(races.getActiveRaceNum()).toBe(0);
  expect([races.lastStartedRaceId, races.lastEndedRaceId]).toEqual([-1, -1]);
});

it('finds a runner by the numbers of race and horse', () => {
  // The 4 is the horse's number in the race, not its id, which is 7.
  expect(races.getHorse(3, 4)?.code).toBe('K7');
  expect(races.getHorse(3, 5)).toBeNull();
});

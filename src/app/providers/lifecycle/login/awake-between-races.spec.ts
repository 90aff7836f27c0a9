/*
 * Runs the checker that holds the screen on against fake timers and a race clock set by hand. A
 * stub of the ambient settings turns each request into the flag `isOn`, which the tests read after
 * every step. `beforeEach` resets that shared state and injects a fresh checker, and `at` moves a
 * running one to its next look.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Constants } from '#app/util/constants';
import { SleepConfig } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { AmbientSettingsProvider } from '#app/providers/base/keep-screen-on/keep-screen-on';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { AwakeBetweenRaces } from './awake-between-races';

const raceCards = {
  races: [1, 2].map((RaceNum) => ({
    RaceNum,
    RaceDateTime: `2026-10-04 ${RaceNum === 1 ? '13:00' : '17:30'}:00`,
  })),
  raceCard: undefined as { RaceDate: string } | undefined,
};
let isOn = false;
let checker: AwakeBetweenRaces;

beforeEach(() => {
  vi.useFakeTimers();
  isOn = false;
  raceCards.raceCard = undefined;
  const ambientSettings = { preventSleep: async () => (isOn = true), allowSleep: async () => (isOn = false) };
  TestBed.configureTestingModule({
    providers: [
      { provide: AmbientSettingsProvider, useValue: ambientSettings },
      { provide: RaceCardManagerProvider, useValue: raceCards },
    ],
  });
  checker = TestBed.inject(AwakeBetweenRaces);
});
afterEach(() => {
  // Comes before the return to real timers, because the checker's interval was made by the fake
  // ones and has to be cleared while they are in force.
  checker.letSleep();
  Util.setRaceNow();
  vi.useRealTimers();
});

/** The checker looks every three minutes. */
function at(time: string): void {
  Util.setRaceNow(`2026-10-04 ${time}`);
  vi.advanceTimersByTime(Constants.THREE_MINUTES);
}

it('keeps the screen on from half an hour before the first race to 35 minutes after the last', () => {
  // Left behind by a run of the app that was killed during the races.
  TestBed.inject(CustomStorageProvider).set(Constants.STORAGE_KEY_ALLOW_SLEEP, SleepConfig.Disabled);
  // One second short of 13:00 less 30 minutes. The stored `Disabled` must not pass for a hold of
  // this run, else the checker would skip `preventSleep` at 12:30:00.
  Util.setRaceNow('2026-10-04 12:29:59');
  checker.sleepChecker();
  expect(isOn).toBe(false);
  // Both ends of the window belong to it: 17:30 plus 35 minutes is 18:05:00, still on, and one
  // second later it is over.
  for (const [time, expected] of [
    ['12:30:00', true],
    ['18:05:00', true],
    ['18:05:01', false],
  ] as const) {
    at(time);
    expect([time, isOn]).toEqual([time, expected]);
  }
  expect(checker.ambientInterval).toBeNull();
});

it('lets the screen sleep once the race card is that of another day', () => {
  Util.setRaceNow('2026-10-04 14:00:00');
  checker.sleepChecker();
  expect(isOn).toBe(true);
  raceCards.raceCard = { RaceDate: '2026-10-07' };
  // 14:03 lies well inside the window from 12:30 to 18:05, so only the differing date can end the
  // hold here.
  at('14:03:00');
  expect([isOn, checker.ambientInterval]).toEqual([false, null]);
});

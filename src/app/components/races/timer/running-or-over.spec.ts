/*
 * Checks the phases of a day's races with the clock held at 13:30, one word for each race.
 */
import { expect, it } from 'vitest';
import { racePhases } from './running-or-over';

const race = (RaceID: number, time: string, IsOver = 0) => ({
  RaceID,
  RaceDate: `2026-01-08 ${time}:00`,
  IsOver,
});

// A start at 13:28 is two minutes old, within the five allowed, so it is running. One at 13:00
// without a result is over.
it.each([
  [
    'the earliest start is next',
    [race(1, '13:00', 1), race(2, '15:15'), race(3, '14:00')],
    'over coming next',
  ],
  ['none is next after the last start', [race(1, '13:00', 1), race(2, '13:28')], 'over running'],
  ['a result never came', [race(1, '13:00'), race(2, '14:00')], 'over next'],
  ['a race was declared void before its start', [race(1, '14:00', 1), race(2, '14:30')], 'over next'],
  ['the clock is behind the results', [race(1, '15:00', 1), race(2, '15:30', 1)], 'over over'],
])('knows how far the races are: %s', (_, races, phases) => {
  // A Map keeps the order of insertion, so the words follow the races as listed.
  expect([...racePhases(races, '2026-01-08 13:30:00').values()].join(' ')).toBe(phases);
});

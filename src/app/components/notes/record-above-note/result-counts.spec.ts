/*
 * Checks withResultCounts on eight races of one horse, listed latest first. Each case picks a race
 * by index and compares two strings, "firsts-seconds-thirds/starts", for the season before and for
 * the distance.
 */
import { expect, it } from 'vitest';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { getSeasonKeyOfDay } from '#app/util/helpers/seasons';
import { withResultCounts } from './result-counts';

/**
 * Distance 1 and an uncensored result are the defaults, so a row names only what differs.
 */
const run = (day: string, FinishPlace: number, RaceDistance = 1, Censored = 0) =>
  ({
    RaceDateTime: `${day} 19:15:00`,
    SeasonDisplay: getSeasonKeyOfDay(day),
    FinishPlace,
    RaceDistance,
    Censored,
  }) as HorseFormRecord;

/**
 * The censored win of 2024-11-03 counts nowhere: for index 0 the season before has four races but
 * three starts, "1-0-1/3".
 */
const races = [
  run('2026-03-15', 1),
  run('2025-12-28', 2),
  run('2025-09-28', 1, 2),
  run('2025-07-16', 3),
  run('2025-01-12', 1),
  run('2024-11-03', 1, 1, 1),
  run('2024-09-29', 12, 2),
  run('2024-07-14', 1),
];

it.each([
  ['the latest', 0, '1-0-1/3', '2-1-1/4'],
  ['later ones left out', 1, '1-0-1/3', '2-0-1/3'],
  ['the last of its season', 3, '1-0-0/1', '2-0-0/2'],
  ['the first', 7, '0-0-0/0', '0-0-0/0'],
])('counts what came before a race: %s', (_, index, season, distance) => {
  const counted = withResultCounts(races[index]!, races);
  const counts = (scope: 'PastResult' | 'RaceDistance') =>
    (['FirstPos', 'SecondPos', 'ThirdPos'] as const)
      .map((place) => counted[`${scope}${place}Count`])
      .join('-') + `/${counted[`${scope}RaceCount`]}`;
  expect([counts('PastResult'), counts('RaceDistance')]).toEqual([season, distance]);
});

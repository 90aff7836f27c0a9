/*
 * Runs five modes of filterOf over the same six races and compares the indexes that pass. The last
 * race differs from today and has going 15, which is in neither list, so no row expects index 5.
 */
import { expect, it } from 'vitest';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { partOf } from '#app/providers/data/testing/part-of';
import { FILTER_MODE } from '#app/util/enums/index';
import { filterOf } from './race-filters';

const today = { RaceDistance: 2, JockeyID: 7 };
const races = [
  { FinishPlace: 1, RaceDistance: 2, JockeyID: 7, TrackCondition: 0 },
  { FinishPlace: 3, RaceDistance: 4, JockeyID: 8, TrackCondition: 3 },
  { FinishPlace: 4, RaceDistance: 2, JockeyID: 8, TrackCondition: 10 },
  { FinishPlace: 16, RaceDistance: 3, JockeyID: 7, TrackCondition: 11 },
  // declared void
  { FinishPlace: null, RaceDistance: 3, JockeyID: 9, TrackCondition: 14 },
  // on a going that nobody has stored
  { FinishPlace: 5, RaceDistance: 3, JockeyID: 9, TrackCondition: 15 },
].map((race) => partOf<HorseFormRecord>(race));

// The numbers are indexes into races: places 1 and 3 pass IN_PLACE, while 4, 16 and null do not.
it.each([
  ['IN_PLACE', [0, 1]],
  ['SAME_DISTANCE', [0, 2]],
  ['SAME_JOCKEY', [0, 3]],
  ['GOOD_FIRM_FAST', [0, 2, 4]],
  ['YIELD_SOFT_SLOW', [1, 3]],
] as const)('%s keeps what compares with today', (mode, kept) => {
  // These five modes each yield a function; others give undefined.
  const passes = filterOf(FILTER_MODE[mode], today)!;
  expect(races.flatMap((race, i) => (passes(race) ? [i] : []))).toEqual(kept);
});

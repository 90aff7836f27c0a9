import { daysBetween } from './clock';

/**
 * Ids follow from the day, not from a count: the season goes on each day, and the notes that members took must lie
 * on the same race, runner and trial for good. `isSample` sets a meeting that was made up for the sample day apart
 * from the one that the calendar has for it.
 */
export const raceIdOf = (day: string, number: number, isSample = false): number =>
  dayId(day) * 40 + (isSample ? 20 : 0) + number;

/** No race of the season has a smaller one. */
export const firstIdOfSeason = (season: number): number => raceIdOf(`${2015 + season}-09-21`, 0);

export const runnerIdOf = (raceId: number, index: number): number => raceId * 20 + index;

export const trialIdOf = (day: string, course: number, batch: number): number =>
  dayId(day) * 40 + course * 10 + batch;

/** Injuries and races abroad: a few for each horse. */
export const recordIdOf = (horseId: number, index: number): number => horseId * 20 + index;

const dayId = (day: string): number => daysBetween('2015-01-01', day);

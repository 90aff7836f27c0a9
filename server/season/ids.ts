import { daysBetween } from './clock';

/**
 * Ids follow from the day, not from a count: tomorrow's sample season holds one day more, and the notes that
 * users took today must still lie on the same race, runner and trial. `isSample` sets the meeting of the
 * sample day apart from the one that the calendar has for that day.
 */
export const raceIdOf = (day: string, number: number, isSample = false): number =>
  dayId(day) * 40 + (isSample ? 20 : 0) + number;

export const runnerIdOf = (raceId: number, index: number): number => raceId * 20 + index;

export const trialIdOf = (day: string, course: number, batch: number): number =>
  dayId(day) * 40 + course * 10 + batch;

/** Injuries and races abroad: a few for each horse. */
export const recordIdOf = (horseId: number, index: number): number => horseId * 20 + index;

const dayId = (day: string): number => daysBetween('2015-01-01', day);

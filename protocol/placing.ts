/**
 * How a race ended for a runner. Its `FinishPlace` holds the place or, above that, the reason why there is none. Before
 * the result it is null, except on a runner that was withdrawn. Only this file knows where the places end and what the
 * reasons mean; that a runner has won, `FinishPlace = 1` may say anywhere.
 */

const LAST_PLACE = 14;
const LAST_REASON = 26;
/** Up to here the horse left the gates, but for one reason. */
const UNSEATED = 20;
const TOOK_NO_PART = 19;
/** Nobody ran, and nobody was withdrawn. */
const VOID_RACE = 21;

type FinishPlace = number | null | undefined;

/** From 1 on; undefined without one. */
export const placeOf = (code: FinishPlace): number | undefined =>
  code && code > 0 && code <= LAST_PLACE ? code : undefined;

/** Abroad, fields are larger, and a number beyond the fourteenth is a place like any other. */
export const placeAbroad = (code: FinishPlace, starters: number): number | undefined =>
  code && code > 0 && code <= Math.max(starters, LAST_PLACE) ? code : undefined;

/** Among the first three. */
export const isPlaced = (code: FinishPlace): boolean => !!code && code > 0 && code <= 3;

/** Whatever became of it then. */
export const hasStarted = (code: FinishPlace): boolean =>
  !!code && code > 0 && code <= UNSEATED && code !== TOOK_NO_PART;

/** It stayed out of the race. */
export const wasWithdrawn = (code: FinishPlace): boolean =>
  !!code && (code > VOID_RACE || code === TOOK_NO_PART);

/** It left the gates, also when the race was void afterwards: from such a run, days and changes are counted. */
export const hasLeftGates = (run: {
  FinishPlace: FinishPlace;
  Censored: number;
  Scratched?: number;
}): boolean => !run.Scratched && (run.Censored > 0 || (!!run.FinishPlace && !wasWithdrawn(run.FinishPlace)));

/** Which of the reasons, from 0 on; undefined where there is none. */
export const reasonOf = (code: FinishPlace): number | undefined =>
  code && code > LAST_PLACE && code <= LAST_REASON ? code - LAST_PLACE - 1 : undefined;

/** The same questions to a column, as conditions in SQL. */
export const inSql = {
  hasPlace: (column: string) => `${column} BETWEEN 1 AND ${LAST_PLACE}`,
  isPlaced: (column: string) => `${column} BETWEEN 1 AND 3`,
  hasStarted: (column: string) => `${column} BETWEEN 1 AND ${UNSEATED} AND ${column} <> ${TOOK_NO_PART}`,
  wasWithdrawn: (column: string) => `(${column} > ${VOID_RACE} OR ${column} = ${TOOK_NO_PART})`,
};

/** `hasLeftGates` as a condition on `RaceHorse` and `Race`. */
export const HAS_LEFT_GATES = `HorseNum > 0 AND Scratched = 0 AND (Censored > 0 OR NOT ${inSql.wasWithdrawn('FinishPlace')})`;

import { type Sql } from '#app/platform/sqlite/sqlite.types';

/** What a query that tells how races ended takes first. */
export interface ResultsSql extends Sql {
  /** The user wants to watch the replays of this day first. */
  readonly hiddenDay?: string | null;
}

const DAY = /^\d{4}-\d\d-\d\d$/;

/**
 * A condition on races, by their start: it leaves the hidden day out. Whatever counts, lists or compares the results of
 * several races has it, or else a figure that grew by one would tell who won.
 */
export const isKnown = (sql: ResultsSql, start = 'Race.RaceDateTime'): string =>
  `NOT (${isHidden(sql, start)})`;

/** The races that it leaves out. What the server has counted with them, is counted back. */
export function isHidden({ hiddenDay }: ResultsSql, start = 'Race.RaceDateTime'): string {
  return hiddenDay && DAY.test(hiddenDay) ? `${start} BETWEEN '${hiddenDay}' AND '${hiddenDay} 24'` : 'FALSE';
}

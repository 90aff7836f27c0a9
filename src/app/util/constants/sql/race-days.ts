import { OVER } from './race-status';

/** The races of a day, in a form that an index serves. Binds the day. */
export const OF_DAY = "RaceDateTime >= ?1 AND RaceDateTime < DATE(?1, '+1 day')";

/** Entries arrive in pieces: a day counts as soon as there are horses. The older statement asks less. */
export const SQL_LAST_ENTRY_DATE = `
  SELECT DATE(MAX(RaceDateTime)) AS RaceDate FROM Entry
  WHERE EXISTS (SELECT 1 FROM EntryHorse WHERE EntryHorse.EntryID = Entry.ID)`;

export const SQL_LAST_ENTRY_DATE_OLD = 'SELECT DATE(MAX(RaceDateTime)) AS RaceDate FROM Entry';

// Without a day, a statement speaks of the latest meeting.
const LATEST_MEETING = '(SELECT DATE(MAX(RaceDateTime)) FROM Race)';

/** Nobody waits for a void race. */
export const SQL_GET_FIRST_AND_LAST_RACE_DATE_TIME = `
  SELECT RaceDateTime FROM Race WHERE RaceDateTime >= ${LATEST_MEETING} AND Censored = 0 ORDER BY RaceDateTime`;

/** Binds the day. */
export const SQL_GET_FIRST_AND_LAST_RACE_TIME_AT_DATE_TIME = `
  SELECT MIN(RaceDateTime) AS MinRaceTime, MAX(RaceDateTime) AS MaxRaceTime FROM Race WHERE ${OF_DAY}`;

/** Binds the present. */
export const SQL_GET_NEXT_RACE_DATE_TIME_BY_CURRENT_TIME = `
  SELECT RaceDateTime FROM Race WHERE RaceDateTime > ? AND NOT ${OVER} ORDER BY RaceDateTime LIMIT 1`;

/** Binds the race number. */
export const SQL_GET_RACEDATETIME = `
  SELECT RaceDateTime, ID AS RaceID FROM Race WHERE RaceDateTime >= ${LATEST_MEETING} AND RaceNum = ?`;

/** Binds the race. */
export const SQL_GET_RACEDATETIME_BY_RACE_ID = 'SELECT RaceDateTime FROM Race WHERE ID = ?';

export const SQL_GET_MAX_RACE_NUM = `
  SELECT MAX(RaceNum) AS RaceNum FROM Race WHERE RaceDateTime >= ${LATEST_MEETING}`;

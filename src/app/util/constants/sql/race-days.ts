/** The races of a day, in a form that an index serves. Binds the day. */
export const OF_DAY = "RaceDateTime >= ?1 AND RaceDateTime < DATE(?1, '+1 day')";

// A meeting arrives in pieces: a day counts as published once its runners are there. The older texts ask less.

export const SQL_LAST_RACE_DATE = `
  SELECT DATE(RaceDateTime) AS RaceDate FROM Race
  WHERE EXISTS (SELECT 1 FROM RaceHorse WHERE RaceHorse.RaceID = Race.ID)
  ORDER BY RaceDateTime DESC LIMIT 1`;

export const SQL_LAST_RACE_DATE_OLD = `
  SELECT DATE(RaceDateTime) AS RaceDate FROM Race ORDER BY RaceDateTime DESC LIMIT 1`;

export const SQL_LAST_ENTRY_DATE = `
  SELECT DATE(MAX(RaceDateTime)) AS RaceDate FROM Entry
  WHERE EXISTS (SELECT 1 FROM EntryHorse WHERE EntryHorse.EntryID = Entry.ID)`;

export const SQL_LAST_ENTRY_DATE_OLD = 'SELECT DATE(MAX(RaceDateTime)) AS RaceDate FROM Entry';

/** Binds the horse. */
export const SQL_HORSE_LAST_RACE_DATE = `
  SELECT RaceDateTime FROM RaceHorse JOIN Race ON Race.ID = RaceHorse.RaceID
  WHERE HorseID = ? ORDER BY RaceDateTime DESC LIMIT 1`;

// Without a day, a statement speaks of the latest meeting.
const LATEST_MEETING = '(SELECT DATE(MAX(RaceDateTime)) FROM Race)';

export const SQL_GET_FIRST_AND_LAST_RACE_DATE_TIME = `
  SELECT RaceDateTime FROM Race WHERE RaceDateTime >= ${LATEST_MEETING} ORDER BY RaceDateTime`;

/** Binds the day. */
export const SQL_GET_FIRST_AND_LAST_RACE_TIME_AT_DATE_TIME = `
  SELECT MIN(RaceDateTime) AS MinRaceTime, MAX(RaceDateTime) AS MaxRaceTime FROM Race WHERE ${OF_DAY}`;

/** Binds the day. */
export const SQL_LAST_RACE_WITH_WINNER = `
  SELECT MAX(RaceNum) AS RaceNum FROM Race
  WHERE ${OF_DAY} AND EXISTS (SELECT 1 FROM RaceHorse WHERE RaceID = Race.ID AND FinishPlace = 1)`;

/** Binds the day. */
export const SQL_FIRST_RACE_HOUR = `
  SELECT strftime('%H', RaceDateTime) AS RaceHour FROM Race WHERE ${OF_DAY} AND RaceNum = 1`;

/** Binds the present. */
export const SQL_GET_NEXT_RACE_DATE_TIME_BY_CURRENT_TIME = `
  SELECT RaceDateTime FROM Race WHERE RaceDateTime > ? ORDER BY RaceDateTime LIMIT 1`;

/** Binds the race number. */
export const SQL_GET_RACEDATETIME = `
  SELECT RaceDateTime, ID AS RaceID FROM Race WHERE RaceDateTime >= ${LATEST_MEETING} AND RaceNum = ?`;

/** Binds the race. */
export const SQL_GET_RACEDATETIME_BY_RACE_ID = 'SELECT RaceDateTime FROM Race WHERE ID = ?';

export const SQL_GET_MAX_RACE_NUM = `
  SELECT MAX(RaceNum) AS RaceNum FROM Race WHERE RaceDateTime >= ${LATEST_MEETING}`;

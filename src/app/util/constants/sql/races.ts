import { horseNameOf } from './names';
import { OF_DAY } from './race-days';
import { IS_OVER } from './race-status';

export const SQL_RACE_DROPDOWN = `
  SELECT ID AS RaceID, RaceNum, KeyRace, RaceDateTime AS RaceDate, Track AS RaceTrack, RaceCourse,
    RaceDistance, Class, TrackCondition, PenetrometerReading, CleggHammerReading, ${IS_OVER}
  FROM Race WHERE ${OF_DAY} ORDER BY RaceNum`;

export const SQL_ENTRIES_INFO = `
  SELECT ID AS RaceID, RaceNum, RaceDateTime AS RaceDate, Track AS RaceTrack, RaceCourse, RaceDistance, Class
  FROM Entry WHERE ${OF_DAY} ORDER BY RaceNum`;

// Reserves have negative numbers until they come in.
const STARTS = 'HorseNum > 0 AND Scratched = 0';

/**
 * Who had a number on the card before a reserve came in under it, as the id of its `RaceHorseReplaced`; null for a
 * number that is its runner's own. Both columns are named with their table.
 */
export const formerWithNumber = (raceId: string, number: string) =>
  `(SELECT MIN(ID) FROM RaceHorseReplaced WHERE RaceID = ${raceId} AND HorseNum = ${number})`;

/** Binds the race. An unknown race has no row. */
export const SQL_TOTAL_HORSE = `
  SELECT COUNT(*) AS TotalHorse FROM RaceHorse WHERE RaceID = ? AND ${STARTS} GROUP BY RaceID`;

/** Binds the race. */
export function SQL_GET_HORSE_LIST_BY_RACE_ID(includeStandbyAndScratchedHorses = false): string {
  return `
    SELECT HorseID, HorseNum, Scratched FROM RaceHorse
    WHERE RaceID = ? ${includeStandbyAndScratchedHorses ? '' : `AND ${STARTS}`} ORDER BY HorseNum`;
}

/** Binds the race. */
export const SQL_GET_FIRST_HORSE_BY_RACE_ID = `
  SELECT RaceID, HorseID, HorseNum FROM RaceHorse WHERE RaceID = ? AND ${STARTS} ORDER BY HorseNum LIMIT 1`;

/** Binds the entry. */
export function SQL_GET_HORSES_BY_ENTRY_ID(): string {
  return `${entryHorses()} ORDER BY HorseNum < 0, ABS(HorseNum)`;
}

/** The same, with a horse that is declared twice only once. */
export function SQL_GET_HORSES_BY_ENTRY_ID_GROUP_BY_EH(): string {
  return `${entryHorses()} GROUP BY Runner.HorseID ORDER BY HorseNum < 0, ABS(HorseNum)`;
}

const entryHorses = () => `
  SELECT EntryID AS RaceID, HorseID, HorseNum, ${horseNameOf('Runner.HorseID')} AS HorseName
  FROM EntryHorse Runner WHERE EntryID = ?`;

/** Runners, reserves, then those who left and gave their number to another. Binds the race. */
export function SQL_GET_HORSES_ON_CARD(): string {
  const horsesOf = (table: string, scratched: string, hasLeft: 0 | 1) => `
    SELECT RaceID, HorseID, HorseNum, ${horseNameOf('Runner.HorseID')} AS HorseName,
      nullif(Draw, 0) AS Draw, ${scratched} AS Scratched, ${hasLeft} AS HasLeft,
      ${hasLeft ? 'NULL' : 'WinningOdds'} AS WinningOdds
    FROM ${table} Runner WHERE RaceID = ?1`;
  return `SELECT * FROM (${horsesOf('RaceHorse', 'Scratched', 0)}
    UNION ALL ${horsesOf('RaceHorseReplaced', '1', 1)}) ORDER BY HasLeft, HorseNum < 0, ABS(HorseNum)`;
}

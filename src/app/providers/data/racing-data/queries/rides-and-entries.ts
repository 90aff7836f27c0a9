import { type BoardRow, type Places } from '#app/model/board-row';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { horseNameOf, jockeyNameOf, trainerNameOf } from '#app/util/constants/sql/names';
import { convertDate2DDMMYY } from '#app/util/helpers/dates';
import { convertOddsTruncate } from '#app/util/helpers/odds';
import { bind, type Db, getRows, groupRows } from '#app/providers/data/connection/query';
import { getMeetingRunners, idsOf } from './meeting-runners';
import { type Entry } from './races';
import { STARTED } from './statistics-row';

/** What the jockeys ride and the trainers send at a meeting, race by race. */
export const ridesAndEntries = (db: Db) => bind(db, { getJockeyRides, getTrainerEntry });

/**
 * Of a race day, or of the entries for the coming one. `isSuper` adds how the win odds moved before the day.
 */
export function getJockeyRides(
  sql: Sql,
  raceDate: string,
  races: readonly Entry[],
  isEntryCard = false,
  isSuper = false,
): Promise<BoardRow[]> {
  return getBoard(sql, 'Jockey', raceDate, races, isEntryCard, isSuper);
}

/** The same for the trainers, who may have several runners in a race. */
export function getTrainerEntry(
  sql: Sql,
  raceDate: string,
  races: readonly Entry[],
  isEntryCard = false,
  isSuper = false,
): Promise<BoardRow[]> {
  return getBoard(sql, 'Trainer', raceDate, races, isEntryCard, isSuper);
}

type Person = 'Jockey' | 'Trainer';

async function getBoard(
  sql: Sql,
  person: Person,
  raceDate: string,
  races: readonly Entry[],
  isEntryCard: boolean,
  isSuper: boolean,
): Promise<BoardRow[]> {
  if (!races.length) return [];
  const [runners, people] = await Promise.all([
    getMeetingRunners(sql, races, isEntryCard, isSuper),
    getPeople(sql, person, raceDate, races, isEntryCard),
  ]);
  const runnersOf = groupRows(runners, `${person}ID`);
  return people.map((row) => {
    const ofRace = groupRows(runnersOf.get(row.id) ?? [], 'RaceID');
    return { ...row, races: races.map(({ RaceID }) => ofRace.get(RaceID) ?? []) };
  });
}

/** Which races count: each column holds firsts, seconds, thirds and starts. */
const THIS_SEASON = '(SELECT Season FROM ThisSeason)';
const PERIODS = {
  season: `Season = ${THIS_SEASON}`,
  atCourse: `Season = ${THIS_SEASON} AND RaceCourse = ?2`,
  recent: "RaceDateTime >= date(?1, '-30 days')",
  previous: `Season < ${THIS_SEASON}`,
};
type Period = keyof typeof PERIODS;
const COUNTS = Object.entries(PERIODS).map(([period, races]) => {
  const places = ['FinishPlace = 1', 'FinishPlace = 2', 'FinishPlace = 3', 'TRUE'];
  return `json_array(${places.map((place) => `SUM(${races} AND ${place})`).join(', ')}) AS ${period}`;
});

interface PersonRow extends Record<Period, string | null> {
  id: number;
  name: string;
  Point: number | null;
  /** In tenths. */
  TncOddValue: number | null;
  TncPrevOddValue: number | null;
  Winner: string | null;
  WinTime: string | null;
}

/** With all that they have done up to now, or to the end of a past meeting. */
async function getPeople(
  sql: Sql,
  person: Person,
  raceDate: string,
  races: readonly Entry[],
  isEntryCard: boolean,
): Promise<Omit<BoardRow, 'races'>[]> {
  const [table, card] = isEntryCard ? ['EntryHorse', 'EntryID'] : ['RaceHorse', 'RaceID'];
  const nameOf = person === 'Jockey' ? jockeyNameOf : trainerNameOf;
  const rows = await getRows<PersonRow>(
    sql,
    `WITH Present AS MATERIALIZED (
      SELECT DISTINCT ${person}ID AS ID FROM ${table}
      WHERE ${card} IN (${idsOf(races)}) AND ${person}ID IS NOT NULL
    ), ThisSeason AS MATERIALIZED (
      SELECT Season FROM Race WHERE ${SO_FAR} ORDER BY RaceDateTime DESC LIMIT 1
    ), Record AS MATERIALIZED (
      SELECT Past.${person}ID AS ID, ${COUNTS.join(', ')}
      FROM Race CROSS JOIN RaceHorse Past ON Past.RaceID = Race.ID
      WHERE Season BETWEEN ${THIS_SEASON} - 1 AND ${THIS_SEASON} AND ${SO_FAR} AND ${STARTED}
        AND Past.${person}ID IN (SELECT ID FROM Present)
      GROUP BY Past.${person}ID
    ), Latest AS MATERIALIZED (
      SELECT Present.ID, HorseID, MAX(RaceDateTime) AS WinTime
      FROM Present CROSS JOIN RaceHorse Past ON Past.${person}ID = Present.ID AND FinishPlace = 1
      CROSS JOIN Race ON Race.ID = RaceID AND ${SO_FAR}
      GROUP BY Present.ID)
    SELECT Present.ID AS id, ${nameOf('Present.ID')} AS name, ${Object.keys(PERIODS).join(', ')},
      Point, TncOddValue, TncPrevOddValue, ${horseNameOf('Latest.HorseID')} AS Winner, WinTime
    FROM Present
    LEFT JOIN Record ON Record.ID = Present.ID
    LEFT JOIN Latest ON Latest.ID = Present.ID
    LEFT JOIN ChallengePoint ON RaceDate = ?1 AND ChallengePoint.${person}ID = Present.ID`,
    [raceDate, races[0]!.RaceCourse],
  );
  const placesOf = (counts: string | null): Places => (counts ? JSON.parse(counts) : [0, 0, 0, 0]);
  return rows.map((row) => ({
    id: row.id,
    name: row.name,
    odds: oddsTextOf(row.TncOddValue),
    previousOdds: oddsTextOf(row.TncPrevOddValue),
    isShorter: !!row.TncOddValue && row.TncOddValue < (row.TncPrevOddValue ?? 0),
    points: row.Point,
    season: placesOf(row.season),
    atCourse: placesOf(row.atCourse),
    recent: placesOf(row.recent),
    previous: placesOf(row.previous),
    latestWinner: row.Winner ?? '',
    latestWinDate: row.WinTime ? convertDate2DDMMYY(row.WinTime) : '',
  }));
}

const SO_FAR = "RaceDateTime < date(?1, '+1 day')";
const oddsTextOf = (odds: number | null) => (odds && odds > 0 ? convertOddsTruncate(odds) : '');

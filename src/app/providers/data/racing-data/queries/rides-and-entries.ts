import { type BoardRow } from '#app/model/board-row';
import { horseNameOf } from '#app/util/constants/sql/names';
import { convertDate2DDMMYY } from '#app/util/helpers/dates';
import { convertOddsTruncate } from '#app/util/helpers/odds';
import { bind, type Db, getRows, groupRows } from '#app/providers/data/connection/query';
import { type ResultsSql } from './known-results';
import { getMeetingRunners } from './meeting-runners';
import { getPlaces, knownSoFar, noPlaces, type Person } from './places-of-people';
import { type Entry } from './races';

/** What the jockeys ride and the trainers send at a meeting, race by race. */
export const ridesAndEntries = (db: Db) => bind(db, { getJockeyRides, getTrainerEntry });

/** A race day, or the entries for the coming one. `isSuper` adds how the win odds moved before the day. */
type Meeting = [raceDate: string, races: readonly Entry[], isEntryCard?: boolean, isSuper?: boolean];

export function getJockeyRides(sql: ResultsSql, ...meeting: Meeting): Promise<BoardRow[]> {
  return getBoard(sql, 'Jockey', ...meeting);
}

/** The same for the trainers, who may have several runners in a race. */
export function getTrainerEntry(sql: ResultsSql, ...meeting: Meeting): Promise<BoardRow[]> {
  return getBoard(sql, 'Trainer', ...meeting);
}

async function getBoard(
  sql: ResultsSql,
  person: Person,
  ...[raceDate, races, isEntryCard = false, isSuper = false]: Meeting
): Promise<BoardRow[]> {
  if (!races.length) return [];
  // The database goes on with the counts while the runners are taken in.
  const [meeting, places, challenge] = await Promise.all([
    getMeetingRunners(sql, races, isEntryCard, isSuper),
    getPlaces(sql, person, raceDate, races[0]!.RaceCourse),
    getRows<InChallenge>(sql, `SELECT *, ${person}ID AS ID FROM ChallengePoint WHERE RaceDate = ?`, [
      raceDate,
    ]),
  ]);
  // Some entries have no jockey yet.
  const people = [...groupRows(meeting, `${person}ID`)].flatMap(([id, theirs]) =>
    id === null ? [] : [{ id, theirs }],
  );
  const ids = people.map(({ id }) => Number(id)).join(', ');
  const winners = await getRows<LatestWinner>(sql, latestWinners(sql, person, ids), [raceDate]);
  const winnerOf = byId(winners);
  const challengeOf = byId(challenge);
  return people.map(({ id, theirs }) => {
    const { Point = null, TncOddValue: odds = null, TncPrevOddValue: previous } = challengeOf.get(id) ?? {};
    const winner = winnerOf.get(id);
    const ofRace = groupRows(theirs, 'RaceID');
    return {
      id,
      name: theirs[0]![`${person}Name`] ?? '',
      odds: oddsTextOf(odds),
      previousOdds: oddsTextOf(previous),
      isShorter: !!odds && odds < (previous ?? 0),
      points: Point,
      ...(places.get(id) ?? noPlaces()),
      latestWinner: winner?.HorseName ?? '',
      latestWinDate: winner ? convertDate2DDMMYY(winner.WinTime) : '',
      races: races.map(({ RaceID }) => ofRace.get(RaceID) ?? []),
    };
  });
}

interface LatestWinner {
  ID: number;
  HorseName: string;
  WinTime: string;
}

/** Binds the day. */
const latestWinners = (sql: ResultsSql, person: Person, ids: string) => `
  SELECT ID, ${horseNameOf('HorseID')} AS HorseName, WinTime FROM (
    SELECT ${person}ID AS ID, HorseID, MAX(RaceDateTime) AS WinTime
    FROM RaceHorse CROSS JOIN Race ON Race.ID = RaceID
    WHERE ${person}ID IN (${ids}) AND FinishPlace = 1 AND ${knownSoFar(sql)} GROUP BY ${person}ID)`;

interface InChallenge {
  /** Null on a row of the other challenge. */
  ID: number | null;
  Point: number;
  /** In tenths. */
  TncOddValue: number | null;
  TncPrevOddValue: number | null;
}

const oddsTextOf = (odds?: number | null) => (odds && odds > 0 ? convertOddsTruncate(odds) : '');

const byId = <T extends { ID: number | null }>(rows: readonly T[]) =>
  new Map(rows.map((row) => [row.ID, row]));

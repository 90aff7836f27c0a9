import { type BoardRow, type Places } from '#app/model/board-row';
import { getRows } from '#app/providers/data/connection/query';
import { isKnown, type ResultsSql } from './known-results';
import { STARTED } from './statistics-row';

export type Person = 'Jockey' | 'Trainer';

/** What somebody has done in each of the periods that the board tells of. */
export type PlacesOfPerson = Pick<BoardRow, 'season' | 'atCourse' | 'recent' | 'previous'>;

/** Up to now, or to the end of a past meeting. Binds its day. */
const SO_FAR = "RaceDateTime < date(?1, '+1 day')";

/** The same without the hidden day. */
export const knownSoFar = (sql: ResultsSql) => `${SO_FAR} AND ${isKnown(sql)}`;

/** Kinds of races, each a bit. */
const [THIS_SEASON, THIS_COURSE, RECENT] = [1, 2, 4];

/**
 * One number says who it is and in what kind of race: grouping by several columns takes half as long again. Binds the
 * day and the course.
 */
const statementOf = (sql: ResultsSql, person: Person) => `
  WITH Present AS MATERIALIZED (
    SELECT Season FROM Race WHERE ${SO_FAR} ORDER BY RaceDateTime DESC LIMIT 1
  ), Counted AS MATERIALIZED (
    SELECT ID, ${THIS_SEASON} * (Race.Season = Present.Season) + ${THIS_COURSE} * (RaceCourse = ?2)
      + ${RECENT} * (RaceDateTime >= date(?1, '-30 days')) AS Kind
    FROM Present CROSS JOIN Race ON Race.Season BETWEEN Present.Season - 1 AND Present.Season AND ${knownSoFar(sql)}
  )
  SELECT 8 * ${person}ID + Kind AS Who, SUM(FinishPlace = 1) AS First, SUM(FinishPlace = 2) AS Second,
    SUM(FinishPlace = 3) AS Third, COUNT(*) AS Starts
  FROM Counted CROSS JOIN RaceHorse Past ON Past.RaceID = Counted.ID
  WHERE ${STARTED} AND ${person}ID IS NOT NULL GROUP BY Who`;

/** Of everybody who has started in this season or the one before. */
export async function getPlaces(
  sql: ResultsSql,
  person: Person,
  raceDate: string,
  course: number,
): Promise<Map<number, PlacesOfPerson>> {
  type Row = Record<'Who' | 'First' | 'Second' | 'Third' | 'Starts', number>;
  const rows = await getRows<Row>(sql, statementOf(sql, person), [raceDate, course]);
  const people = new Map<number, PlacesOfPerson>();
  for (const { Who, First, Second, Third, Starts } of rows) {
    const [id, kind] = [Math.floor(Who / 8), Who & 7];
    const places = people.get(id) ?? noPlaces();
    const add = (to: Places): Places => [to[0] + First, to[1] + Second, to[2] + Third, to[3] + Starts];
    if (kind & RECENT) places.recent = add(places.recent);
    if (!(kind & THIS_SEASON)) places.previous = add(places.previous);
    else {
      places.season = add(places.season);
      if (kind & THIS_COURSE) places.atCourse = add(places.atCourse);
    }
    people.set(id, places);
  }
  return people;
}

export const noPlaces = (): PlacesOfPerson => ({
  season: [0, 0, 0, 0],
  atCourse: [0, 0, 0, 0],
  recent: [0, 0, 0, 0],
  previous: [0, 0, 0, 0],
});

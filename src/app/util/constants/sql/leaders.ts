/**
 * The jockeys and trainers with the most wins of the season among those of a race, several when they are level.
 */
const leaders = (person: string, isCounted: string) => `
    Leading${person} AS (
      SELECT ${person}ID, Wins FROM (
        SELECT ${person}ID, COUNT(*) AS Wins, MAX(COUNT(*)) OVER () AS MostWins
        FROM RaceHorse JOIN Race ON Race.ID = RaceHorse.RaceID
        WHERE FinishPlace = 1 AND ${isCounted} AND Season = (SELECT Season FROM Race WHERE ID = ?)
          AND ${person}ID IN (SELECT ${person}ID FROM RaceHorse WHERE RaceID = ?)
        GROUP BY ${person}ID
      ) WHERE Wins = MostWins
    )`;

/**
 * Whoever wants the counts on its rows: wins for the leading ones, 0 for the others. The runners are `Runner`. Binds the
 * race four times; `isCounted` is a condition on `Race`.
 */
export const withLeaders = (isCounted = 'TRUE') =>
  `WITH ${['Jockey', 'Trainer'].map((person) => leaders(person, isCounted)).join(',')}`;
export const LEADING_WINS = ['Jockey', 'Trainer']
  .map(
    (person) => `coalesce(
      (SELECT Wins FROM Leading${person} WHERE ${person}ID = Runner.${person}ID), 0) AS ${person}FirstPlaceCount`,
  )
  .join(', ');

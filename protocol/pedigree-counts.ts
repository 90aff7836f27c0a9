import { inSql } from './placing';

/** How the places of a horse are counted for the tables of relatives: by distance and, on most goings, by going. */
const GROUPS = ['Sprint', 'Short', 'Miler', 'Long', 'GoodFirm', 'YieldHeavy', 'Dry', 'Wet'] as const;
/** Wins, seconds, thirds and defeats. */
const RESULTS = ['W', 'Q', 'P', 'L'] as const;

export type PedigreeGroup = (typeof GROUPS)[number];
export type PedigreeColumn = `${PedigreeGroup}_${(typeof RESULTS)[number]}`;

export const PEDIGREE_COLUMNS = GROUPS.flatMap((group) =>
  RESULTS.map((result): PedigreeColumn => `${group}_${result}`),
);

/** From this code on, races are at Conghua, which the tables leave out. */
const CONGHUA = 19;

const firstColumnOf = (group: PedigreeGroup) => GROUPS.indexOf(group) * RESULTS.length;

/**
 * The results in those races that fit a condition on `RaceHorse` and `Race`, each with its kind of track and the numbers
 * of the columns that it counts in: `ByDistance`, and `ByGoing`, which may be none.
 */
export const placesToCount = (condition: string): string => `
  SELECT HorseID, CASE WHEN RaceDistance < 8 THEN 0 WHEN RaceDistance < 14 THEN 1 ELSE 2 END AS TrackType,
    min(FinishPlace, 4) - 1 + CASE WHEN RaceDistance IN (0, 8) THEN ${firstColumnOf('Sprint')}
      WHEN RaceDistance IN (1, 9, 14) THEN ${firstColumnOf('Short')}
      WHEN RaceDistance IN (2, 3, 10, 15) THEN ${firstColumnOf('Miler')}
      ELSE ${firstColumnOf('Long')} END AS ByDistance,
    min(FinishPlace, 4) - 1 + CASE WHEN TrackCondition <= 2 THEN ${firstColumnOf('GoodFirm')}
      WHEN TrackCondition <= 7 THEN ${firstColumnOf('YieldHeavy')}
      WHEN TrackCondition BETWEEN 9 AND 11 THEN ${firstColumnOf('Dry')}
      WHEN TrackCondition IN (8, 12, 16) THEN ${firstColumnOf('Wet')} END AS ByGoing
  FROM RaceHorse JOIN Race ON Race.ID = RaceID
  WHERE ${inSql.hasStarted('FinishPlace')} AND RaceDistance < ${CONGHUA} AND ${condition}`;

/**
 * The same as a row for each horse and kind of track, with all columns. They would each work out anew where a place
 * belongs, if the places were not written down first.
 */
export const countPlaces = (condition: string): string => `
  WITH Place AS MATERIALIZED (${placesToCount(condition)})
  SELECT HorseID, TrackType, ${PEDIGREE_COLUMNS.map(
    (column, i) => `SUM(${i} IS ByDistance OR ${i} IS ByGoing) AS ${column}`,
  ).join(', ')}
  FROM Place GROUP BY HorseID, TrackType`;

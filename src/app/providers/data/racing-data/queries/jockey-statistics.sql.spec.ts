/*
 * Checks the records a jockey brings to a race, by draw, by horse and by trainer, against a few
 * invented races added to the sample database. Both tests hand the same rows to pretend together
 * with the query to run on them. The expected counts follow from which invented races fall within
 * the period asked for. Invented rows have negative IDs, so a test can tell them from sample races
 * by sign.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as statistics from './jockey-statistics';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

/** Race -7. Jockey -1 rides horse 1 from draw 3 and horse 2, who is new, from draw 4; horse 3 is a reserve. */
const RACE = [
  `INSERT INTO Race (ID, RaceDateTime, Season, RaceDistance) VALUES
    (-7, '2026-01-14 20:00:00', 10, 500),
    (-1, '2025-12-01 20:00:00', 10, 500),
    (-2, '2025-11-01 20:00:00', 10, 501),
    (-3, '2023-10-01 20:00:00', 8, 500),
    (-4, '2022-12-01 20:00:00', 7, 500),
    (-5, '2026-01-14 20:30:00', 10, 500)`,
  'INSERT INTO Horse (ID) VALUES (-1), (-2), (-3), (-4)',
  `INSERT INTO RaceHorse (RaceID, HorseID, HorseNum, Draw, JockeyID, TrainerID, FinishPlace) VALUES
    (-7, -1, 1, 3, -1, -1, NULL),
    (-7, -2, 2, 4, -1, -2, NULL),
    (-7, -3, -1, NULL, NULL, -1, NULL),
    (-1, -1, 1, 3, -1, -1, 1),
    (-1, -4, 2, 4, -2, -1, 2),
    (-2, -4, 1, 3, -1, -1, 2),
    (-2, -1, 2, 4, -2, -2, 1),
    (-3, -1, 1, 9, -1, -1, 3),
    (-4, -1, 1, 3, -1, -1, 1),
    (-5, -1, 1, 3, -1, -1, 1)`,
];

// Each case holds a query and what it must yield for horses -1 and -2. By draw, jockey -1 has a
// first in race -1 and a second in race -2 from draw 3, hence 50 and 100 percent; race -3 was from
// draw 9, race -4 lies three seasons back and race -5 is run later. Without rides the count is 0
// but the rates are null.
it.each<[string, (sql: Sql) => Promise<unknown[]>, object, object]>([
  [
    'from its draw',
    (sql) => statistics.getJockeyDrawStatistics(sql, -7),
    { Draw: 3, FirstPosCount: 1, SecondPosCount: 1, RaceCount: 2, WinPercentage: 50, PlacePercentage: 100 },
    { Draw: 4, RaceCount: 0, WinPercentage: null },
  ],
  [
    'on the horse',
    (sql) => statistics.getJockeyHorseStatistics(sql, -7),
    { FirstPosCount: 1, ThirdPosCount: 1, RaceCount: 2, PlacePercentage: 100 },
    { RaceCount: 0, PlacePercentage: null },
  ],
  [
    'for the trainer this season',
    (sql) => statistics.getJockeyTrainerResults(sql, -7, { seasonsAgo: [0] }),
    { FirstPosCount: 1, SecondPosCount: 1, ThirdPosCount: 0, RaceCount: 2 },
    { RaceCount: 0, PlacePercentage: null },
  ],
])('tells how the jockey of each runner has done %s before the race', async (_, read, horse1, horse2) => {
  const rows = await pretend(db, RACE, read);
  expect(rows).toHaveLength(3);
  expect(rows).toContainEqual(expect.objectContaining({ HorseID: -1, DisplayHorseNum: '1', ...horse1 }));
  expect(rows).toContainEqual(expect.objectContaining({ HorseID: -2, ...horse2 }));
  expect(rows).toContainEqual(expect.objectContaining({ HorseID: -3, DisplayHorseNum: 'R1', RaceCount: 0 }));
});

it('counts jockey and trainer over the last 300 races', async () => {
  // These 298 races have no runners and fall between race -2 and race -7. With races -1 and -2
  // they make exactly 300, so race -3 and its third place drop out as the 301st.
  const since = `WITH RECURSIVE One(Num) AS (SELECT 1 UNION ALL SELECT Num + 1 FROM One WHERE Num < 298)
    INSERT INTO Race (ID, RaceDateTime, Season) SELECT -1000 - Num, '2026-01-14 12:00:00', 10 FROM One`;
  // Sample races from this time on would take up places among the 300 and push out races -1 and
  // -2.
  const before = ["DELETE FROM Race WHERE ID > 0 AND RaceDateTime > '2023-10-01'", since];
  const rows = await pretend(db, [...RACE, ...before], (sql) =>
    statistics.getJockeyTrainerResults(sql, -7, 'recent'),
  );
  expect(rows.find(({ HorseID }) => HorseID === -1)).toMatchObject({ RaceCount: 2, ThirdPosCount: 0 });
});

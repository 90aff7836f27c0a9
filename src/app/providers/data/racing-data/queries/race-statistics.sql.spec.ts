/*
 * Checks the five statistics queries of one race against a small made-up history, which `pretend`
 * applies to a sample database before each read. A table row holds a query and the values expected
 * of horse -1, which has past runs, and of horse -2, which has none; of the reserve just its
 * presence and its number are checked. The expected values depend on which past runs a query lets
 * in, so a change to `RACE` can shift several cases at once.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as statistics from './race-statistics';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

/** Race -7 at distance 500. Horse 1 has run before it and once since; horse 2 never has; 3 is a reserve. */
const RACE = [
  `INSERT INTO Race (ID, RaceDateTime, Season, RaceDistance) VALUES
    (-7, '2026-01-14 20:00:00', 10, 500),
    (-1, '2025-12-01 20:00:00', 10, 500),
    (-2, '2025-11-01 20:00:00', 10, 501),
    (-3, '2025-10-01 20:00:00', 10, 500),
    (-4, '2022-12-01 20:00:00', 7, 500),
    (-5, '2025-09-25 20:00:00', 10, 500),
    (-6, '2026-01-14 20:30:00', 10, 500)`,
  'INSERT INTO Horse (ID) VALUES (-1), (-2), (-3)',
  `INSERT INTO RaceHorse (ID, RaceID, HorseID, HorseNum, Draw, HorseRating, JockeyID, TrainerID, FinishPlace,
    SelfSectionTime1, SelfSectionTime2, SelfSectionTime3, SelfCumulativeTime3) VALUES
    (-70, -7, -1, 1, 3, 60, -1, -1, NULL, NULL, NULL, NULL, NULL),
    (-71, -7, -2, 2, 4, 55, -1, -2, NULL, NULL, NULL, NULL, NULL),
    (-72, -7, -3, -1, NULL, -1, NULL, -1, NULL, NULL, NULL, NULL, NULL),
    (-10, -1, -1, 1, 3, 52, -1, -1, 1, 2400, 2300, 2350, 7050),
    (-20, -2, -1, 1, 9, 66, -1, -1, 3, 2400, 2300, 2100, 6800),
    (-30, -3, -1, 1, 3, 57, -1, -1, 4, 2500, 2300, 2300, 7100),
    (-40, -4, -1, 1, 3, 70, -1, -1, 2, 2300, 2200, 2200, 6700),
    (-50, -5, -1, 1, 3, 80, -1, -1, 21, -1, NULL, NULL, NULL),
    (-60, -6, -1, 1, 3, 90, -1, -1, 1, 2200, 2200, 2100, 6500)`,
];

// Run -60 is later than race -7 and run -50 is in no count, so horse -1 has four runs, three of
// them at distance 500. Their places 1, 4 and 2 give 1/3 = 33 and 2/3 = 67 percent. The two-year
// limit drops the rating 70 of run -40, which leaves 52 to 66, and 66 - 60 = 6. The season limit
// drops that run too, so 7050 beats 7100, while run -30 has the faster last section, 2300 against
// 2350.
it.each<[string, (sql: Sql) => Promise<unknown[]>, object, object]>([
  [
    'places at the distance and in all',
    (sql) => statistics.getHorseDistanceResultByRaceID(sql, -7),
    {
      horseDistanceFirstPosCount: 1,
      horseDistanceSecondPosCount: 1,
      horseDistanceThirdPosCount: 0,
      horseDistanceFourthPosCount: 1,
      horseThirdPosCount: 1,
      horseRaceCount: 4,
      wPercent: 33,
      pPercent: 67,
      showStar: 1,
    },
    { horseDistanceFirstPosCount: null, horseRaceCount: null, wPercent: -1 },
  ],
  [
    'the ratings off which it has won and been placed in two years',
    (sql) => statistics.getStatRating(sql, -7),
    { WRange: '52-52', PRange: '52-66', WAdv: -8, PAdv: 6 },
    { WRange: '0-0', WAdv: null },
  ],
  [
    'the fastest time of the last three seasons',
    (sql) => statistics.getFastestFinishTimes(sql, -7),
    { RecordRaceHorseID: -10, SelfTotalTime: 7050, SelfLastSectionTime: 2350 },
    { RecordRaceHorseID: null, SelfTotalTime: null },
  ],
  [
    'the fastest last section, which may be of another run',
    (sql) => statistics.getFastestLastSections(sql, -7),
    { RecordRaceHorseID: -30, SelfLastSectionTime: 2300 },
    { SelfLastSectionTime: null },
  ],
  [
    'what its draw has done',
    (sql) => statistics.getDrawStatistics(sql, -7),
    { Draw: 3, WinCount: 1, Total: 2, WinPercentage: 50, PlacePercentage: 50 },
    { Draw: 4, WinCount: 0, Total: 0, WinPercentage: null },
  ],
])('tells of each runner, as it was before the race, %s', async (_, read, horse1, horse2) => {
  const rows = await pretend(db, RACE, read);
  // Catches a join that gives a runner one row for each of its past runs.
  expect(rows).toHaveLength(3);
  expect(rows).toContainEqual(expect.objectContaining({ HorseID: -1, DisplayHorseNum: '1', ...horse1 }));
  expect(rows).toContainEqual(expect.objectContaining({ HorseID: -2, ...horse2 }));
  expect(rows).toContainEqual(expect.objectContaining({ HorseID: -3, DisplayHorseNum: 'R1' }));
});

it('knows what a horse had done that was replaced', async () => {
  // Horse -1 also stays in `RaceHorse` as number 1, so the 5 below proves that the runner was read
  // from `RaceHorseReplaced`, while its three past runs still come from `RaceHorse`.
  const replaced =
    'INSERT INTO RaceHorseReplaced (ID, RaceID, HorseID, HorseNum, JockeyID) VALUES (-1, -7, -1, 5, -1)';
  const rows = await pretend(db, [...RACE, replaced], (sql) =>
    statistics.getHorseDistanceResultByRaceID(sql, -7, null, true),
  );
  expect(rows).toEqual([
    expect.objectContaining({ HorseID: -1, DisplayHorseNum: '5', Scratched: 1, horseDistanceRaceCount: 3 }),
  ]);
});

/*
 * Checks the pair statistics against a few made-up races whose counts can be worked out by hand.
 * The tests share one sample database, and `pretend` adds the rows of RACE for a single query.
 * `read` turns the result into short lines and keeps the order of the query, so the expectations
 * cover the sorting too.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as pairs from './quinella-pairs';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

/** In race -9 trainer -1 has runners 1 and 4. Jockeys and trainers bear the numbers of their horses, less than 0. */
const RACE = [
  `INSERT INTO Race (ID, RaceDateTime, Season) VALUES
    (-9, '2026-01-14 20:00:00', 10), (-10, '2026-01-14 20:30:00', 10),
    (-1, '2025-12-01 20:00:00', 10), (-2, '2025-11-01 20:00:00', 10), (-3, '2025-10-01 20:00:00', 10),
    (-4, '2025-05-01 20:00:00', 9), (-5, '2024-05-01 20:00:00', 8)`,
  `INSERT INTO RaceHorse (RaceID, HorseID, HorseNum, JockeyID, TrainerID, FinishPlace, Scratched) VALUES
    (-9, -1, 1, -1, -1, NULL, 0), (-9, -2, 2, -2, -2, NULL, 0), (-9, -3, 3, -3, -3, NULL, 1),
    (-9, -4, 4, -4, -1, NULL, 0), (-9, -5, -1, NULL, -2, NULL, 0),
    (-1, -1, 1, -1, -1, 1, 0), (-1, -2, 2, -2, -2, 2, 0), (-1, -3, 3, -3, -3, 2, 0),
    (-2, -1, 1, -1, -1, 5, 0), (-2, -2, 2, -2, -2, 1, 0), (-2, -4, 4, -4, -1, 3, 0),
    (-3, -1, 1, -1, -1, 3, 0), (-3, -2, 2, -2, -2, 3, 0), (-3, -9, 9, -9, -9, 1, 0),
    (-4, -1, 1, -1, -1, 2, 0), (-4, -2, 2, -2, -2, 1, 0),
    (-5, -1, 1, -1, -1, 1, 0), (-5, -2, 2, -2, -2, 2, 0),
    (-10, -1, 1, -1, -1, 1, 0), (-10, -2, 2, -2, -2, 2, 0)`,
  `INSERT INTO lastOdds (RaceID, PoolType, Horse, Odd) VALUES
    (-9, 3, '1-2', 85), (-9, 4, '1-2', -1), (-9, 3, '1-3', 99999999)`,
];

/** As "1+2: Q first and second, QP both placed" with the share of the races in which both took part. */
const read = async (query: (sql: Sql) => Promise<pairs.PairResults[]>) =>
  (await pretend(db, RACE, query)).map(
    (row) =>
      `${row.HorseNum1}+${row.HorseNum2}: Q ${row.QCount} ${row.QPercentage}%, QP ${row.QpCount} ${row.QpPercentage}%`,
  );

// Jockeys 1 and 2 met in races -1, -2 and -3 with places 1 and 2, 5 and 1, 3 and 3, so one race of
// three counts and gives 33%. Race -10 is in the same season but starts after race -9, so it adds
// nothing. Runners 1 and 4 met with places 5 and 3 and are left out, as a pair needs at least one
// quinella place.
it('counts the races in which two jockeys of the race came in together', async () => {
  // Two seconds are no quinella, and two thirds no quinella place.
  expect(await read((sql) => pairs.getQuinellaJockeyCombo(sql, 10, -9))).toEqual([
    '1+3: Q 1 100%, QP 1 100%',
    '1+2: Q 1 33%, QP 1 33%',
    '2+3: Q 0 0%, QP 1 100%',
    '2+4: Q 0 0%, QP 1 100%',
  ]);
  // Season 9 adds race -4 with places 2 and 1, which makes two of four; race -5 is of season 8 and
  // stays out. Horse -1 must be in the pair, so 2+3 and 2+4 go. The count sorts before the
  // percentage, hence 50% above 100%.
  expect(await read((sql) => pairs.getQuinellaJockeyComboMoreSeason(sql, 10, -9, -1))).toEqual([
    '1+2: Q 2 50%, QP 2 50%',
    '1+3: Q 1 100%, QP 1 100%',
  ]);
  // No race of season 7 has these jockeys, so there is no pair at all.
  expect(await read((sql) => pairs.getQuinellaJockeyCombo(sql, 7, -9))).toEqual([]);
});

it('lists every runner of a trainer, and counts the trainer once in a race', async () => {
  // Trainer -1 has places 5 and 3 in race -2 and counts with the 3. With the win of trainer -2
  // that is a second quinella place in three races, 67%. Runners 1 and 4 share a trainer and make
  // no pair.
  expect(await read((sql) => pairs.getQuinellaTrainerCombo(sql, 10, -9))).toEqual([
    '1+3: Q 1 100%, QP 1 100%',
    '3+4: Q 1 100%, QP 1 100%',
    '1+2: Q 1 33%, QP 2 67%',
    '2+4: Q 1 33%, QP 2 67%',
    '2+3: Q 0 0%, QP 1 100%',
  ]);
});

it('shows the stored odds of the two runners where there are any', async () => {
  // The first two rows are 1+3 and 1+2. A missing odd, -1 and 99999999 all show as dashes, while
  // 85 tenths show as 8.5.
  const rows = await pretend(db, RACE, (sql) => pairs.getQuinellaJockeyCombo(sql, 10, -9));
  expect(rows.slice(0, 2)).toMatchObject([
    { displayedQOddsValue: '--', displayedQPOddsValue: '--', RaceHorse2Scratched: 1 },
    { displayedQOddsValue: '8.5', displayedQPOddsValue: '--', RaceHorse2Scratched: 0 },
  ]);
});

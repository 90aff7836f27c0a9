/*
 * Checks the two lists of past races behind the statistics tables against a handful of made-up
 * races with negative IDs. PAST is turned into inserts, RACES adds the horses, the race shown and
 * two dividends, and each test hands them to `pretend` and queries through the `tx` it gets back.
 * Both tests share one sample database, opened before and disposed of after them.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { type Db } from '#app/providers/data/connection/query';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import { getJockeyDrawRecords, getQuinellaComboRecords } from './stat-records';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

/** In race -7 jockey -1 rides horse -1 from draw 3. The places are those of jockeys -1 and -2 in the races before it. */
const PAST: [id: number, date: string, season: number, draw: number, one: number, other: number][] = [
  [-1, '2025-12-01', 10, 3, 1, 2],
  [-2, '2025-11-01', 10, 3, 2, 3],
  [-3, '2025-10-01', 10, 9, 2, 2],
  [-4, '2025-09-25', 10, 3, 3, 3],
  [-5, '2023-12-01', 8, 3, 2, 1],
  [-6, '2022-12-01', 7, 3, 1, 2],
  [-8, '2026-01-14 21:00', 10, 3, 1, 2],
  [-9, '2025-11-20', 10, 3, 21, 21],
];
const NAMES = 'INSERT INTO Message (ID, ZH_TW) VALUES ';
/**
 * Jockeys and trainers get the same IDs, -1 and -2, so one set of races serves both variants of
 * the pair test.
 */
const RACES = [
  `${NAMES} (-1, '甲'), (-2, '<b>乙')`,
  'INSERT INTO Horse (ID, HorseNameMsgID) VALUES (-1, -1), (-2, -2)',
  "INSERT INTO Race (ID, RaceDateTime, Season) VALUES (-7, '2026-01-14 20:00:00', 10)",
  'INSERT INTO RaceHorse (ID, RaceID, HorseID, HorseNum, Draw, JockeyID) VALUES (-70, -7, -1, 1, 3, -1)',
  ...PAST.flatMap(([id, date, season, draw, one, other]) => [
    `INSERT INTO Race (ID, RaceDateTime, Season, RaceCourse, Track, RaceDistance, TrackCondition)
      VALUES (${id}, '${date}', ${season}, 0, 1, 1, 2)`,
    `INSERT INTO RaceHorse (ID, RaceID, HorseID, HorseNum, Draw, JockeyID, TrainerID, FinishPlace) VALUES
      (${id * 10}, ${id}, -1, 11, ${draw}, -1, -1, ${one}), (${id * 10 - 1}, ${id}, -2, 4, 5, -2, -2, ${other})`,
  ]),
  `INSERT INTO Dividend (RaceID, Pool, Seq, Combination, Amount) VALUES
    (-1, 3, 0, '4,11', 455), (-1, 4, 1, '4,11', 180)`,
];

/**
 * The queries want a whole `Db`, so only `executeSql` is swapped: their statements then run in the
 * transaction that holds the made-up rows.
 */
const within = (tx: Sql): Db => ({ ...db, executeSql: (...statement) => tx.executeSql(...statement) });

it('lists what a jockey has done from a draw before the race, a page at a time', async () => {
  const races = await pretend(db, RACES, async (tx) => {
    const pages = [0, 2, 4].map((offset) => getJockeyDrawRecords(within(tx), -7, -1, 2, offset));
    return (await Promise.all(pages)).map((page) => page.map(({ RaceID }) => RaceID));
  });
  // Race -3 has another draw, -6 is three seasons back, -8 starts an hour after race -7, and place
  // 21 in -9 does not count as a start.
  expect(races).toEqual([[-1, -2], [-4, -5], []]);
});

it.each([
  ['jockeys', true],
  ['trainers', false],
])('lists the races that two %s came in together in', async (_, isJockey) => {
  const { records, ...figure } = await pretend(db, RACES, (tx) =>
    getQuinellaComboRecords(within(tx), -7, [-2, -1], isJockey, 3),
  );
  // The counts cover all four pairs (-1, -2, -3, -5), although the limit of 3 cuts off -5, which
  // is the second quinella. In -4 both came third, so the pair has no place in the first two.
  expect(figure).toMatchObject({ QCount: 2, QpCount: 4 });
  expect(records.map(({ RaceID, isQuinella }) => [RaceID, isQuinella])).toEqual([
    [-1, true],
    [-2, false],
    [-3, false],
  ]);
  // An amount of 455 is 45.50 dollars for 10, so 4.55, cut and not rounded to 4.5. Only race -1
  // has dividends.
  expect(records[0]).toMatchObject({
    displayTopThreeHorses: ['<span class="right">甲</span>', '<span class="left">&#60;b&#62;乙</span>'],
    displayedQOddsValue: '4.5',
    displayedQPOddsValue: '1.8',
  });
  expect(records[1]!.displayedQOddsValue).toBe('--');
});

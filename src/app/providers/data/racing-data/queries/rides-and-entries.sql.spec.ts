/*
 * Checks the boards of jockeys and trainers, from the runners under each race to the counts, odds
 * and latest winner beside them. Some tests insert a small meeting of 1999 under negative ids, so
 * that each expected figure can be worked out from `MEETING`; others use the sample's own race day
 * or its entries. The race list is read first and passed on, since its order and length shape the
 * `races` of each row.
 */
import { HORSE_FAV_TYPE, FavColor } from '#app/util/enums/preferences';
import { getRows } from '#app/providers/data/connection/query';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { getEntryNum, getRaceNum } from './races';
import { getJockeyRides, getTrainerEntry } from './rides-and-entries';

let db: SampleDb;
// `void` drops the assigned value, since Vitest would take a function returned from this hook as a
// teardown.
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

/** Trainer -7 on the third day of 1999: a winner in the last days of 1998, and one long ago at the other course. */
const MEETING = [
  `INSERT INTO Race (ID, RaceNum, RaceDateTime, Season, RaceCourse, RaceDistance, Track) VALUES
    (-1, 1, '1999-01-03 12:45:00', -17, 0, 1, 1), (-2, 2, '1999-01-03 13:15:00', -17, 0, 1, 1),
    (-3, 1, '1998-12-30 12:45:00', -17, 0, 1, 1), (-4, 1, '1998-10-01 12:45:00', -17, 1, 1, 1),
    (-5, 1, '1998-05-01 12:45:00', -18, 0, 1, 1)`,
  'INSERT INTO Trainer (ID) VALUES (-7)',
  `INSERT INTO RaceHorse (RaceID, HorseID, HorseNum, TrainerID, FinishPlace) VALUES
    (-2, 1, 11, -7, NULL), (-2, 2, 4, -7, NULL), (-2, 3, -1, -7, NULL), (-2, 5, -2, -7, NULL),
    (-3, 1, 1, -7, 1), (-3, 2, 2, -7, 3), (-4, 2, 2, -7, 1), (-5, 1, 1, -7, 2)`,
  `INSERT INTO ChallengePoint (RaceDate, TrainerID, Point, TncOddValue, TncPrevOddValue) VALUES
    ('1999-01-03', -7, 18, 95, 105)`,
  `INSERT INTO OvernightOdds (RaceID, PoolType, CaptureTime, IsKeyCapture, Horse, OddValue) VALUES
    (-2, 1, '1999-01-02 20:00', 1, '11', 50), (-2, 1, '1999-01-02 21:00', 0, '11', 99),
    (-2, 1, '1999-01-02 22:00', 1, '11', 40)`,
  `INSERT INTO HorsePreferences (ID, RaceID, HorseID, Type, Color) VALUES
    (-1, -2, 1, ${HORSE_FAV_TYPE.FAV}, ${FavColor.Green}), (-2, -2, 2, ${HORSE_FAV_TYPE.HIDE}, ${FavColor.Green})`,
];

it("lists a trainer's runners race by race, by number, reserves last", async () => {
  const [trainer, ...others] = await pretend(db, MEETING, async (sql) =>
    getTrainerEntry(sql, '1999-01-03', await getRaceNum(sql, '1999-01-03'), false, true),
  );
  expect(others).toEqual([]);
  const { races, ...row } = trainer!;
  // Race 1 has no runner of this trainer but keeps its empty list. Reserves are stored as -1 and
  // -2, and -2 comes first.
  expect(races.map((runners) => runners.map(({ DisplayHorseNum }) => DisplayHorseNum))).toEqual([
    [],
    ['4', '11', 'R2', 'R1'],
  ]);
  const [hidden, green] = races[1]!;
  // Stored odds are tenths: 50 and 40 give 5 and 4, a fall of 20 percent. The 99 between them is
  // no key capture and must not appear.
  expect(green).toMatchObject({ RaceNum: 2, Odds: [5, 4], OddChange: -20, favColor: FavColor.Green });
  // Green is stored for this horse too, but a hidden one gets -1 as its colour.
  expect(hidden).toMatchObject({ FavType: HORSE_FAV_TYPE.HIDE, favColor: -1 });
  // Counts are wins, seconds, thirds and starts. Races -3 and -4 give the season 2 wins and a
  // third in 3 starts; only -3 is recent and at this course, and -5 belongs to the season before.
  // Previous odds of 105 are cut to 10.
  expect(row).toMatchObject({
    ...{ season: [2, 0, 1, 3], recent: [1, 0, 1, 2], atCourse: [1, 0, 1, 2], previous: [0, 1, 0, 1] },
    ...{ latestWinDate: '30/12/98', points: 18, odds: '9.5', previousOdds: '10', isShorter: true },
  });
});

it('tells nothing of a day whose results are hidden', async () => {
  const [trainer] = await pretend(db, MEETING, async (tx) => {
    const sql = { executeSql: tx.executeSql.bind(tx), hiddenDay: '1998-12-30' };
    return getTrainerEntry(sql, '1999-01-03', await getRaceNum(sql, '1999-01-03'));
  });
  // Hiding 30 December removes race -3 from the counts. The win in race -4 remains for the season,
  // but it was at the other course and is not recent.
  expect(trainer).toMatchObject({
    ...{ season: [1, 0, 0, 1], recent: [0, 0, 0, 0], atCourse: [0, 0, 0, 0], previous: [0, 1, 0, 1] },
    latestWinDate: '01/10/98',
  });
});

it('keeps a horse on the board that gave its number to a reserve, without the odds of that one', async () => {
  // Horse 3, a reserve until now, takes number 11 from horse 1. These statements must follow
  // `MEETING`, whose rows they change.
  const replace = [
    'UPDATE RaceHorse SET HorseNum = 11 WHERE RaceID = -2 AND HorseID = 3',
    'DELETE FROM RaceHorse WHERE RaceID = -2 AND HorseID = 1',
    'INSERT INTO RaceHorseReplaced (ID, RaceID, HorseID, HorseNum, TrainerID) VALUES (-1, -2, 1, 11, -7)',
  ];
  const [trainer] = await pretend(db, [...MEETING, ...replace], async (sql) =>
    getTrainerEntry(sql, '1999-01-03', await getRaceNum(sql, '1999-01-03'), false, true),
  );
  const number11 = trainer!.races[1]!.filter(({ HorseNum }) => HorseNum === 11);
  // The mark belongs to the horse and stays with horse 1, while the odds are stored by number and
  // go to horse 3.
  expect(number11).toMatchObject([
    { HorseID: 3, Scratched: 0, Odds: [5, 4] },
    { HorseID: 1, Scratched: 1, favColor: FavColor.Green },
  ]);
  expect(number11[1]!.Odds).toBeUndefined();
});

it("shows a jockey's rides under their races, with gaps between them", async () => {
  const { today } = db.season;
  const races = await getRaceNum(db, today);
  const book = [races[2]!, races[4]!].map(
    ({ RaceID }) => `UPDATE RaceHorse SET JockeyID = -9 WHERE RaceID = ${RaceID} AND HorseNum = 7`,
  );
  const rows = await pretend(db, book, (sql) => getJockeyRides(sql, today, races));
  const visitor = rows.find(({ id }) => id === -9)!;
  // One list for each of the ten races, split in two halves only for reading.
  expect(visitor.races.map((runners) => runners.map(({ RaceNum }) => RaceNum))).toEqual([
    ...[[], [], [3], [], [5]],
    ...[[], [], [], [], []],
  ]);
  expect(visitor).toMatchObject({ previous: [0, 0, 0, 0], latestWinner: '', odds: '', points: null });
});

it('counts what everybody did at the course, and leaves out who never left the gates', async () => {
  const { today } = db.season;
  const races = await getRaceNum(db, today);
  // Counts independently of the code under test. Places missing from the list, such as 19, are no
  // starts, and the order of the four figures must match `atCourse`.
  const byHand = await getRows<{ id: number; places: string }>(
    db,
    `SELECT JockeyID AS id, SUM(FinishPlace = 1) || ',' || SUM(FinishPlace = 2) || ',' || SUM(FinishPlace = 3) || ',' ||
      SUM(FinishPlace IN (1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 20)) AS places
    FROM RaceHorse JOIN Race ON Race.ID = RaceID
    WHERE (Season, RaceCourse) = (SELECT Season, RaceCourse FROM Race WHERE ID = ${races[0]!.RaceID})
    GROUP BY JockeyID`,
  );
  const placesOf = new Map(byHand.map(({ id, places }) => [id, places]));
  const rows = await getJockeyRides(db, today, races);
  // Keeps the comparison below from passing on an empty or nearly empty board.
  expect(rows.length).toBeGreaterThan(20);
  expect(rows.map(({ id, atCourse }) => [id, atCourse.join()])).toEqual(
    rows.map(({ id }) => [id, placesOf.get(id)]),
  );
});

it('has every entry for the coming meeting that has a jockey or trainer yet', async () => {
  const day = await valueOf<string>(db, 'SELECT date(MAX(RaceDateTime)) FROM Entry');
  const races = await getEntryNum(db, day);
  for (const [column, read] of [
    ['JockeyID', getJockeyRides],
    ['TrainerID', getTrainerEntry],
  ] as const) {
    const rows = await read(db, day, races, true);
    // `COUNT` of a column skips nulls, just as the board drops runners without such a person. It
    // covers the whole table, so the sample may hold entries for this one day only.
    const known = await valueOf(db, `SELECT COUNT(${column}) FROM EntryHorse`);
    expect(rows.flatMap((row) => row.races.flat())).toHaveLength(Number(known));
  }
});

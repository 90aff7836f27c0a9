/*
 * Checks the short summaries of a horse's record against one made-up horse with ten races. Its
 * runs, injuries and a jockey and trainer record are written once before the tests, and the tests
 * share that database. Rows needed by one test alone mostly go in through pretend. The ID -5
 * stands for a horse without a record.
 */
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import { setRaceNow } from '#app/util/helpers/clock';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as horses from './horse-summaries';

/** Places and outcomes of its runs, with class, season and going. The last race is still to come. */
const RUNS = [
  [3, 4, 9, 7],
  [1, 4, 9, 8],
  [17, 4, 9, 16],
  [2, 3, 10, 15],
  [14, 3, 10, 7],
  [22, 3, 10, 7],
  [5, 3, 10, 7],
  [6, 3, 10, 7],
  [7, 3, 10, 7],
  [null, 3, 10, null],
];
const HORSE = 99_999;

let db: SampleDb;
beforeAll(async () => {
  db = await openSampleDb();
  // Run i becomes race i + 1 on 10 + i February, so IDs and dates rise together. The trackwork
  // rating is i, but null for the first run, because 0 || null gives null.
  await db.batch([
    { sql: `INSERT INTO Horse (ID, PedigreeMinDistance) VALUES (${HORSE}, 1200)` },
    {
      sql: `INSERT INTO HorseInjury (HorseID, InjuryDate) VALUES (${HORSE}, '2023-01-01'), (${HORSE}, '2025-12-27 06:00:00')`,
    },
    { sql: 'INSERT INTO JockeyTrainerResult VALUES (901, 902, 20, 4, 3, 2)' },
    ...RUNS.flatMap((run, i) => [
      {
        sql: `INSERT INTO Race (ID, RaceDateTime, RaceClass, Season, TrackCondition) VALUES (?, ?, ?, ?, ?)`,
        params: [i + 1, `2026-02-${10 + i} 13:00:00`, ...run.slice(1)],
      },
      {
        sql: 'INSERT INTO RaceHorse (RaceID, HorseID, FinishPlace, TrackworkRating) VALUES (?, ?, ?, ?)',
        params: [i + 1, HORSE, run[0]!, i || null],
      },
    ]),
  ]);
});
afterAll(() => db.dispose());
afterEach(() => setRaceNow());

it('says in one line how the horse ran, trained and was hurt', async () => {
  setRaceNow('2026-01-08 00:30:00');
  // Read from the newest back: the race to come has no place, and 22 and 17 are left out, which
  // leaves 7, 6, 5, 14, 2, 1. Hiding 17 February removes the 6, so the 3 of the first race moves
  // up.
  expect(await horses.getInfoForRecentResultTab(db, HORSE)).toEqual([7, 6, 5, 14, 2, 1]);
  expect(await horses.getInfoForRecentResultTab({ ...db, hiddenDay: '2026-02-17' }, HORSE)).toEqual([
    7, 5, 14, 2, 1, 3,
  ]);
  // Race 3 comes from index 2 and so is rated 2; race 1 has no rating and gives -1.
  expect(await horses.getInfoForTrackWorkTab(db, HORSE, 3)).toBe(2);
  expect(await horses.getInfoForTrackWorkTab(db, HORSE, 1)).toBe(-1);
  // From 27 December to 8 January is 12 days by the calendar, though at half past midnight not
  // quite twelve times 24 hours have passed.
  expect(await horses.getInfoForInjuryTab(db, HORSE)).toBe(12);
  // Only the shorter distance is set. In SQL, joining text with NULL gives NULL, which becomes the
  // empty text.
  expect(await horses.getInfoForPedigreeTab(db, HORSE)).toBe('');
  const known = [`UPDATE Horse SET PedigreeMaxDistance = 1600 WHERE ID = ${HORSE}`];
  expect(await pretend(db, known, (tx) => horses.getInfoForPedigreeTab(tx, HORSE))).toBe('1200 - 1600');
  // 20 races less 4, 3 and 2 places leave 11 lost.
  expect(await horses.getInfoForJockeyTrainerTab(db, 901, 902)).toMatchObject({
    thirdPosCount: 2,
    loseCount: 11,
  });
});

it('has an answer for a horse of which nothing is known', async () => {
  // The jockey and trainer IDs are swapped here, a pair that has no row.
  const answers = [
    horses.getHorseName(db, -5),
    horses.getInfoForRecentResultTab(db, -5),
    horses.getInfoForTrackWorkTab(db, -5, 1),
    horses.getInfoForInjuryTab(db, -5),
    horses.getInfoForPedigreeTab(db, -5),
    horses.getInfoForJockeyTrainerTab(db, 902, 901),
    horses.getInfoForOverseasTab(db, -5),
    horses.getHorseSeasonResult(db, -5),
    horses.getHorseRecentRaceDate(db, -5),
  ];
  const noPlaces = { firstPosCount: 0, secondPosCount: 0, thirdPosCount: 0, loseCount: 0 };
  expect(await Promise.all(answers)).toEqual([null, [], -1, -1, '', noPlaces, 0, [], null]);
});

it('counts the places of a horse abroad, where a field may have more than fourteen', async () => {
  const runs = [1, 1, 3, 16, null].map(
    (place, i) =>
      `INSERT INTO HorseOverseasDetail (ID, HorseID, FinishPlace) VALUES (${-1 - i}, -5, ${place})`,
  );
  // Both 16 and a missing place count as runs behind the first three, which makes two.
  expect(await pretend(db, runs, (tx) => horses.getPlacesAbroad(tx, -5))).toEqual([2, 0, 1, 2]);
});

it('adds up the runs by class, season and going', async () => {
  const [classes, seasons, goings] = [
    await horses.getHorseClassCount(db, HORSE),
    await horses.getHorseSeasonResult(db, HORSE),
    await horses.getHorseTrackConditionResult(db, HORSE),
  ];
  // The run with place 17 is a start that was lost, but the one with 22 and the race to come are
  // none. Class 3 therefore has five starts out of seven rows.
  expect(classes.map((row) => [row.RaceClass, row.TotalMatches])).toEqual([[3, 5], [4, 3]]); // prettier-ignore
  expect(seasons).toEqual([
    { Season: 10, DisplayYear: 'RaceSeason_Y2025_26', TotalMatches: 5, Champion: 0, FirstRunnerUp: 1, SecondRunnerUp: 0, Lose: 4 },
    { Season: 9, DisplayYear: 'RaceSeason_Y2024_25', TotalMatches: 3, Champion: 1, FirstRunnerUp: 0, SecondRunnerUp: 1, Lose: 1 },
  ]); // prettier-ignore
  expect(goings.map((row) => [row.DisplayTrack, row.DisplayTrackCondition, row.TotalMatches])).toEqual([
    ['turfFull', 'THeavy', 5],
    ['allWeatherFull', 'AWWetFast', 1],
    ['NotAvailable', 'NotAvailable', 1],
    ['allWeatherFull', 'Sealed', 1],
  ]);
  // The latest race by date is returned even though it has not been run.
  const last = { HorseID: HORSE, RaceID: RUNS.length, RecentRaceDate: '2026-02-19 13:00:00', Scratched: 0 };
  expect(await horses.getHorseRecentRaceDate(db, HORSE)).toEqual(last);
});

it('heads a note with the horse and its latest race, if there is one', async () => {
  expect(await horses.getNotesHorseInfo(db, HORSE)).toMatchObject({
    RaceDateTime: '2026-02-19 13:00:00',
    raceCourseDisplayed: {},
  });
  // Written straight into the shared database and not undone. A horse without runs still gives a
  // row, with null for the race, while an unknown horse gives no row.
  await db.executeSql("INSERT INTO Horse (ID, Code) VALUES (99998, 'K001')");
  expect(await horses.getNotesBarrier(db, 99_998)).toMatchObject({ HorseCode: 'K001', RaceDateTime: null });
  expect(await horses.getNotesHorseInfo(db, 1_000_000)).toBeNull();
});

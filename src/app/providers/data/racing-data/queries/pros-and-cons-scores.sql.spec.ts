/*
 * Checks the letters of the alert grades and the sums of the alert scores. Both tests write their
 * own rows under race -7 through pretend, so the expected numbers follow from the rows given here
 * and not from the sample.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as finesse from './pros-and-cons-scores';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

it('gives every grade its letter, and C where there is none', async () => {
  // Grades 1 to 4 become A to D, and the total's grade of 0 falls back to C.
  const grades = `INSERT INTO RaceHorseAlertGrade VALUES (-7, 1, 1, 2, 3, 4, 0, 0, 12)`;
  expect(await pretend(db, [grades], (tx) => finesse.getAlertGrade(tx, -7))).toEqual([
    expect.objectContaining({
      AlertTotalScore: 12,
      ...{
        AlertHorseIco: 'A',
        AlertJockeyIco: 'B',
        AlertTrackworkIco: 'C',
        AlertRaceIco: 'D',
        AlertTotalIco: 'C',
      },
    }),
  ]);
  expect(await finesse.getAlertGrade(db, -7)).toEqual([]);
});

it('adds up the alerts of each runner as the user weighs them, and as they are', async () => {
  // Runner 1 has scores 3 and 2 in the horse category; the second alert weighs 2, so 3 + 2 * 2 =
  // 7, against 5 unweighted. Alert 99 has no definition and is passed over.
  const race = [
    'DELETE FROM AlertDefinition',
    `INSERT INTO AlertDefinition (AlertID, AlertGroup, AlertType) VALUES
      (1, 0, 'Pro'), (2, 4, 'Pro'), (3, 5, 'Con'), (4, 7, 'Pro'), (5, 6, 'Pro'), (6, 7, 'Neutral')`,
    'INSERT INTO FinesseSetting VALUES (1, 2, 2, 1), (2, 4, 1, 0), (3, 5, 0, 1)',
    `INSERT INTO RaceHorse (RaceID, HorseID, HorseNum, Scratched) VALUES
      (-7, 1, 1, 0), (-7, 2, 2, 0), (-7, 3, 3, 1), (-7, 4, -1, 0)`,
    `INSERT INTO RaceHorseAlert (RaceID, HorseID, AlertID, Score) VALUES
      (-7, 1, 1, 3), (-7, 1, 2, 2), (-7, 1, 3, 1), (-7, 2, 1, 1), (-7, 2, 4, 3), (-7, 2, 5, 3), (-7, 2, 99, 9),
      (-7, 3, 1, 9), (-7, 4, 1, 9)`,
  ];
  const table = await pretend(db, race, (tx) => finesse.getRaceCardFinesseScores(tx, -7));
  const starters = table.horseFinesseScoresList.filter(({ HorseID }) => HorseID < 3);
  expect(starters).toEqual([
    expect.objectContaining({
      HorseID: 1,
      HorseOddRatingPro: 7,
      PlainHorseOddRatingPro: 5,
      FinesseSettingWeightHorsePro: 2,
      RunCon: 1,
      RacePro: 0,
    }),
    expect.objectContaining({
      HorseNum: 2,
      HorseOddRatingPro: 1,
      JockeyTrainerPro: 0,
      FinesseSettingWeightRunPro: 1,
    }),
  ]);
  // A category is included when some alert in it weighs more than 0, whether or not this runner
  // has one.
  expect(starters[0]).toMatchObject({
    isIncludeHorse: true,
    isIncludeJT: false,
    isIncludeRun: true,
  });
  // Runners 3 and 4 have a score of 9, but one is scratched and the other has number -1, so 7
  // remains the highest.
  expect(table.highestScoreList).toMatchObject({ horseHighestPro: 7, runHighestCon: 1, jtHighestPro: 0 });
});

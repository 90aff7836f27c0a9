/*
 * Runs the finesse queries against a sample database that the tests share, and the template
 * filling on plain objects. Tests that need rows of their own hand SQL statements to `pretend`,
 * which applies them for one callback and passes it the connection to read from. The reaction test
 * writes to the shared database directly.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as finesse from './finesse-scores';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

it('gives every grade its letter, and C where there is none', async () => {
  // The two zeros are grades that are not set; the total is one of them and still shows C.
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
  // Outside `pretend` the inserted row is gone, so tests do not see each other's rows.
  expect(await finesse.getAlertGrade(db, -7)).toEqual([]);
});

// Placeholders count from 0, options from 1. `$&` must come out literally, not as a replacement
// pattern, and a placeholder inside an option's text is not filled in again. `{{param3}}` would be
// option 4, beyond the three allowed, so it stays.
it.each([
  [
    '{{param0}} and {{param0}}',
    { Option1Msg: '$&' },
    '<span class="param">$&#38;</span> and <span class="param">$&#38;</span>',
  ],
  ['{{param1}}', { Option2Msg: null, Option2RawMsg: '12' }, '<span class="param">12</span>'],
  ['a{{param2}}b{{param3}}', { Option4Msg: 'no' }, 'ab{{param3}}'],
  [
    '{{param0}}',
    { Option1Msg: '<img src=x>{{param1}}', Option2Msg: 'no' },
    '<span class="param">&#60;img src=x&#62;{{param1}}</span>',
  ],
  [null, {}, null],
])('fills in the alert %s', (AlertMsg, options, shown) => {
  const message: finesse.FinesseMessage = { AlertMsg, ...options };
  finesse.replaceFinesseAlertMsg(message);
  expect(message.AlertMsg).toBe(shown);
});

it('fills in the details, up to the ninth option', () => {
  const message: finesse.FinesseMessage = {
    DetailMsg: '{{param0}}/{{param6}}/{{param9}}',
    Option1Msg: 'a',
    Option7RawMsg: 7,
  };
  finesse.replaceFinesseDetailMsg(message);
  expect(message.DetailMsg).toBe('a/7/{{param9}}');
});

it('adds up the alerts of each runner as the user weighs them', async () => {
  const race = [
    'DELETE FROM AlertDefinition',
    `INSERT INTO AlertDefinition (AlertID, AlertGroup, AlertType) VALUES
      (1, 0, 'Pro'), (2, 4, 'Pro'), (3, 5, 'Con'), (4, 7, 'Pro'), (5, 6, 'Pro')`,
    'INSERT INTO FinesseSetting VALUES (1, 2, 2, 1), (2, 4, 1, 0), (3, 5, 0, 1)',
    `INSERT INTO RaceHorse (RaceID, HorseID, HorseNum, Scratched) VALUES
      (-7, 1, 1, 0), (-7, 2, 2, 0), (-7, 3, 3, 1), (-7, 4, -1, 0)`,
    `INSERT INTO RaceHorseAlert (RaceID, HorseID, AlertID, Score) VALUES
      (-7, 1, 1, 3), (-7, 1, 2, 2), (-7, 1, 3, 1), (-7, 2, 1, 1), (-7, 2, 4, 3), (-7, 2, 5, 3), (-7, 2, 99, 9),
      (-7, 3, 1, 9), (-7, 4, 1, 9)`,
  ];
  // Runner 1 gets 3 × 1 + 2 × 2 = 7 from alerts 1 and 2. Alert 99 has no definition and counts
  // nowhere.
  const table = await pretend(db, race, (tx) => finesse.getRaceCardFinesseScores(tx, -7));
  const starters = table.horseFinesseScoresList.filter(({ HorseID }) => HorseID < 3);
  expect(starters).toEqual([
    expect.objectContaining({
      HorseID: 1,
      HorseOddRatingPro: 7,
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
  expect(starters[0]).toMatchObject({
    isIncludeHorse: true,
    isIncludeJT: false,
    isIncludeRun: true,
  });
  // The scratched runner and the one numbered -1 would each have 9, but neither may set the
  // highest score.
  expect(table.highestScoreList).toMatchObject({ horseHighestPro: 7, runHighestCon: 1, jtHighestPro: 0 });
});

it('keeps one reaction to an alert of a runner', async () => {
  const message = { RaceHorseID: 12, AlertID: 3 };
  // Both calls derive the same row ID from the pair, so the second replaces the first.
  await finesse.updateClientFinesse(db, message, 1);
  await finesse.updateClientFinesse(db, message, 2);
  const { rows } = await db.executeSql('SELECT RaceHorseID, AlertID, FavType FROM FinesseReaction');
  expect([rows.length, rows.item(0)]).toEqual([1, { ...message, FavType: 2 }]);
});

/*
 * Checks the alerts of a runner from stored row to finished text, and the user's reactions to
 * them. Messages, weights and reactions are written through pretend for the queries, while the
 * functions that fill in templates are called directly on plain objects, which they change in
 * place. The last test writes to the sample database itself.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as finesse from './pros-and-cons';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

it('tells what speaks for a runner, as the user weighs it, with others of a kind below the first', async () => {
  const race = [
    'DELETE FROM AlertDefinition',
    `INSERT INTO Message (ID, ZH_TW) VALUES (-1, 'Won {{param0}}'), (-2, 'in {{param0}}'), (-3, 'Ho')`,
    `INSERT INTO AlertDefinition VALUES (1, 0, 'Pro', -1, -2), (2, 4, 'Con', -2, NULL), (3, 5, 'Con', -2, NULL)`,
    'INSERT INTO FinesseSetting VALUES (1, 1, 2, 1), (2, 2, 2, 0)',
    'INSERT INTO FinesseReaction VALUES (1, 70, 1, 2), (2, 71, 2, 3)',
    `INSERT INTO RaceHorseAlert (ID, RaceID, RaceHorseID, HorseID, AlertID, Score, PastRaceID, Option1RawMsg, Option1MsgID)
     VALUES (5, -7, 70, 1, 2, 1, 8, 'x', NULL), (3, -7, 70, 1, 1, 3, NULL, 'x', -3), (4, -7, 70, 1, 1, 0, NULL, 'y', NULL),
      (6, -7, 71, 2, 1, 9, NULL, NULL, NULL)`,
  ];
  const alerts = await pretend(db, race, (tx) => finesse.getFinesseAlerts(tx, -7, 1));
  const param = (text: string) => `<span class="param">${text}</span>`;
  // Rows 3 and 4 are both of alert 1, so the later one moves below the first; row 6 belongs to
  // another horse. The first shows Ho because a translated option goes before the raw x, while the
  // second has only its raw y. Alert 2 has no details but a past race, which turns its button on,
  // and the reaction of runner 71 to it does not count here.
  expect(alerts).toMatchObject([
    {
      ...{ AlertMsg: `Won ${param('Ho')}`, DetailMsg: 'in Ho', Score: 3, FSWeight: 2, FavType: 2 },
      subHorseFinesse: [{ DetailMsg: 'in y' }],
    },
    { AlertMsg: `in ${param('x')}`, FSWeight: 0, FavType: 0, isShowAlertMsgBtn: true, subHorseFinesse: [] },
  ]);
  expect(alerts).toHaveLength(2);
});

it('tells which runners of a race have alerts that the user thinks something of, the stronger on each side', async () => {
  // Horse 1 has reactions 4, 1 and 2: on one side 2 beats 1, on the other 4 stands alone, hence
  // two rows. The 0 of horse 2 is no opinion, and runner 80 is in another race.
  const race = [
    'DELETE FROM FinesseReaction',
    'INSERT INTO RaceHorse (ID, RaceID, HorseID) VALUES (70, -7, 1), (71, -7, 2), (72, -7, 3), (80, -8, 1)',
    `INSERT INTO FinesseReaction VALUES (1, 70, 1, 4), (2, 70, 2, 1), (3, 70, 3, 2), (4, 71, 1, 0), (5, 72, 1, 3),
      (6, 80, 1, 1)`,
  ];
  expect(await pretend(db, race, (tx) => finesse.getFinesseReactions(tx, -7))).toEqual([
    { HorseID: 1, FavType: 2 },
    { HorseID: 3, FavType: 3 },
    { HorseID: 1, FavType: 4 },
  ]);
});

// An option is inserted as literal text: a dollar pattern has no effect, markup is escaped, and a
// placeholder inside an option is not filled in again. A placeholder within the first three but
// without a value disappears, whereas param3 would be the fourth option and stays.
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

// Placeholders count from 0 and options from 1, so param6 takes option 7, and param9 would need a
// tenth.
it('fills in the details, up to the ninth option', () => {
  const message: finesse.FinesseMessage = {
    DetailMsg: '{{param0}}/{{param6}}/{{param9}}',
    Option1Msg: 'a',
    Option7RawMsg: 7,
  };
  finesse.replaceFinesseDetailMsg(message);
  expect(message.DetailMsg).toBe('a/7/{{param9}}');
});

it('keeps one reaction to an alert of a runner', async () => {
  const message = { RaceHorseID: 12, AlertID: 3 };
  // The row's ID is derived from the runner and the alert, so the second call replaces the first
  // row and the later reaction holds.
  await finesse.updateClientFinesse(db, message, 1);
  await finesse.updateClientFinesse(db, message, 2);
  const { rows } = await db.executeSql('SELECT RaceHorseID, AlertID, FavType FROM FinesseReaction');
  expect([rows.length, rows.item(0)]).toEqual([1, { ...message, FavType: 2 }]);
});

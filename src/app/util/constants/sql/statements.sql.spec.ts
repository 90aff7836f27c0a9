/*
 * Runs the built statements on real SQLite files, with the racing file as main and the user's and
 * trackwork files attached to it. The tests share one connection and never delete their rows, so a
 * new test has to keep clear of the horses and races used by the others.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import {
  racingFileStatements,
  TRACKWORK_SCHEMA,
  trackworkFileStatements,
  USER_SCHEMA,
  userFileStatements,
} from '#protocol/schema/index';
import type { SqlConnection, SqlValue } from '#app/platform/sqlite/sqlite.types';
import { NodeSqliteBridge } from '#app/platform/sqlite/testing/node-sqlite-bridge';
import { GearFilterType } from '#app/util/enums/trackwork';
import {
  getNumOfTrackworkSqlByDate,
  getTrackworkSql,
  getTrackworkSqlByDate,
} from '#app/util/helpers/trackwork-statements';
import { setLanguage } from '#app/util/constants/run-time-values';
import { SQL_GET_RACE_ARTICLE_FINESSES, SQL_HORSE_INJURIES } from './.';

let bridge: NodeSqliteBridge;
let db: SqlConnection;

beforeAll(async () => {
  bridge = new NodeSqliteBridge();
  for (const [name, statements] of [
    ['Racing.db', racingFileStatements()],
    ['User.db', userFileStatements()],
    ['Trackwork.db', trackworkFileStatements()],
  ] as const) {
    // Each file is filled over a connection of its own and closed before it is attached below.
    const file = await bridge.open({ name });
    for (const statement of statements) await file.executeSql(statement);
    await file.close();
  }
  db = await bridge.open({ name: 'Racing.db' });
  await db.executeSql(`ATTACH DATABASE 'User.db' AS ${USER_SCHEMA}`);
  await db.executeSql(`ATTACH DATABASE 'Trackwork.db' AS ${TRACKWORK_SCHEMA}`);
});

afterAll(() => {
  // The language is shared state that the first test changes.
  setLanguage('ZH_TW');
  bridge.dispose();
});

const query = async (sql: string, ...params: SqlValue[]) => {
  const { rows } = await db.executeSql(sql, params);
  return Array.from({ length: rows.length }, (_, i) => rows.item(i));
};

it("lists a horse's injuries, newest first, with what the user noted", async () => {
  await query("INSERT INTO Message (ID, ZH_TW, EN) VALUES (1, '跛行', 'Lame')");
  // The lower-case type name checks that the comparison with the enum's name ignores case.
  await query("INSERT INTO NotesType (ID, Type) VALUES (1, 'horseinjury'), (2, 'RaceDate')");
  // Injury 9 is the newest but belongs to horse 4, so it must not show up.
  await query(`INSERT INTO HorseInjury (ID, HorseID, InjuryDate, MsgID) VALUES
    (7, 3, '2025-01-02 00:00:00', 1), (8, 3, '2025-03-04 00:00:00', 1), (9, 4, '2025-05-06 00:00:00', 1)`);
  // One note for and one against, in colours 2 and 4; and one of another kind, which does not count.
  await query(`INSERT INTO ${USER_SCHEMA}.NewUserNotes (ID, NotesTypeID, KeyType, Key, Category, ColorType) VALUES
    (1, 1, 2, 7, 0, 2), (2, 1, 2, 7, 1, 4), (3, 2, 2, 8, 0, 1)`);

  // Has to come before the statement is built, since the language's column name is written into
  // its text.
  setLanguage('EN');
  const injuries = await query(SQL_HORSE_INJURIES(), 3);
  expect(injuries).toEqual([
    expect.objectContaining({
      HorseInjuryID: 8,
      Details: 'Lame',
      HasInjuryReminder: '0',
      IsInjuryProReminder: '0',
      ColorInjuryProReminder: 0,
    }),
    expect.objectContaining({
      HorseInjuryID: 7,
      HasInjuryReminder: '1',
      IsInjuryProReminder: '1',
      ColorInjuryProReminder: 4,
    }),
  ]);
});

it("reads all tipsters' texts of a race, or some", async () => {
  await query(`INSERT INTO RacePredictionArticleText (RaceID, Tipster, Text) VALUES
    (5, 3, 'c'), (5, 1, 'a'), (5, 2, 'b'), (6, 1, 'd')`);
  // The race is bound first, then one value a tipster; an empty list binds the race alone and
  // stands for all of them.
  const texts = async (ids: number[]) =>
    (await query(SQL_GET_RACE_ARTICLE_FINESSES(ids), 5, ...ids)).map(({ Text }) => Text);
  // The texts come by tipster and not as asked for or inserted: 3 and 1 give a, then c. Text d
  // belongs to race 6 and stays out.
  expect([await texts([]), await texts([3, 1])]).toEqual([
    ['a', 'b', 'c'],
    ['a', 'c'],
  ]);
});

it('reads trackwork from both files once, by day and by gear', async () => {
  // Workouts 1 and 2 go into both files and must be read once. Their type is left out, and the
  // union compares types with IS, which holds for two nulls where = would not.
  const workouts = `(ID, HorseID, WorkoutDate, HorseGearMatch) VALUES
    (1, 3, '2025-01-01 06:00:00', '/B/TT/'), (2, 3, '2025-01-02 06:00:00', '/BO/')`;
  await query(`INSERT INTO main.Trackwork ${workouts}, (3, 3, '2025-01-03 23:00:00', '/TT/')`);
  await query(`INSERT INTO ${TRACKWORK_SCHEMA}.Trackwork ${workouts}, (4, 3, '2024-12-31 06:00:00', '/B/')`);
  const { GearFilterType_All: all, GearFilterType_CurrentGear: current } = GearFilterType;

  const ids = async ({ sql, params }: { sql: string; params: SqlValue[] }, ...before: SqlValue[]) =>
    (await query(sql, ...before, ...params)).map(({ ID }) => ID);
  // Newest first. Workout 4 stands only in the trackwork file, and the gear list has no effect
  // with this filter.
  expect(await ids(getTrackworkSql(all, ['B'], true), 3)).toEqual([3, 2, 1, 4]);
  // Either gear is enough, but a code must match whole: B finds /B/TT/ and not /BO/. Without the
  // second file, workout 4 is missing although it has B.
  expect(await ids(getTrackworkSql(current, ['B', 'TT'], false), 3)).toEqual([3, 1]);
  const days = ['2025-01-01', '2025-01-03'] as const;
  // Here the horse and the days are already among the returned parameters, and the gear B leaves
  // only workout 1.
  expect(await ids(getTrackworkSqlByDate(current, ['B'], true, ...days, 3))).toEqual([1]);
  // By date the order is oldest first. Workout 3, at 23:00 on the last day, still counts, because
  // the range runs up to the start of the next day.
  expect(await ids(getTrackworkSqlByDate(all, null, false, ...days, 3))).toEqual([1, 2, 3]);

  // The count returns only the gear's parameters, so horse and days are bound before them. TT is
  // on workouts 1 and 3, which gives 2 even with both files read.
  const count = getNumOfTrackworkSqlByDate(current, ['TT'], true);
  expect(await query(count.sql, 3, ...days, ...count.params)).toEqual([{ TrackworkCount: 2 }]);
});

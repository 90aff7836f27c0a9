/*
 * Runs the trackwork queries against the sample database, with the older trackwork attached to the
 * same connection as a second file. Tests that need special data pass their inserts to pretend and
 * query through its transaction. The race clock and the language are shared by all tests here, so
 * whichever test changes one puts it back, by onTestFinished or in a finally block.
 */
import { createReadStream } from 'node:fs';
import { afterAll, beforeAll, expect, it, onTestFinished } from 'vitest';
import { Constants } from '#app/util/constants';
import { GearFilterType } from '#app/util/enums/trackwork';
import { setRaceNow } from '#app/util/helpers/clock';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import * as trackwork from './trackwork';

let db: SampleDb;
/** With the file of the older trackwork. */
let full: SampleDb;
/** A horse whose older trackwork is in that file. */
let horse: number;
beforeAll(async () => {
  db = await openSampleDb();
  // The file has to be imported before it can be attached, and it is attached under the name by
  // which the queries address it.
  await db.bridge.import('Older.db', createReadStream(db.season.trackwork));
  await db.connection.executeSql(`ATTACH DATABASE 'Older.db' AS ${Constants.TRACKWORK_DB_NAME}`);
  // The same connection with the flag that makes the queries read the older file as well.
  // Disposing of db therefore serves both.
  full = { ...db, hasTrackworkFile: true };
  horse = await valueOf(db, `SELECT HorseID FROM ${Constants.TRACKWORK_DB_NAME}.Trackwork LIMIT 1`);
});
afterAll(() => db.dispose());

it('reads the older trackwork, too, once it is on the device, and none of it twice', async () => {
  const [recent, since] = [
    await trackwork.getMinWorkoutDate(db, horse),
    await trackwork.getMinWorkoutDate(full, horse),
  ];
  expect(since < recent).toBe(true);
  // The function can also return -1, hence String; the first ten characters are the day.
  const days = [String(since).slice(0, 10), '2026-12-31'] as const;
  const all = await trackwork.getTrackworkByDate(full, horse, ...days);
  expect(all[0]!.WorkoutDate).toBe(since);
  expect(all.length).toBeGreaterThan((await trackwork.getTrackworkByDate(db, horse, ...days)).length);
  // Date and type together identify a work here. One that came from both files would make the set
  // smaller than the list.
  expect(new Set(all.map((work) => work.WorkoutDate + work.WorkoutTypeID)).size).toBe(all.length);
  expect(await trackwork.getTrackworkRecordsCountByDate(full, horse, ...days)).toBe(all.length);
});

it('tells the trial and the race behind trackwork', async () => {
  // Finds a horse that has work of the kind before 2026, then its first such work in the two years
  // asked for. Dates are text, so every day of 2025 sorts before '2026'.
  const first = async (kind: string) => {
    const horseId = await valueOf<number>(
      db,
      `SELECT HorseID FROM Trackwork WHERE WorkoutDisplayType = '${kind}' AND WorkoutDate < '2026'`,
    );
    const works = await trackwork.getTrackworkByDate(db, horseId, '2024-01-01', '2025-12-31');
    return works.find((work) => work.WorkoutDisplayType === kind)!;
  };
  const [trial, race, gallop] = [await first('BarrierTrial'), await first('Race'), await first('Gallop')];
  expect(trial).toMatchObject({
    TrialRunOrderFull: expect.stringMatching(/^\d/),
    FormattedBarrierTrialFinishTime: expect.stringMatching(/\d\.\d\d$/),
  });
  // Place and Censored come from the joined race. The section time is empty because only gallops
  // have theirs formatted.
  expect(race).toMatchObject({
    FinishPlace: expect.any(Number),
    Censored: 0,
    FormattedTrackworkSectionTime1: '',
  });
  expect(gallop!.FormattedTrackworkSectionTime1).toMatch(/^\d\d\.\d\d$/);
});

it('has the race of today before the records of trackwork do', async () => {
  const [race, day, runner] = await Promise.all([
    valueOf<number>(
      db,
      'SELECT MIN(ID) FROM Race WHERE DATE(RaceDateTime) = (SELECT DATE(MAX(RaceDateTime)) FROM Race)',
    ),
    valueOf<string>(db, 'SELECT DATE(MAX(RaceDateTime)) FROM Race'),
    valueOf<number>(
      db,
      'SELECT HorseID FROM RaceHorse WHERE RaceID = (SELECT MIN(ID) FROM Race WHERE DATE(RaceDateTime) = (SELECT DATE(MAX(RaceDateTime)) FROM Race)) AND HorseNum = 1',
    ),
  ]);
  // Registered before the clock is set, so that a failed expectation resets it, too.
  onTestFinished(() => setRaceNow());
  setRaceNow(`${day} 20:41:00`);
  // The cumulative time carries the race number, 1 for the first race of the day, and the first
  // section carries the distance in metres.
  expect(await trackwork.getRaceOfToday(db, runner)).toMatchObject({
    RaceID: race,
    TrackworkCumulativeTime: 1,
    TrackworkSectionTime1: expect.any(Number),
    raceCourseDisplayed: { raceDistanceDisplayedFull: expect.stringMatching(/00$|50$/) },
  });
  // A day without a race for this horse.
  setRaceNow('2015-01-01 12:00:00');
  expect(await trackwork.getRaceOfToday(db, runner)).toBeNull();
});

it('knows the next race day by the card until the race is over, then by the entries', async () => {
  onTestFinished(() => setRaceNow());
  setRaceNow('2027-01-06 20:41:00');
  // At 20:41 the race of 21:00 is still to come. Horse -7 is on that card and entered for the
  // 10th; horse -8 is scratched from the card and has number -1 among the entries, which marks a
  // reserve.
  const card = [
    `INSERT INTO Race (ID, RaceDateTime, Censored) VALUES (-1, '2027-01-06 21:00:00', 0)`,
    `INSERT INTO Entry (ID, RaceDateTime) VALUES (-2, '2027-01-10 13:00:00')`,
    `INSERT INTO EntryHorse (ID, EntryID, HorseID, HorseNum) VALUES (-1, -2, -7, 1), (-2, -2, -8, -1)`,
    `INSERT INTO RaceHorse (ID, RaceID, HorseID, HorseNum, Scratched) VALUES (-1, -1, -7, 1, 0), (-2, -1, -8, 2, 1)`,
  ];
  // The query wants a whole Db but must see the rows of the transaction, so executeSql is replaced
  // by that of tx, bound because it is called on another object.
  const next = (horseId: number, ...more: string[]) =>
    pretend(db, [...card, ...more], (tx) =>
      trackwork.getNextRaceDay({ ...db, executeSql: tx.executeSql.bind(tx) }, horseId),
    );
  expect(await next(-7)).toBe('2027-01-06');
  // With a finishing place the race no longer counts and the entry of the 10th is next; a censored
  // race is passed over in the same way.
  expect(await next(-7, 'UPDATE RaceHorse SET FinishPlace = 4 WHERE ID = -1')).toBe('2027-01-10');
  expect(await next(-7, 'UPDATE Race SET Censored = 1 WHERE ID = -1')).toBe('2027-01-10');
  // withdrawn today, and a reserve of the next meeting
  expect(await next(-8)).toBeNull();
});

it("names people, horses and tracks in the app's language, and knows who of the stable rode", async () => {
  // Subselects that put real Chinese names of the sample into the inserted rows. The trainer is
  // the one with the lowest ID, the same that horse -7 gets below, so that the last work is ridden
  // by its own trainer.
  const [mate, jockey, trainer] = [
    'HorseNameMsgID FROM Horse',
    'JockeyNameMsgID FROM Jockey',
    'TrainerNameMsgID FROM Trainer ORDER BY ID',
  ].map((person) => `(SELECT ZH_TW FROM Message WHERE ID = (SELECT ${person} LIMIT 1))`);
  const work = [
    `INSERT INTO Trackwork (ID, HorseID, WorkoutDate, WorkoutTrackID, WorkoutTrack, JockeyName, HorseAcc1) VALUES
      (-1, -7, '2026-01-05 06:00:00', 2, '全天候跑道', ${jockey}, ${mate}),
      (-2, -7, '2026-01-06 06:00:00', NULL, '海灘', '助手', NULL),
      (-3, -7, '2026-01-07 06:00:00', 2, '全天候跑道', '副練馬師', NULL),
      (-4, -7, '2026-01-08 06:00:00', 2, '全天候跑道', ${trainer}, NULL)`,
    `INSERT INTO Horse (ID, TrainerID) SELECT -7, MIN(ID) FROM Trainer`,
  ];
  Constants.setLanguage('EN');
  try {
    const works = await pretend(db, work, (tx) =>
      trackwork.getTrackworkByDate(
        { ...db, executeSql: tx.executeSql.bind(tx) },
        -7,
        '2026-01-01',
        '2026-01-31',
      ),
    );
    // Without the u and i flags \w matches ASCII letters, digits and underscore, so a name left in
    // Chinese fails.
    const english = expect.stringMatching(/^[\w .'-]+$/);
    // The second work has no track ID and keeps its recorded track. A work rider is named but is
    // neither trainer nor assistant, so StableRider is null.
    expect(works).toMatchObject([
      { WorkoutTrack: 'All-weather track', JockeyName: english, HorseAcc1: english, StableRider: null },
      { WorkoutTrack: '海灘', JockeyName: 'Work rider', StableRider: null },
      { JockeyName: 'Assistant trainer', StableRider: 'assistant' },
      { JockeyName: english, StableRider: 'trainer' },
    ]);
  } finally {
    Constants.setLanguage('ZH_TW');
  }
});

it('names each rider in short, also where one character stands for a jockey and a trainer', async () => {
  const people = ['Jockey', 'Trainer'].map(
    (table) => `SELECT Whole.ZH_TW AS Whole, Short.ZH_TW AS Short, Short.EN AS English FROM ${table}
      JOIN Message Whole ON Whole.ID = ${table}NameMsgID JOIN Message Short ON Short.ID = ${table}NameAbbrMsgID`,
  );
  const all = people.join(' UNION ALL ');
  // Makes sure that the sample has the case at all: at least one short name stands for more than
  // one person.
  expect(await valueOf<number>(db, `SELECT COUNT(*) - COUNT(DISTINCT Short) FROM (${all})`)).toBeGreaterThan(
    0,
  );
  // The expected English short name travels in WorkoutTrack. As the row has no track ID, describe
  // leaves that column alone, and the two can be compared work by work.
  const work = `INSERT INTO Trackwork (HorseID, WorkoutDate, JockeyName, JockeyAbbrName, WorkoutTrack)
    SELECT -7, '2026-01-05 06:00:00', Whole, Short, English FROM (${all})`;
  Constants.setLanguage('EN');
  try {
    const works = await pretend(db, [work], (tx) => {
      const within = { ...db, executeSql: tx.executeSql.bind(tx) };
      return trackwork.getTrackworkByDate(within, -7, '2026-01-01', '2026-01-31');
    });
    expect(works.map((one) => one.JockeyAbbrName)).toEqual(works.map((one) => one.WorkoutTrack));
  } finally {
    Constants.setLanguage('ZH_TW');
  }
});

it('counts work in the gear that a horse wears now', async () => {
  // Odd IDs wear B and TT, even ones BO, so no work has both B and BO.
  const gear = [`UPDATE Trackwork SET HorseGearMatch = CASE WHEN ID % 2 THEN '/B/TT/' ELSE '/BO/' END`];
  const counts = await pretend(db, gear, (tx) => {
    const count = (filter: number, list?: string[]) =>
      trackwork.getTrackworkRecordsCountByDate(
        { ...db, executeSql: tx.executeSql.bind(tx) },
        horse,
        '2025-01-01',
        '2026-12-31',
        filter,
        list,
      );
    // The filter that heeds the list; -1 below is the default and ignores it.
    const current = GearFilterType.GearFilterType_CurrentGear;
    return Promise.all([
      count(current, ['B']),
      count(current, ['BO', 'X']),
      count(current, []),
      count(-1, ['B']),
    ]);
  });
  // B and BO split the works between them, so their counts add up to that of the empty list, which
  // leaves nothing out. X matches no work and takes none away: one gear of the list is enough.
  expect(counts[0]! + counts[1]!).toBe(counts[2]);
  expect([counts[0]! > 0, counts[1]! > 0, counts[3]]).toEqual([true, true, counts[2]]);
});

it('finds a change of trainer on the first day and not on the last one', async () => {
  // The change falls at midnight of the 5th, right on the border of both ranges tried below: the
  // first day belongs to a range, the last one doesn't.
  const change = [`INSERT INTO TrainerChange VALUES (-7, '2026-01-05 00:00:00', 1, 2)`];
  const found = (first: string, last: string) =>
    pretend(db, change, (tx) => trackwork.getTrackworkTrainerChange(tx, -7, first, last));
  expect(await found('2026-01-05', '2026-01-06')).toMatchObject([{ ToTrainerName: expect.any(String) }]);
  expect(await found('2026-01-04', '2026-01-05')).toEqual([]);
});

it('has an answer for a horse that never worked', async () => {
  // The count of days has no start here, which is told by -1 and not by null; the queries after it
  // answer with empty lists.
  expect(await trackwork.getMinWorkoutDate(full, -7)).toBe(-1);
  expect(await trackwork.getTrackworkScratched(full, -7)).toEqual({
    trackworkScratched: [],
    trackworkFoul: [],
  });
  expect(await trackwork.getTrackworkRecord(full, -7)).toEqual({
    since: null,
    trackworks: [],
    trainerChanges: [],
    injuries: [],
    voidedRaces: [],
  });
});

// Positions are given from the first call on, and -1 is a call without one. In 3, 2, 1, -1 the
// last call is skipped, so the last position is 1; with no position at all, a single -1 is the
// answer.
it.each([
  [true, [3, 2, 1, -1], [3, 2, 1], 1],
  [true, [6, 5, 4, 2], [5, 4, 2], 2],
  [true, [-1, -1, -1, -1], [-1], -1],
  [false, [9, 8, 7, 6, 5, 4], [6, 5, 4], 4],
])('names the last positions of a trial (%s) or race with %j', (isTrial, orders, last3, last) => {
  // Builds TrialRunOrder1 or RaceRunOrder1 and so on. The trials stop at four calls, and the
  // function tested fills the missing fifth and sixth with -1.
  const work = Object.fromEntries(
    orders.map((order, i) => [`${isTrial ? 'Trial' : 'Race'}RunOrder${i + 1}`, order]),
  );
  expect(trackwork.getLast3RunningPositionForTrackwork(work, isTrial)).toBe(last3.join(Constants.SPACE));
  expect(trackwork.getLastRunningPositionForTrackwork(work, isTrial)).toBe(last);
});

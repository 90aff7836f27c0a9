/*
 * Runs getTrainerEntry on one shared sample database, for a race day and for the entries of a
 * coming meeting. The first test hands the rows of MEETING to pretend and fixes the race clock, so
 * its numbers can be worked out by hand. The second compares the result with a count from the same
 * database.
 */
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { setRaceNow } from '#app/util/helpers/clock';
import { getEntryNum, getRaceNum } from './races';
import { getTrainerEntry } from './trainer-entries';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());
afterEach(() => setRaceNow());

/** Trainer -7 on the third day of 1999: a winner in the last days of 1998, and one long ago at the other course. */
const MEETING = [
  `INSERT INTO Race (ID, RaceNum, RaceDateTime, Season, RaceCourse, RaceDistance, Track) VALUES
    (-1, 1, '1999-01-03 12:45:00', -17, 0, 1, 1), (-2, 2, '1999-01-03 13:15:00', -17, 0, 1, 1),
    (-3, 1, '1998-12-30 12:45:00', -17, 0, 1, 1), (-4, 1, '1998-10-01 12:45:00', -17, 1, 1, 1),
    (-5, 1, '1998-05-01 12:45:00', -18, 0, 1, 1)`,
  'INSERT INTO Trainer (ID) VALUES (-7)',
  `INSERT INTO RaceHorse (RaceID, HorseID, HorseNum, TrainerID, FinishPlace) VALUES
    (-2, 1, 7, -7, NULL), (-2, 2, 3, -7, NULL), (-2, 3, -1, -7, NULL), (-2, 4, 12, -7, NULL), (-2, 5, -2, -7, NULL),
    (-3, 1, 1, -7, 1), (-3, 2, 2, -7, 3), (-4, 2, 2, -7, 1), (-5, 1, 1, -7, 2)`,
  `INSERT INTO ChallengePoint (RaceDate, TrainerID, TncOddValue, TncPrevOddValue) VALUES
    ('1999-01-03', -7, 105, 95)`,
  `INSERT INTO OvernightOdds (RaceID, PoolType, CaptureTime, IsKeyCapture, Horse, OddValue) VALUES
    (-2, 1, '1999-01-02 20:00', 1, '7', 50), (-2, 1, '1999-01-02 21:00', 0, '7', 99),
    (-2, 1, '1999-01-02 22:00', 1, '7', 40)`,
];

it("lists a trainer's runners race by race, by number, reserves last", async () => {
  // 13:00 lies between the races of 12:45 and 13:15, so the first race still ahead is number 2.
  setRaceNow('1999-01-03 13:00:00');
  const { trainerEntries, currentRaceNum } = await pretend(db, MEETING, async (sql) =>
    getTrainerEntry(sql, '1999-01-03', 2, await getRaceNum(sql, '1999-01-03'), false, true, true),
  );
  expect(currentRaceNum).toBe(2);
  expect(trainerEntries).toHaveLength(1);
  const [{ TrainerEntry4Races, ...trainer }] = trainerEntries as [(typeof trainerEntries)[0]];
  expect(TrainerEntry4Races[0]).toBeUndefined();
  // Numbers of the same sign sort upwards, which puts -2 before -1; with mixed signs the positive
  // one leads.
  expect(TrainerEntry4Races[1]!.map(({ HorseNum }) => HorseNum)).toEqual([3, 7, 12, -2, -1]);
  // Number 7 has key captures of 50 and 40, shown as 5 and 4; the 99 is no key capture. 40 / 50 -
  // 1 gives -20 percent.
  expect(TrainerEntry4Races[1]![1]).toMatchObject({
    ...{ RaceNum: 2, Odd1: 5, Odd2: 4, Odd3: null, OddChange: -20 },
    ...{ favColor: -1, HasRacingAlert: 0 },
  });
  // Races of the day itself don't count. Season -17 has three earlier runs with two wins; the win
  // of October is older than 30 days and at course 1, so it is missing from both narrower counts.
  expect(trainer).toMatchObject({
    ...{ TotalFirstPosCount: 2, TotalThirdPosCount: 1, TotalRaceCount: 3 },
    ...{ TotalRecentFirstPosCount: 1, TotalVenueFirstPosCount: 1, TotalVenueRaceCount: 2 },
    ...{ PrevSecondPosCount: 1, PrevRaceCount: 1 },
    ...{
      LastestWinRaceDateTimeDisplayed: '30/12/98',
      formattedTncOddValue: '10',
      formattedTncPrevOddValue: '9.5',
    },
  });
});

it('does the same for the entries of the coming meeting', async () => {
  const day = await valueOf<string>(db, 'SELECT date(MAX(RaceDateTime)) FROM Entry');
  const races = await getEntryNum(db, day);
  const { trainerEntries } = await getTrainerEntry(db, day, races.length, races, true);
  const entered = trainerEntries.flatMap(({ TrainerEntry4Races }) =>
    TrainerEntry4Races.flat().filter(Boolean),
  );
  // Equal only while each entry of the day has a trainer, because getEntries skips rows without
  // one.
  expect(entered).toHaveLength(
    await valueOf(
      db,
      `SELECT COUNT(*) FROM EntryHorse JOIN Entry ON Entry.ID = EntryID WHERE date(RaceDateTime) = '${day}'`,
    ),
  );
});

/*
 * Checks the queries about the people of a meeting: who rides and trains, whether points exist,
 * how a jockey has done for a trainer, and what they are called. The first two tests lay an
 * invented meeting from 1999 over the sample database through pretend, while the last one only
 * reads sample rows and needs no invented ones.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { getRow } from '#app/providers/data/connection/query';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as people from './jockeys-trainers';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

const DAY = '1999-01-02';
/**
 * Two races fall on the day, the second late in the evening, and a third at midnight as the next
 * day begins. The repeated jockey, trainers and entry rows must each come out once, and the runner
 * without a jockey must add its trainer but no jockey.
 */
const MEETING = [
  `INSERT INTO Race (ID, RaceDateTime, Season) VALUES
    (-1, '1999-01-02 12:45:00', -16), (-2, '1999-01-02 23:30:00', -16), (-3, '1999-01-03 00:00:00', -17)`,
  `INSERT INTO RaceHorse (RaceID, JockeyID, TrainerID, FinishPlace) VALUES
    (-1, -5, -7, 1), (-2, -5, -7, 3), (-2, -4, -6, 19), (-2, NULL, -6, NULL), (-3, -5, -7, 2)`,
  "INSERT INTO Entry (ID, RaceDateTime) VALUES (-9, '1999-01-02 12:45:00')",
  'INSERT INTO EntryHorse (EntryID, TrainerID) VALUES (-9, -8), (-9, -8)',
  `INSERT INTO ChallengePoint (RaceDate, JockeyID, Point) VALUES ('${DAY}', -5, 12), ('${DAY}', -4, 6)`,
];

it('tells who rides and trains on a day, and whether points are counted', async () => {
  await pretend(db, MEETING, async (sql) => {
    expect(await people.getJockeyRideIDs(sql, DAY)).toEqual([-5, -4]);
    expect(await people.getTrainersPerRaceDate(sql, DAY)).toEqual([-7, -6]);
    expect(await people.getTrainersPerRaceDate(sql, DAY, true)).toEqual([-8]);
    expect(await people.checkJockeyTrainerPoints(sql, DAY)).toEqual({ MaxChallengePoint: 12 });
    // There are no points for this date, so grouping by date yields no row at all; without the
    // GROUP BY, MAX would give one row holding null.
    expect(await people.checkJockeyTrainerPoints(sql, '1999-01-03')).toBeNull();
    expect(await people.getJockeyRideIDs(sql, '1999-01-04')).toEqual([]);
  });
});

it('sums up by season what a jockey has done for a trainer', async () => {
  const seasons = await pretend(db, MEETING, (sql) =>
    people.getRecentJockeyTrainerCooperationSummary(sql, -5, -7),
  );
  // Seasons are ordered by their number and not by date: race -3 is run last but belongs to season
  // -17, so it comes second. The array must also match in length, so a further season would fail
  // here.
  expect(seasons).toMatchObject([
    { DisplayYear: 'RaceSeason_Y1999_00', FirstPosCount: 1, ThirdPosCount: 1, RaceCount: 2 },
    { DisplayYear: 'RaceSeason_Y1998_99', SecondPosCount: 1, RaceCount: 1 },
  ]);
});

it('names the people of a runner, and nobody of an unknown one', async () => {
  const runner = await getRow<{ ID: number; TrainerID: number }>(
    db,
    'SELECT ID, TrainerID FROM RaceHorse WHERE JockeyID IS NOT NULL LIMIT 1',
  );
  const names = await people.getJockeyTrainerName(db, runner!.ID);
  expect(names.jockeyName).not.toBe('');
  // The name is reached in two ways, through the runner and directly by the trainer's ID, and both
  // must agree.
  expect(names.trainerName).toBe(await people.getTrainerName(db, runner!.TrainerID));
  expect(await people.getJockeyTrainerName(db, -1)).toEqual({ jockeyName: '', trainerName: '' });
  expect(await people.getTrainerName(db, -1)).toBe('');
});

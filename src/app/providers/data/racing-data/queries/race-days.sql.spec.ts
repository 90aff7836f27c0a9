/*
 * Checks the queries that find the days and starts of meetings: the latest day, the next start,
 * the entry day and the races already won. They run against one sample database whose meeting day
 * is `db.season.today`. Cases the sample does not have are made with `pretend`, whose callback
 * must query through the transaction it is given to see them.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import { createDateFromString } from '#app/util/helpers/dates';
import * as days from './race-days';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

it('tells the day of the meeting and its first and last start', async () => {
  const { today } = db.season;
  expect(await days.getLastRaceDate(db)).toBe(today);
  expect(await days.getLatestRaceDate(db)).toBe(today);
  const starts = await days.getFirstAndLastRaceDateTime(db);
  // The query without a date must agree with the one that is given the day of the meeting.
  expect(starts).toEqual(await days.getFirstAndLastRaceTimeAtRaceDate(db, today));
  // The plus signs turn the dates into milliseconds.
  expect(+starts!.lastRaceDateTime).toBeGreaterThan(+starts!.firstRaceDateTime);
  const last = await days.getRaceDateTime(db, (await days.getMaxRaceNum(db))!);
  expect(await days.getRaceDateTimeByRaceID(db, last!.raceId)).toBe(last!.raceDateTime);
  // Only a later start counts as next, so asking at the very start of the last race gives null.
  expect(await days.getNextRaceTimeByCurrentTime(db, last!.raceDateTime)).toBeNull();
});

it('waits for no void race', async () => {
  const max = (await days.getMaxRaceNum(db))!;
  const [before, last] = await Promise.all([max - 1, max].map((num) => days.getRaceDateTime(db, num)));
  // With the last race void, nothing follows the one before it, and that one also becomes the last
  // start of the day.
  await pretend(db, [`UPDATE Race SET Censored = 1 WHERE ID = ${last!.raceId}`], async (tx) => {
    expect(await days.getNextRaceTimeByCurrentTime(tx, before!.raceDateTime)).toBeNull();
    const { lastRaceDateTime } = (await days.getFirstAndLastRaceDateTime(tx))!;
    expect(lastRaceDateTime).toEqual(createDateFromString(before!.raceDateTime));
  });
});

it('keeps to the former day while only the races of the next one have arrived', async () => {
  // The new race has no runners, which is what keeps `getLastRaceDate` on the former day.
  // `getLastRaceDateOld` moves on at once.
  const nextMeeting =
    "INSERT INTO Race (ID, RaceNum, RaceDateTime) VALUES (999999, 1, '2030-06-02 19:15:00')";
  expect(await pretend(db, [nextMeeting], days.getLastRaceDate)).toBe(db.season.today);
  expect(await pretend(db, [nextMeeting], days.getLastRaceDateOld)).toBe('2030-06-02');
});

it('finds the entry day from the entries alone when nobody is entered yet', async () => {
  const day = await days.getLastEntryRaceDate(db);
  // Dates written as year, month and day sort as texts.
  expect(day! > db.season.today).toBe(true);
  expect(await pretend(db, ['DELETE FROM EntryHorse'], days.getLastEntryRaceDate)).toBe(day);
  expect(await pretend(db, ['DELETE FROM Entry'], days.getLastEntryRaceDate)).toBeNull();
});

it('counts the races that have a winner', async () => {
  const { today } = db.season;
  const raceId = async (num: number) => (await days.getRaceDateTime(db, num))!.raceId;
  // Clears the winners from race 1 on, so that the places in the sample do not count.
  const noWinner = `UPDATE RaceHorse SET FinishPlace = NULL WHERE RaceID >= ${await raceId(1)}`;
  const winner = `UPDATE RaceHorse SET FinishPlace = 1 WHERE RaceID = ${await raceId(3)} AND HorseNum = 1`;
  expect(await pretend(db, [noWinner], (tx) => days.getFinishPlaceLastRaceNum(tx, today))).toBe(0);
  // The answer is the number of the latest race with a winner: it is 3 although races 1 and 2 have
  // none.
  expect(await pretend(db, [noWinner, winner], (tx) => days.getFinishPlaceLastRaceNum(tx, today))).toBe(3);
  // Two winners in one race count as 2, so `getHorseWinnerCount` counts horses and not races.
  const deadHeat = winner.replace('HorseNum = 1', 'HorseNum IN (1, 2)');
  expect(await pretend(db, [noWinner, deadHeat], (tx) => days.getHorseWinnerCount(tx, today))).toBe(2);
  expect(await days.getHorseWinnerCount(db, '1999-01-01')).toBe(0);
});

// The two times lie on either side of the limit: 18:00:00 itself is no longer a day meeting.
it.each([
  ['17:59:59', true],
  ['18:00:00', false],
])('takes a first race at %s for a day meeting: %s', async (time, isDay) => {
  const { today } = db.season;
  const { raceId } = (await days.getRaceDateTime(db, 1))!;
  const start = `UPDATE Race SET RaceDateTime = '${today} ${time}' WHERE ID = ${raceId}`;
  expect(await pretend(db, [start], (tx) => days.isDayRace(tx, today))).toBe(isDay);
});

it('answers null for a race, an entry or a horse that is not there', async () => {
  // These share one shape, a database and a number, so one impossible number serves them all. For
  // `getRaceDateTime` it is a race number, for the others an id.
  const unknown = [
    days.getRaceDateByRaceID,
    days.getRaceDateTimeByRaceID,
    days.getRaceDistanceByRaceID,
    days.getEntryDateByRaceID,
    days.getHorseLastRaceDate,
    days.getRaceDateTime,
  ];
  expect(await Promise.all(unknown.map((query) => query(db, -5)))).toEqual(unknown.map(() => null));
  // A day without races gives null and not false, which would mean an evening meeting.
  expect(await days.isDayRace(db, '1999-01-01')).toBeNull();
  expect(await days.getFirstAndLastRaceTimeAtRaceDate(db, '1999-01-01')).toBeNull();
});

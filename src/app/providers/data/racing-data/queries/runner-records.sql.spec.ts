/*
 * Checks the career and distance records of a horse against a handful of inserted runs. The same
 * runs are read three times, as a race card, with one day's results hidden, and as an entry card,
 * so that only the cut-off and the distance change the figures.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb } from '#app/providers/data/testing/sample-db';
import { type Entry } from './races';
import { getRunnerRecords } from './runner-records';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

/** Horse -1 is in race -1 and in entry -1: it has won and pulled up here, come third elsewhere, and runs again later. */
const RUNS = [
  `INSERT INTO Race (ID, RaceNum, RaceDateTime, Season, RaceCourse, RaceDistance, Track) VALUES
    (-1, 1, '1999-01-03 12:45:00', -17, 0, 1, 1), (-2, 1, '1998-12-30 12:45:00', -17, 0, 1, 1),
    (-3, 1, '1998-10-01 12:45:00', -17, 0, 2, 1), (-4, 1, '1998-09-01 12:45:00', -17, 0, 1, 1),
    (-5, 1, '1998-08-01 12:45:00', -17, 0, 1, 1), (-6, 1, '1999-02-01 12:45:00', -17, 0, 1, 1)`,
  `INSERT INTO RaceHorse (RaceID, HorseID, HorseNum, FinishPlace) VALUES
    (-1, -1, 1, NULL), (-1, -2, 2, NULL), (-2, -1, 1, 1), (-3, -1, 1, 3), (-4, -1, 1, 18), (-5, -1, 1, 25), (-6, -1, 1, 1)`,
  `INSERT INTO Entry (ID, RaceNum, RaceDateTime, RaceCourse, RaceDistance) VALUES (-1, 1, '1999-03-01', 0, 3)`,
  'INSERT INTO EntryHorse (EntryID, HorseID, HorseNum) VALUES (-1, -1, 1)',
];
/**
 * Id -1 exists both as a race and as an entry, so one card serves either mode.
 */
const CARD = [{ RaceID: -1 }] as Entry[];

// Before race -1 there are a win, a third and an 18th; place 25 is no start, which leaves 3. The
// entry is later and also counts the win of February, but nothing was run at its distance 3.
it.each([
  ['before the race', false, undefined, '1-0-1/3', '1-0-0/2'],
  ['without the day whose results are hidden', false, '1998-12-30', '0-0-1/2', '0-0-0/1'],
  ['before the race that it is entered for', true, undefined, '2-0-1/4', ''],
])('counts what a horse has run %s', async (_, isEntryCard, hiddenDay, career, atDistance) => {
  const records = await pretend(db, RUNS, (tx) =>
    getRunnerRecords({ executeSql: tx.executeSql.bind(tx), hiddenDay }, CARD, isEntryCard),
  );
  // Horse -2 is on the race card too, but without an earlier start it gets no row.
  expect(records).toEqual([{ RaceID: -1, HorseID: -1, career, atDistance }]);
});

/*
 * Checks the list of a horse's races abroad: newest first, texts in the current language, and the
 * side that the user's notes take. The first test writes straight to the sample database, reads
 * once to learn which race is newest, attaches notes to the first two and reads again.
 */
import { afterAll, beforeAll, expect, it, onTestFinished } from 'vitest';
import { setLanguage } from '#app/util/constants/run-time-values';
import { openSampleDb, valueOf, type SampleDb } from '#app/providers/data/testing/sample-db';
import { getHorseOverseasDetails } from './races-abroad';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

it('tells how and with whom a horse ran before it came here', async () => {
  const horse = await valueOf<number>(
    db,
    'SELECT HorseID FROM HorseOverseasDetail GROUP BY HorseID HAVING COUNT(*) = 3',
  );
  // The dates must be set before the first read, because its order decides which race becomes
  // `noted` and which `against`.
  await db.executeSql(`UPDATE HorseOverseasDetail
    SET RaceDateTime = '2021-03-0' || (1 + ID % 3), RewardObtained = 1250000, HorseGear = 'B/TT' WHERE HorseID = ${horse}`);
  const [noted, against] = await getHorseOverseasDetails(db, horse);
  await db.executeSql(`INSERT INTO NewUserNotes (ID, KeyType, Key, Category, LastUpdateTime) VALUES
    (1, 3, ${noted!.RaceID}, 1, '2026-01-01'), (2, 3, ${noted!.RaceID}, 0, '2026-01-02'),
    (3, 3, ${noted!.RaceID}, 1, '2026-01-03'), (4, 3, ${against!.RaceID}, 1, '2026-01-01')`);
  // The latest one is a colour alone, which takes no side.
  await db.executeSql(`INSERT INTO NewUserNotesOption (ID, UserNotesID, NotesOptionID, Checked)
    VALUES (1, 1, 1, 1), (2, 2, 1, 1), (3, 3, 1, 0), (4, 4, 1, 1)`);

  setLanguage('EN');
  // The language is shared state; registering the reset here restores it even when an expectation
  // below fails.
  onTestFinished(() => setLanguage('ZH_TW'));
  const races = await getHorseOverseasDetails(db, horse);
  expect(races.map((race) => [race.DisplayRaceDate, race.HasOverseaRecordReminder])).toEqual([
    ['03/03/21', 1],
    ['02/03/21', 1],
    ['01/03/21', 0],
  ]);
  // The newest race takes its side from note 2, the latest with a checked option; note 3 is later
  // but would have given 0. The third race has no note, hence null.
  expect(races.map((race) => race.IsOverseaRecordProsReminder)).toEqual([1, 0, null]);
  expect(races[0]).toMatchObject({ Gears: ['B', 'TT'], DisplayRewardObtained: '1,250,000' });
  expect(races[0]!.RaceCourseInfo).toEqual([races[0]!.ShortCountry, races[0]!.RaceCourse]);
  expect(races[0]!.ShortCountry).toMatch(/^[A-Z]+$/);
});

it('has an empty list for a horse that never left', async () => {
  expect(await getHorseOverseasDetails(db, -5)).toEqual([]);
});

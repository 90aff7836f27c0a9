/*
 * Checks how stored marks and the runners of a race become one numbered list, first with plain
 * objects and then on a sample database. That database is opened once for all tests, and the last
 * two leave their rows in it. Each database test therefore takes a race of its own, counted back
 * from the highest id.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import * as preferences from './horse-preferences';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

type Preference = preferences.HorsePreference;
const runners = (...ids: (number | string)[]) =>
  ids.map((HorseID, Seq) => ({ HorseID, Type: 1, Color: -1, Seq }) as Preference);
const short = (list: Preference[]) =>
  list.map(({ HorseID, Type, Color, Seq }) => [HorseID, Type, Color, Seq]);

it('lists favourites first and hidden horses last, and fills in the others', () => {
  const stored = [
    { HorseID: 11, Type: 1, Color: -1, Seq: 5 },
    { HorseID: 12, Type: 2, Color: -1, Seq: 2 },
    { HorseID: 13, Type: 0, Color: 4, Seq: 9 },
  ] as Preference[];
  // In order of Seq, 12 goes to the hidden, 11 to the normal and 13 to the favourites; 14 has no
  // mark and follows 11. The text '13' finds the stored number 13, as ids are compared as text.
  const merged = preferences.handleMissedHorsePreferences(runners(11, 12, '13', 14), stored);
  expect(short(merged)).toEqual([
    [13, 0, 4, 0],
    [11, 1, -1, 1],
    [14, 1, -1, 2],
    [12, 2, -1, 3],
  ]);
});

it('takes the first of two marks, none of a horse that does not run, and an unknown kind as normal', () => {
  const stored = [
    { HorseID: 11, Type: 0, Color: 2, Seq: 7 },
    { HorseID: 11, Type: 2, Color: -1, Seq: 1 },
    { HorseID: 99, Type: 0, Color: 1, Seq: 0 },
    { HorseID: 12, Type: 7, Color: 5, Seq: 3 },
  ] as unknown as Preference[];
  // By Seq, 99 comes first and is no runner. Then 11 is hidden and leaves the defaults, so its
  // second mark with Seq 7 finds no runner any more. Type 7 has no group: 12 goes among the normal
  // ones but keeps its type.
  expect(short(preferences.handleMissedHorsePreferences(runners(11, 12), stored))).toEqual([
    [12, 7, 5, 0],
    [11, 2, -1, 1],
  ]);
});

it('has an entry for every horse of a race, marked or not', async () => {
  const raceId = await valueOf<number>(db, 'SELECT MAX(ID) - 5 FROM Race');
  const unmarked = await preferences.getHorsePreferences(db, raceId, false, true, null, true);
  // Reserves have negative numbers and stand behind the others, by their absolute value.
  expect(unmarked.map((entry) => entry.HorseNum).slice(-3)).toEqual([14, -1, -2]);
  expect(unmarked.map((entry) => entry.Seq)).toEqual(unmarked.map((_, i) => i));
  const favourite = unmarked[6]!.HorseID;
  const mark = `INSERT INTO HorsePreferences VALUES (1, ${raceId}, ${favourite}, 0, 0, 6, '2026-01-08 12:00:00')`;
  const marked = await pretend(db, [mark], (tx) => preferences.getHorsePreferences(tx, raceId));
  expect(marked[0]).toMatchObject({ HorseID: favourite, Type: 0, Color: 6, HorseNum: 7 });
  expect(marked).toHaveLength(unmarked.length);
  expect(await preferences.getClientHorseSetting(db, 1)).toBe(0);
});

it('keeps one row for a horse, in its place while its type stays, and records it for the other devices', async () => {
  const race = await valueOf<number>(db, 'SELECT MAX(ID) - 4 FROM Race');
  const [first, second] = (await preferences.getHorsePreferences(db, race)).map((entry) => ({
    RaceID: race,
    HorseID: entry.HorseID,
  }));
  // as an earlier version wrote it, under a number of its own
  await db.executeSql('INSERT INTO HorsePreferences VALUES (7, ?, ?, 0, 3, 1, NULL)', [race, first!.HorseID]);
  // No row of this type exists for the horse, so it goes behind the highest place of the race: 3 +
  // 1 = 4.
  await preferences.storeHorsePreferences(db, [second!], 0, 0);
  // The type is the same as in the old row, so the place 3 is taken over before row 7 is deleted.
  await preferences.storeHorsePreferences(db, [first!], 0, 6);
  const stored = await preferences.getEntryHorsePreferences(db, race);
  expect(short(stored)).toEqual([
    [first!.HorseID, 0, 6, 3],
    [second!.HorseID, 0, 0, 4],
  ]);
  // Newest first: item 0 is the deletion of the old row, item 1 the REPLACE before it.
  const { rows } = await db.executeSql('SELECT Query FROM ClientDbRecord ORDER BY ID DESC LIMIT 2');
  expect(rows.item(1).Query).toContain(`${race}, ${first!.HorseID}, 0, 3, 6`);
  expect(rows.item(0).Query).toBe('DELETE FROM `HorsePreferences` WHERE `ID` = 7');
});

it('puts the horses in the order of the user and leaves them their marks', async () => {
  const race = await valueOf<number>(db, 'SELECT MAX(ID) - 3 FROM Race');
  const horses = await preferences.getHorsePreferences(db, race);
  const [first, second, third] = horses.map(({ RaceID, HorseID }) => ({ RaceID, HorseID }));
  await preferences.storeHorsePreferences(db, [first!], 0, 6);
  await preferences.storeHorsePreferences(db, [second!], 0, 2);
  // The third horse has no row yet; it gets one as normal with colour -1, and so comes before the
  // runners without any row.
  await preferences.storeHorseOrder(db, [second!, first!, third!]);
  expect(short((await preferences.getHorsePreferences(db, race)).slice(0, 3))).toEqual([
    [second!.HorseID, 0, 2, 0],
    [first!.HorseID, 0, 6, 1],
    [third!.HorseID, 1, -1, 2],
  ]);
});

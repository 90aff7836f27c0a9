/*
 * Runs the race and entry queries against one sample database, opened before the tests and
 * disposed of after them. Race ids are read from it first, so that tests can name a race by its
 * place on the card. Where a case needs other data, SQL statements go to `pretend`, and the query
 * under test reads through the handle that its callback receives.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import * as races from './races';

let db: SampleDb;
let raceIds: number[];
beforeAll(async () => {
  db = await openSampleDb();
  // Ordered by `RaceNum`, so index 4 is race 5 and index 8 is race 9.
  raceIds = (await races.getRaceNum(db, db.season.today)).map((race) => race['RaceID']);
});
afterAll(() => db.dispose());

it('lists the races of a day in their order, each with its course', async () => {
  const infos = await races.getRacesInfo(db, db.season.today);
  expect(infos.map((race) => race['RaceNum'])).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10]);
  expect(infos[4]).toMatchObject({ FormattedRaceDate: '08/01/26', FormattedRaceTrack: 'B+2', KeyRace: 1 });
  expect(infos[1]).toMatchObject({
    FormattedRaceTrack: '',
    raceCourseDisplayed: { raceDistanceDisplayedFull: '1650' },
  });
  expect(await races.getRacesInfo(db, '1999-01-01')).toEqual([]);
});

it('says that a race is over as soon as there is a winner, and when it was voided', async () => {
  const voided = `UPDATE Race SET Censored = 1 WHERE ID = ${raceIds[8]}`;
  const over = await pretend(db, [voided], async (tx) => {
    const lists = [
      await races.getRacesInfo(tx, db.season.today),
      await races.getRaceNum(tx, db.season.today),
    ];
    return lists.map((list) => list.filter(({ IsOver }) => IsOver).map(({ RaceNum }) => RaceNum));
  });
  // The update touches race 9 only, so 1 to 3 are over by the sample's own results. Both lists
  // must agree.
  expect(over).toEqual([
    [1, 2, 3, 9],
    [1, 2, 3, 9],
  ]);
});

// 13 is the last turf code and 14 the first beyond it; an unknown distance counts as turf. The
// short form cuts off instead of rounding: 1650 gives 16.
it.each([
  [10, 'turf', '1650', '16'],
  [13, 'turf', '2400', '24'],
  [14, 'allWeather', '1200', '12'],
  [19, 'allWeather', '1200', '12'],
  ['NULL', 'turf', '', ''],
])('shows an entry over distance %s as %s, %s m', async (code, ground, metres, short) => {
  const [entry] = await races.getEntriesInfo(db, await entryDay());
  const statement = `UPDATE Entry SET RaceDistance = ${code} WHERE ID = ${entry!['RaceID']}`;
  // Read ahead of the change, because `entryDay` asks `db` and not `tx`.
  const day = await entryDay();
  const entries = await pretend(db, [statement], (tx) => races.getEntryNum(tx, day));
  expect(entries[0]).toMatchObject({
    DisplayRaceTrackType: ground,
    DisplayRaceDistance: metres,
    DisplayRaceDistanceShort: short,
  });
});

it('says which race it does not know', async () => {
  expect(await races.getRaceNumByRaceId(db, raceIds[3]!)).toBe(4);
  // The rejection is a bare string, not an Error, hence `toBe`.
  await expect(races.getRaceNumByRaceId(db, -5)).rejects.toBe('No such Race ID: -5');
  await expect(races.getRaceNumByEntryId(db, -5)).rejects.toBe('No such Entry ID: -5');
  expect(await races.getRaceDetailsByRaceID(db, -5)).toBeNull();
  expect(await races.getFirstHorseByRaceID(db, -5)).toBeNull();
  expect(await races.getTotalHorse(db, -5)).toBe(-1);
});

it('leaves reserves and scratched horses out unless they are asked for', async () => {
  const scratch = `UPDATE RaceHorse SET Scratched = 1 WHERE RaceID = ${raceIds[4]} AND HorseNum = 1`;
  await pretend(db, [scratch], async (tx) => {
    expect(await races.getTotalHorse(tx, raceIds[4]!)).toBe(13);
    expect(await races.getHorsesList(tx, raceIds[4]!)).toHaveLength(13);
    // 14 numbered runners and 2 reserves make 16; without the reserves and the scratched number 1,
    // 13 remain.
    expect(await races.getHorsesList(tx, raceIds[4]!, true)).toHaveLength(16);
    expect(await races.getFirstHorseByRaceID(tx, raceIds[4]!)).toMatchObject({ HorseNum: 2 });
  });
});

it('lists whoever stands on a card: runners, reserves, and a horse whose number went to another', async () => {
  const replaced = `INSERT INTO RaceHorseReplaced (ID, RaceID, HorseID, HorseNum) VALUES (1, ${raceIds[4]}, 1, 7)`;
  await pretend(db, [replaced], async (tx) => {
    const horses = await races.getHorsesOnCard(tx, raceIds[4]!);
    // Skips numbers 1 to 12. The replaced horse comes after the reserves, although its number 7 is
    // still in use among the runners.
    expect(horses.slice(12).map(({ HorseNum }) => HorseNum)).toEqual([13, 14, -1, -2, 7]);
    expect(horses.at(-2)).toMatchObject({ Draw: null, Scratched: 0, HasLeft: 0 });
    expect(horses.at(-1)).toMatchObject({ HorseID: 1, Scratched: 1, HasLeft: 1 });
  });
});

const entryDay = () => valueOf<string>(db, 'SELECT DATE(MAX(RaceDateTime)) FROM Entry');

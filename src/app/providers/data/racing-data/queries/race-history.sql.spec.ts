/*
 * Checks the queries on past races, standard times and speed maps against one sample database,
 * opened before the first test and disposed of after the last. Tests that need other data hand SQL
 * changes to pretend and query inside its callback; later expectations count on those changes
 * being gone again.
 */
import { afterAll, beforeAll, expect, it, onTestFinished } from 'vitest';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import { setRaceNow } from '#app/util/helpers/clock';
import * as history from './race-history';
import { getSpeedArticle, getSpeedMapsOfDay } from './speed-maps';

let db: SampleDb;
/**
 * Race 1 of the sample's current day. The IDs of a day run on, so race n is firstRace + n - 1 and
 * race 9 is firstRace + 8.
 */
let firstRace: number;
beforeAll(async () => {
  db = await openSampleDb();
  firstRace = await valueOf(db, 'SELECT MAX(ID) - 9 FROM Race');
});
afterAll(() => db.dispose());

it("writes the leader's times for as many sections as the race has", async () => {
  // Times are hundredths of a second: 2411 reads 24.11, and 6120 is 61.20 seconds, shown as
  // 1.01.20.
  const set = (first: string) =>
    `UPDATE Race SET SectionTime1 = ${first}, SectionTime2 = 2205, SectionTime3 = NULL, CumulativeTime2 = 6120
      WHERE ID = ${firstRace}`;
  const info = (first: string) =>
    pretend(db, [set(first)], (tx) => history.getRaceHistoryInfo(tx, firstRace));
  expect(await info('2411')).toMatchObject({
    RaceDate: db.season.today,
    RaceNum: 1,
    FormattedSectionTime1: '24.11',
    FormattedSectionTime2: '22.05',
    FormattedSectionTime3: null,
    FormattedCumulativeTime2: '1.01.20',
    CleggHammerReadingDisplayed: '--',
  });
  // The first section is exempt from the rule that a missing time stays null: it becomes an empty
  // text, unlike section 3 above.
  expect(await info('NULL')).toMatchObject({ FormattedSectionTime1: '' });
  expect(await history.getRaceHistoryInfo(db, -5)).toBeNull();
});

it('offers the days and races that are over', async () => {
  const { today } = db.season;
  setRaceNow(`${today} 20:41:00`);
  // Puts the shared clock back even when an expectation fails, so that no other test runs at
  // 20:41.
  onTestFinished(() => setRaceNow());
  const days = await history.getRaceHistoryDays(db);
  // Dates written year first sort as text in calendar order. The second map makes a new array, so
  // sorting it leaves the actual order untouched.
  expect(days.map(({ RaceDate }) => RaceDate)).toEqual(days.map(({ RaceDate }) => RaceDate).sort());
  const numbers = async (sql: Sql, day = today) =>
    (await history.getRaceHistoryRaceDateRacesDropDown(sql, day)).map(({ RaceNum }) => RaceNum);
  // Three races of tonight's meeting have been run.
  expect(days.at(-1)).toMatchObject({ RaceDate: today, isNightRace: true, RaceID: firstRace });
  expect(await numbers(db)).toEqual([1, 2, 3]);
  expect(await numbers(db, '1999-01-01')).toEqual([]);

  const ofToday = `RaceDateTime >= '${today}'`;
  // A censored race counts as over without a result, so race 9 joins the three that were run.
  const isCalledOff = `UPDATE Race SET Censored = 1 WHERE ${ofToday} AND RaceNum = 9`;
  expect(await pretend(db, [isCalledOff], (tx) => numbers(tx))).toEqual([1, 2, 3, 9]);
  const isVoid = `UPDATE Race SET Censored = 1, First1HorseID = NULL WHERE ID = ${firstRace}`;
  expect(await pretend(db, [isVoid], (tx) => numbers(tx))).toEqual([1, 2, 3]);
  const noneIsOver = `UPDATE Race SET First1HorseID = NULL WHERE ${ofToday}`;
  const latest = async (changes: string[], dayOnShow?: string) =>
    (await pretend(db, changes, (tx) => history.getRaceHistoryDays(tx, dayOnShow))).at(-1)!;
  // Without any result the day drops out, although race 9 is void. Naming it as the day on show
  // brings it back, with race 9 as its first race that is over.
  expect((await latest([noneIsOver, isCalledOff])).RaceDate).not.toBe(today);
  expect(await latest([noneIsOver, isCalledOff], today)).toMatchObject({
    RaceDate: today,
    RaceID: firstRace + 8,
  });
});

// 9850 hundredths are 98.50 seconds, or 1.38.50. A time of -1 gives an empty text, while null
// deletes the rows, so that the join finds nothing and the result is null itself.
it.each([
  ['9850', '1.38.50'],
  ['5512', '55.12'],
  ['-1', ''],
  [null, null],
])('shows a standard time of %s as %s', async (time, text) => {
  const change = time ? `UPDATE StandardTime SET StandardTime = ${time}` : 'DELETE FROM StandardTime';
  const shown = (tx: Sql) => history.getRaceHistoryStandardTime(tx, firstRace);
  expect(await pretend(db, [change], shown)).toBe(text);
});

it('measures the leader against what the class usually takes over the distance', async () => {
  // A null time is written into the statement as the word null, which SQL reads as NULL.
  const race = (id: number, season: number, raceClass: number, time: number | null) =>
    `INSERT INTO Race (ID, Season, RaceDistance, RaceClass, SectionTime1, CumulativeTime1)
      VALUES (${id}, ${season}, 9, ${raceClass}, ${time}, ${time})`;
  const races = [
    'DELETE FROM Race',
    race(1, 7, 4, 9999), // too old
    race(2, 8, 4, 2400),
    race(3, 9, 4, 2500),
    race(4, 10, 3, 9999),
    race(5, 10, 4, -1), // void
    race(6, 10, 4, 2420),
    race(7, 10, 4, null),
  ];
  await pretend(db, races, async (tx) => {
    // Only races 2 and 3 remain to compare with: (2400 + 2500) / 2 = 2450, and 2420 is 30
    // hundredths faster. Nobody has a second cumulative time, hence the empty text.
    expect(await history.getTimeDifferences(tx, 6)).toMatchObject({
      CumulativeTime1: '-0.30',
      CumulativeTime2: '',
    });
    expect(await history.getTimeDifferences(tx, 7)).toMatchObject({ SectionTime1: '' });
    // Race 4 is the only one of its class, so the join yields no row at all.
    expect(await history.getTimeDifferences(tx, 4)).toBeNull();
  });
});

it('says -1 for a race without a speed map', async () => {
  expect(await getSpeedArticle(db, firstRace)).toEqual({
    imgUrl: expect.stringContaining('.png'),
    text: expect.stringMatching(/./),
  });
  expect(await getSpeedArticle(db, -5)).toEqual({ imgUrl: '-1', text: '' });
  // An address of -1 marks a map as absent, so race 1 is missing from the list of the day. The IDs
  // are turned back into race numbers: firstRace + 2 becomes 3.
  const withdrawn = [`UPDATE SpeedArticle SET ImgUrl = '-1' WHERE RaceID = ${firstRace}`];
  await pretend(db, withdrawn, async (tx) => {
    const day = await valueOf<string>(tx, `SELECT DATE(RaceDateTime) FROM Race WHERE ID = ${firstRace}`);
    const races = (await getSpeedMapsOfDay(tx, day)).map(({ raceId }) => raceId - firstRace + 1);
    expect(races).toEqual([3, 4, 5, 8]);
  });
});

/*
 * Checks the head of a horse's page against the race cards and against small changes to a sample
 * database. Most tests take the first horse of race 5 on the newest card, rewrite its runs or
 * entries with a few statements, and read the header while these are in force. The clock matters
 * as much as the rows: it decides whether a race is past and whether another is to come, so it is
 * put back after each test. The last test looks at the query plans instead of the results.
 */
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { FavColor, HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { setRaceNow } from '#app/util/helpers/clock';
import { type Db, getRows } from '#app/providers/data/connection/query';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import * as horses from './horse-details';
import { getEntryCard, getRaceCard, getScratchedRaceCard } from './race-cards';

let db: SampleDb;
/** Race 1 of the day; the others follow. */
let firstRace: number;
beforeAll(async () => {
  db = await openSampleDb({ edited: true });
  // The newest meeting is taken to have ten races with consecutive IDs, so firstRace + 4 is race 5
  // and firstRace + 2 is race 3.
  firstRace = await valueOf(db, 'SELECT MAX(ID) - 9 FROM Race');
});
afterAll(() => db.dispose());
afterEach(() => setRaceNow());

/** What compares the rows of a card with each other. */
const COMPARISONS = ['TipsGrade', 'FinesseTotalScore'];

/** What `query` finds after some statements, which are undone again. */
const after = <T>(statements: string[], query: (db: Db) => Promise<T>) =>
  pretend(db, statements, (tx) => query({ ...db, executeSql: tx.executeSql.bind(tx) }));

it('shows on the page what the card shows, of runners, of a horse that was replaced, and of entries', async () => {
  const day = await valueOf<string>(db, 'SELECT DATE(MAX(RaceDateTime)) FROM Entry');
  const [card, replaced, entry] = [
    await getRaceCard(db, firstRace + 4),
    await getScratchedRaceCard(db, firstRace + 2),
    await getEntryCard(db, day, 2),
  ];
  // The first and last horses of the card are found by getRunner; the replaced one is found only
  // by the second lookup, getReplacedRunners.
  for (const horse of [card!.HorseList[0]!, card!.HorseList.at(-1)!, replaced!.HorseList[0]!]) {
    // The header reads a single horse and has no other rows to compare it with, so these fields
    // are left out of the match.
    const shown = Object.entries(horse).filter(([name]) => !COMPARISONS.includes(name));
    const header = await horses.getHorseDetailHeader(db, horse.RaceID, horse.HorseID);
    expect(header).toMatchObject(Object.fromEntries(shown));
  }
  const entered = entry.HorseList[1]!;
  const header = await horses.getEntryHorseDetailHeader(db, entered.RaceID, entered.HorseID);
  expect(header).toMatchObject({ ...entered, UserFavOrder: expect.any(Number), RaceDate: day });
  // For an unknown horse the facts are still queried, but withFacts returns null before it uses
  // them.
  expect(await horses.getHorseDetailHeader(db, firstRace, -5)).toBeNull();
  expect(await horses.getEntryHorseDetailHeader(db, entered.RaceID, -5)).toBeNull();
});

it('has the mark of a horse that gave its number to another', async () => {
  const [{ RaceID, HorseID }] = (await getScratchedRaceCard(db, firstRace + 2))!.HorseList as [RaceCardHorse];
  const mark = `INSERT INTO HorsePreferences (ID, RaceID, HorseID, Type, Color, Seq)
    VALUES (-1, ${RaceID}, ${HorseID}, ${HORSE_FAV_TYPE.FAV}, ${FavColor.Pink}, 20)`;
  const horse = await after([mark], (db) => horses.getHorseDetailHeader(db, RaceID, HorseID));
  expect(horse).toMatchObject({ FavType: HORSE_FAV_TYPE.FAV, favColor: FavColor.Pink });
});

it.each([
  ['the same', 1100, 1100, '+0'],
  ['another', 1100, 1112, '-12'],
  ['not known yet', 0, 0, ''],
])('compares the body weight with that of the last race: %s', async (_, today, last, change) => {
  const { HorseID } = (await getRaceCard(db, firstRace + 4))!.HorseList[0]!;
  // The first statement gives every run the same weight and a finish, today's included; the second
  // then sets today's alone, so their order matters. 1100 after 1112 gives -12. Equal weights give
  // +0, except 0, which stands for no weight yet and leaves the text empty.
  const weigh = [
    `UPDATE RaceHorse SET HorseWeight = ${last}, Scratched = 0, FinishPlace = 4 WHERE HorseID = ${HorseID}`,
    `UPDATE RaceHorse SET HorseWeight = ${today} WHERE HorseID = ${HorseID} AND RaceID = ${firstRace + 4}`,
  ];
  const horse = await after(weigh, (db) => horses.getHorseDetailHeader(db, firstRace + 4, HorseID));
  expect(horse!.HorseWeightDifferent).toBe(change);
});

it('counts the places before the race, in all and at its distance, and the runs without a place as lost', async () => {
  const HorseID = (await getRaceCard(db, firstRace + 4))!.HorseList[0]!.HorseID;
  // Places 1, 1, 2, 9 and 17 make the five starts, 9 and 17 the two that were lost; 19, 21 and 22
  // are not starts at all.
  const places = [1, 1, 2, 9, 17, 19, 21, 22];
  const { RaceDistance } = (await horses.getHorseDetailHeader(db, firstRace + 4, HorseID))!;
  // Races at odd indexes have the distance of today's race: places 1, 9, 19 and 22. Of these only
  // 1 and 9 are starts, hence two runs at the distance, one won and one lost.
  const pastRuns = places.flatMap((place, i) => [
    `INSERT INTO Race (ID, RaceDateTime, RaceDistance) VALUES
      (${i + 1}, '2016-01-0${i + 1} 13:00:00', ${i % 2 ? RaceDistance : RaceDistance + 1})`,
    `INSERT INTO RaceHorse (RaceID, HorseID, FinishPlace) VALUES (${i + 1}, ${HorseID}, ${place})`,
  ]);
  // Has to run before the made-up runs go in, because their race IDs, 1 to 8, are below firstRace
  // too.
  const forget = `DELETE FROM RaceHorse WHERE HorseID = ${HorseID} AND RaceID < ${firstRace}`;
  const read = (db: Db) => horses.getHorseDetailHeader(db, firstRace + 4, HorseID);
  expect(await after([forget, ...pastRuns], read)).toMatchObject({
    HorseFirstPosCount: 2,
    HorseSecondPosCount: 1,
    HorseThirdPosCount: 0,
    HorseLoseCount: 2,
    HorseRaceCount: 5,
    HorseDistanceFirstPosCount: 1,
    HorseDistanceLoseCount: 1,
    HorseDistanceRaceCount: 2,
    JockeyWeightDifferent: '+0',
  });
  // Without an earlier start there is no jockey weight to compare with, so the text is -- and not
  // +0.
  expect(await after([forget], read)).toMatchObject({ HorseRaceCount: 0, JockeyWeightDifferent: '--' });
});

it('counts a race as soon as it is over, unless its day is hidden', async () => {
  const { HorseID } = (await getRaceCard(db, firstRace + 4))!.HorseList[0]!;
  const won = `UPDATE RaceHorse SET FinishPlace = 1 WHERE RaceID = ${firstRace + 4} AND HorseID = ${HorseID}`;
  const forget = `DELETE FROM RaceHorse WHERE HorseID = ${HorseID} AND RaceID < ${firstRace}`;
  const { RaceDate } = (await horses.getHorseDetailHeader(db, firstRace + 4, HorseID))!;
  // The win is in the race of the header itself, whose time the record includes. It is the only
  // start left, so the count is 1, or 0 when that day is hidden.
  const startsOf = async (hiddenDay: string | null) =>
    (
      await after([forget, won], (db) =>
        horses.getHorseDetailHeader({ ...db, hiddenDay }, firstRace + 4, HorseID),
      )
    )?.HorseRaceCount;
  expect([await startsOf(null), await startsOf(RaceDate)]).toEqual([1, 0]);
});

it('says of a horse in its last race that none is to come, but not while it is entered or runs today', async () => {
  const { HorseID } = (await getRaceCard(db, firstRace + 4))!.HorseList[0]!;
  // The highest race ID below today's card serves as the latest former race, and the header is
  // read for that one.
  const last = await valueOf<number>(
    db,
    `SELECT MAX(RaceID) FROM RaceHorse WHERE HorseID = ${HorseID} AND RaceID < ${firstRace}`,
  );
  const [today, entry] = [
    await valueOf<string>(db, 'SELECT DATE(MAX(RaceDateTime)) FROM Race'),
    await valueOf<number>(db, 'SELECT MAX(ID) FROM Entry'),
  ];
  const forget = `DELETE FROM EntryHorse WHERE HorseID = ${HorseID}`;
  const withdraw = `DELETE FROM RaceHorse WHERE HorseID = ${HorseID} AND RaceID >= ${firstRace}`;
  const enter = `INSERT INTO EntryHorse (ID, EntryID, HorseID) VALUES (-1, ${entry}, ${HorseID})`;
  const replace = `INSERT INTO RaceHorseReplaced (ID, RaceID, HorseID, HorseNum) VALUES (-1, ${firstRace + 4}, ${HorseID}, 1)`;
  const nextCard = `INSERT INTO Race (ID, RaceDateTime) VALUES (-1, '2100-01-01 13:00:00')`;
  // Each call starts again from the untouched sample, so every case has to list all the statements
  // it needs.
  const isOver = async (...statements: string[]) =>
    (await after(statements, (db) => horses.getHorseDetailHeader(db, last, HorseID)))?.NoComingRace;
  setRaceNow(`${today} 12:00:00`);
  // With neither a run today nor an entry nothing is to come. Each of the next three cases leaves
  // one reason to expect the horse: an entry, a number given to another, or its run today.
  expect(await isOver(forget, withdraw)).toBe(1);
  expect(await isOver(forget, withdraw, enter)).toBe(0);
  expect(await isOver(forget, withdraw, replace)).toBe(0);
  expect(await isOver(forget, nextCard)).toBe(0);
  // Until the next card is out, the last one is still read.
  setRaceNow('2099-01-01 12:00:00');
  // The current day is the earlier of the clock's day and that of the latest race. In 2099 it
  // stays at the sample's last meeting, where the horse still runs, until a race in 2100 moves it
  // on to 2099-01-01.
  expect([await isOver(forget), await isOver(forget, nextCard)]).toEqual([0, 1]);
});

it('rates a horse in a former race as it is rated now, against its last race', async () => {
  const { HorseID } = (await getRaceCard(db, firstRace + 4))!.HorseList[0]!;
  const runs = `SELECT RaceID FROM RaceHorse WHERE HorseID = ${HorseID} AND RaceID < ${firstRace}`;
  const [before, last] = [
    await valueOf<number>(db, `${runs} ORDER BY RaceID DESC LIMIT 1 OFFSET 1`),
    await valueOf<number>(db, `${runs} ORDER BY RaceID DESC LIMIT 1`),
  ];
  // All runs are rated 60, then the last one 62, while the horse itself now stands at 59. The
  // three numbers differ, so each result shows which two were compared.
  const rated = [
    `UPDATE RaceHorse SET HorseRating = 60, Scratched = 0, FinishPlace = 4 WHERE HorseID = ${HorseID}`,
    `UPDATE RaceHorse SET HorseRating = 62 WHERE HorseID = ${HorseID} AND RaceID = ${last}`,
    `UPDATE Horse SET HorseRating = 59 WHERE ID = ${HorseID}`,
  ];
  const withdraw = [
    `DELETE FROM EntryHorse WHERE HorseID = ${HorseID}`,
    `DELETE FROM RaceHorse WHERE HorseID = ${HorseID} AND RaceID >= ${firstRace}`,
  ];
  const ratingIn = async (race: number, ...statements: string[]) => {
    const horse = await after(statements, (db) => horses.getHorseDetailHeader(db, race, HorseID));
    return [horse!.DisplayHorseRating, horse!.RatingChange, horse!.RatingTrend];
  };
  // At the first minute of the race day, today's race is not past but the two former ones are, so
  // only those two get the present rating.
  setRaceNow(`${await valueOf<string>(db, 'SELECT DATE(MAX(RaceDateTime)) FROM Race')} 00:00:00`);
  // The card's own comparison: 60 in this race against 62 in the last one.
  expect(await ratingIn(firstRace + 4, ...rated)).toEqual(['60', '-2', -1]);
  // Both former races show 59 - 62 = -3, even the one before last, because the horse's present
  // rating replaces that of the race. Taking the horse out of today's race and its entries changes
  // nothing.
  for (const race of [last, before]) {
    expect(await ratingIn(race, ...rated)).toEqual(['59', '-3', -1]);
    expect(await ratingIn(race, ...rated, ...withdraw)).toEqual(['59', '-3', -1]);
  }
});

it('finds every row of the page by an index', async () => {
  const statements: Parameters<Sql['executeSql']>[] = [];
  // Notes each statement with its parameters and passes it on, so the header is built from real
  // rows while its SQL is collected.
  const executeSql: Sql['executeSql'] = (...statement) => {
    statements.push(statement);
    return db.executeSql(...statement);
  };
  const { HorseID } = (await getRaceCard(db, firstRace + 4))!.HorseList[0]!;
  await horses.getHorseDetailHeader({ ...db, executeSql }, firstRace + 4, HorseID);
  await horses.getEntryHorseDetailHeader({ ...db, executeSql }, 1, HorseID);
  // A plan line such as "SCAN Horse" fails the test, while "SCAN Run" passes. The plans are asked
  // of db itself, so they do not add to the list being walked.
  for (const [sql, params] of statements) {
    const plan = await getRows<{ detail: string }>(db, `EXPLAIN QUERY PLAN ${sql}`, params);
    // Only what the statement itself has gathered is read from end to end, and the few horses that were replaced.
    const scans = plan.filter(({ detail }) => /^SCAN (?!Run$|RaceHorseReplaced$|\(subquery)/.test(detail));
    // The SQL goes along as the message, so that a failure shows which statement scans.
    expect(scans, sql).toEqual([]);
  }
});

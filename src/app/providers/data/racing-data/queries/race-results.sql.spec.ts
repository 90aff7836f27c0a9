/*
 * Checks results, sectional times, comments and incident reports of one race built by hand. The
 * rows are inserted once, before the tests, with IDs from 990001 up, and every test only reads
 * them. The same five runners serve most tests, so a changed value in RUNNERS can alter several
 * expectations.
 */
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import { setLanguage } from '#app/util/constants/run-time-values';
import { openSampleDb, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import {
  getRaceHistoryResult,
  getRaceHistoryRunComments,
  getRaceIncidentReport,
  getSectionalTime,
} from './race-results';

/**
 * The race under test is the latest by date, 18 January; the winner's earlier start is on the 4th,
 * and the void race lies between them on the 11th.
 */
const [RACE, EARLIER, VOID] = [990_001, 990_002, 990_003];
type Row = Record<string, string | number | null>;

/** By saddle number. */
const RUNNERS: Row[] = [
  { FinishPlace: 22, Scratched: 1 },
  {
    ...{ FinishPlace: 1, Weight: 126, HorseWeight: 1040, HorseRating: 60, HorseGear: 'B/TT', Draw: 5 },
    ...{ RunOrder1: 8, RunOrder2: 7, RunOrder3: 3, RunOrder4: 1, LoseLength: 0 },
    ...{ SelfSectionTime1: 1300, SelfSectionTime2: 2300, SelfSectionTime3: 2310, SelfSectionTime4: 2250 },
    ...{ SelfCumulativeTime3: 6910, SelfCumulativeTime4: 9160, RaceHorseFastestLastSection: 1 },
    ...{ WinningOdds: 48, Last5MinWinningOdds: 100, RunCommentsMsgID: 9_999_991 },
  },
  { FinishPlace: 16, RunOrder1: 1, SelfSectionTime1: -1, RaceIncidentMsgID: 9_999_992 },
  {
    ...{ FinishPlace: 3, LoseLength: 125, HorseGear: null, SelfSectionTime1: 1290, SelfSectionTime2: 2320 },
    ...{ SelfSectionTime3: 2320, SelfSectionTime4: 2260, SelfCumulativeTime4: 9190 },
  },
  { FinishPlace: 1, SelfSectionTime1: -1 },
];

let db: SampleDb;
beforeAll(async () => {
  db = await openSampleDb();
  // Column names, placeholders and values all come from the same object, so their order agrees.
  const insert = (table: string, row: Row) => ({
    sql: `INSERT INTO ${table} (${Object.keys(row).join()}) VALUES (${Object.keys(row).fill('?').join()})`,
    params: Object.values(row),
  });
  const race = (ID: number, RaceDateTime: string, Censored = 0) =>
    insert('Race', { ID, RaceDateTime, RaceNum: 1, Censored });
  // Runner i gets saddle number i + 1 and horse RACE + i + 1, so the winner with number 2 is horse
  // RACE + 2. Its withdrawn start is later than its real one: were it taken as the last start, the
  // weight would differ by 126 - 99 = 27 instead of 3.
  await db.batch([
    insert('Message', { ID: 9_999_991, ZH_TW: '直路上衝刺', EN: 'Quickened' }),
    insert('Message', { ID: 9_999_992, ZH_TW: '「馬」受阻', EN: 'Hampered' }),
    race(EARLIER, '2026-01-04 13:00:00'),
    race(VOID, '2026-01-11 13:00:00', 1),
    race(RACE, '2026-01-18 13:00:00'),
    ...RUNNERS.map((run, i) =>
      insert('RaceHorse', { ID: RACE + i, RaceID: RACE, HorseID: RACE + i + 1, HorseNum: i + 1, ...run }),
    ),
    // a reserve that was not needed
    insert('RaceHorse', { ID: 990_010, RaceID: RACE, HorseID: 1, HorseNum: -1 }),
    // the winner's last start, and a race since then from which it was withdrawn
    insert('RaceHorse', { ID: 990_011, RaceID: EARLIER, HorseID: RACE + 2, HorseNum: 1, FinishPlace: 4, Weight: 123, HorseWeight: 1052, HorseRating: 62 }), // prettier-ignore
    insert('RaceHorse', { ID: 990_012, RaceID: VOID, HorseID: RACE + 2, HorseNum: 1, FinishPlace: 22, Scratched: 1, Weight: 99 }), // prettier-ignore
    insert('HorsePreferences', { ID: 1, RaceID: RACE, HorseID: RACE + 2, Type: 0, Color: 5 }),
    insert('GeneralNotes', { ID: 1, Type: 0, TypeID: 990_011, RacingAlert: 1 }),
  ]);
});
afterAll(() => db.dispose());
afterEach(() => setLanguage('ZH_TW'));

it('lists the runners as they came home, the scratched last, without reserves', async () => {
  const runners = await getRaceHistoryResult(db, RACE);
  const lines = runners.map((run) => `${run.HorseNum}: ${run.isDeadHeat ? '=' : ''}${run.place}`);
  // Numbers 2 and 5 both have place 1, which makes a dead heat; number 3 did not finish and number
  // 1 was scratched.
  expect(lines).toEqual(['2: =1', '5: =1', '4: 3', '3: DNF', '1: WR']);
});

it('says of a run what a racing paper says', async () => {
  const [winner, , third] = await getRaceHistoryResult(db, RACE);
  // Differences are against the start of 4 January: 126 - 123 = +3, 1040 - 1052 = -12 and 60 - 62
  // = -2. The finish time is the last cumulative one, 9160 hundredths or 1.31.60, and odds are
  // stored in tenths, so 48 reads 4.8.
  expect(winner).toMatchObject({
    JockeyWeightDifferent: '+3',
    HorseWeightDifferent: '-12',
    RatingChange: '-2',
    HorseGearList: ['B', 'TT'],
    RunOrderList: ['8', '7', '3', '1'],
    FormattedLoseLength: '',
    FormattedFinishTime: '1.31.60',
    FormattedFinalSectionTime: '22.50',
    FormattedWinningOdds: '4.8',
    WinningOddsColour: 3,
    RunCommentsMsg: '直路上衝刺',
    RaceIncidentMsg: null,
    HasRacingAlert: 1,
    Color: 5,
  });
  // The losing distance is kept in hundredths of a length: 125 is 1¼. Missing gear gives an empty
  // list, not null.
  expect(third).toMatchObject({
    FormattedLoseLength: '1¼',
    HorseGearList: [],
    HasRacingAlert: 0,
    Color: null,
  });
});

it('knows who was the fastest in each section', async () => {
  const runners = await getSectionalTime(db, RACE);
  // Number 4 leads the first section with 1290 against 1300; number 2 takes the others with 2300,
  // 2310 and 2250. A time of -1 means none and must not win as the smallest.
  expect(runners.map((run) => [run.HorseNum, run.fastestSections])).toEqual([
    [2, [2, 3, 4]],
    [5, []],
    [4, [1]],
    [3, []],
    [1, []],
  ]);
  expect(runners[0]).toMatchObject({ FormattedSectionTime4: '22.50', FormattedSectionTime5: null });
  expect(runners[1]).toMatchObject({ FormattedSectionTime1: '', RunOrderList: [] });
});

it('has comments of all, and incidents only of those that had one', async () => {
  setLanguage('EN');
  const comments = await getRaceHistoryRunComments(db, RACE);
  // The comments come in finishing order, so the winner's is first, and runners without one keep
  // their place with null.
  expect(comments.map((run) => run.RunCommentsMsg)).toEqual(['Quickened', null, null, null, null]);
  const incidents = await getRaceIncidentReport(db, RACE);
  expect(incidents.map((run) => [run.HorseNum, run.RaceIncidentMsg])).toEqual([[3, 'Hampered']]);
});

it('gives nobody a place in a void race', async () => {
  // The limit on the ID skips the void race inserted above, which has one runner only, and picks
  // one from the sample itself.
  const race = await valueOf<number>(db, 'SELECT MAX(ID) FROM Race WHERE Censored = 1 AND ID < 990000');
  const runners = await getRaceHistoryResult(db, race);
  expect(runners.length).toBeGreaterThan(4);
  // The set shrinks to a single entry only if every runner has the same place and outcome.
  expect(new Set(runners.map((run) => run.place + run.outcome))).toEqual(new Set(['VOIDraceCancelled']));
});

/*
 * Checks the form records of a horse against six made-up races, from the rows inserted into a
 * sample database to the texts that are shown. The database is opened and filled once for the
 * whole run, so the tests share its rows and only read them. The clock is set before each test,
 * because it decides which races are over, and the clock and the language are set back after each
 * one.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, it } from 'vitest';
import { setLanguage } from '#app/util/constants/run-time-values';
import { setRaceNow } from '#app/util/helpers/clock';
import { openSampleDb, type SampleDb } from '#app/providers/data/testing/sample-db';
import { getFormRecords, getHorseFormRecords } from './past-races';

/**
 * OTHER gets a run but no row in `Horse`, so its name is missing and shows as an empty text among
 * the first three.
 */
const [HORSE, RIVAL, OTHER] = [99_901, 99_902, 99_903];

type Row = Record<string, string | number | null>;

/** Its races, newest first. What a row does not name is as in an ordinary race over 1200 metres. */
const RACES: { race: Row; run: Row }[] = [
  { race: { RaceDateTime: '2026-02-20 13:30:00' }, run: { FinishPlace: null } },
  { race: { RaceDateTime: '2026-02-10 13:30:00' }, run: { HorseNum: -1, FinishPlace: null } },
  {
    race: {
      RaceDateTime: '2026-02-04 19:15:00',
      RaceCourse: 1,
      RaceDistance: 9,
      ...{ SectionTime1: 2400, SectionTime2: 2300, SectionTime3: 2350, CumulativeTime3: 7050 },
    },
    run: {
      ...{ FinishPlace: 1, HorseRating: 60, Weight: 125, HorseWeight: 1100, HorseGear: 'B/TT/H-/SR' },
      ...{
        SelfSectionTime1: 2410,
        SelfSectionTime2: 2310,
        SelfSectionTime3: 2330,
        SelfCumulativeTime3: 7050,
      },
      ...{ RunOrder1: 4, RunOrder2: 3, RunOrder3: 1, LoseLength: 0 },
      ...{ PrevNightWinningOdds: 120, Last5MinWinningOdds: 100, WinningOdds: 48 },
    },
  },
  { race: { RaceDateTime: '2026-01-20 13:30:00' }, run: { FinishPlace: 22, Scratched: 1, Weight: 110 } },
  {
    race: { RaceDateTime: '2026-01-12 13:30:00', Censored: 1 },
    run: { FinishPlace: 21, HorseRating: 62, Weight: 128, HorseWeight: 1090 },
  },
  {
    race: { RaceDateTime: '2026-01-05 13:30:00' },
    run: { FinishPlace: 16, SelfSectionTime1: -1, HorseRating: 65 },
  },
];

let db: SampleDb;
beforeAll(async () => {
  db = await openSampleDb();
  // Columns, question marks and values all come from the same object in the same order: `{ ID: 1,
  // Key: 3 }` becomes `(ID,Key) VALUES (?,?)` with 1 and 3.
  const insert = (table: string, row: Row) => ({
    sql: `INSERT INTO ${table} (${Object.keys(row).join()}) VALUES (${Object.keys(row).fill('?').join()})`,
    params: Object.values(row),
  });
  // A race and the horse's run in it share the ID i + 1, so 3 is both the win of 4 February and
  // its `RaceHorseID`. The preference refers to the race, the note to the run. What `RACES` names
  // is spread last and replaces the defaults.
  await db.batch([
    insert('Message', { ID: 9_999_991, ZH_TW: '<b>對手</b>', EN: 'Rival' }),
    insert('Horse', { ID: HORSE }),
    insert('Horse', { ID: RIVAL, HorseNameMsgID: 9_999_991 }),
    insert('BarrierTrial', { ID: 99_901, TrialDate: '2026-01-30 06:00:00' }),
    insert('BarrierTrialHorse', { BarrierTrialID: 99_901, HorseID: HORSE }),
    ...RACES.flatMap(({ race, run }, i) => [
      insert('Race', { ID: i + 1, RaceNum: 1, RaceCourse: 0, Track: 1, RaceDistance: 1, Season: 10, TrackCondition: 2, ...race }), // prettier-ignore
      insert('RaceHorse', { ID: i + 1, RaceID: i + 1, HorseID: HORSE, HorseNum: 1, ...run }),
    ]),
    insert('RaceHorse', { ID: 7, RaceID: 3, HorseID: RIVAL, HorseNum: 2, FinishPlace: 1 }),
    insert('RaceHorse', { ID: 8, RaceID: 3, HorseID: OTHER, HorseNum: 3, FinishPlace: 3 }),
    insert('HorsePreferences', { ID: 1, RaceID: 3, HorseID: HORSE, Type: 0, Color: 5 }),
    insert('NewUserNotes', { ID: 1, KeyType: 0, Key: 3 }),
  ]);
});
afterAll(() => db.dispose());
beforeEach(() => setRaceNow('2026-02-20 12:00:00'));
// Without this the English chosen in one test would carry over into the next ones.
afterEach(() => {
  setRaceNow();
  setLanguage('ZH_TW');
});

// Two of the six are missing: race 1 starts at 13:30, after the clock's 12:00, and has no result,
// and in race 2 the horse has the number -1.
it('lists what is over, newest first, also races without a run of the horse', async () => {
  const records = await getHorseFormRecords(db, HORSE);
  expect(records.map((row) => [row.RaceID, row.FinishPlace, row.scratchedReason])).toEqual([
    [3, 1, ''],
    [4, 22, 'WR'],
    [5, 21, 'VOID'],
    [6, 16, 'DNF'],
  ]);
});

// Odds are stored in tenths, so 48 reads 4.8, and times in hundredths of a second, so 7050 reads
// 1.10.50. The horse and its rival both finished first, hence the two dead heats, and the tags in
// the rival's name come out escaped.
it('says of a run what a racing paper says', async () => {
  const [win] = await getHorseFormRecords(db, HORSE);
  expect(win).toMatchObject({
    raceDateTimeDisplayed: '04/02/26',
    isNightRace: true,
    trackDisplayed: 'HappyValleyTurfTrack',
    DisplayRaceDistance: '1200',
    TrackConditionEN: 'G',
    SeasonDisplay: 'RaceSeason_Y2025_26',
    alHorseGear: ['B', 'TT', 'H-', 'SR'],
    progressiveOdds: ['12', '10', '4.8'],
    computedWinningOddsColour: 3,
    finishTime: '1.10.50',
    lastSectionTimeDisplayed: '23.50',
    selfSectionTimeList: ['24.10', '23.10', '23.30'],
    lastRunningPosition: 1,
    displayTopThreeHorses: ['&#9650;', '&#60;b&#62;對手&#60;/b&#62;', ''],
    displayDeadHeat: [true, true, false],
    HasUserNotes: true,
    HorsePrefColor: 5,
  });
});

it('names horses in the language that was chosen last', async () => {
  setLanguage('EN');
  const [win] = await getHorseFormRecords(db, HORSE);
  expect(win!.displayTopThreeHorses).toContain('Rival');
});

it('compares a run with the last one that the horse started in', async () => {
  const records = await getHorseFormRecords(db, HORSE);
  const changes = records.map((row) => [
    row.DaysBetweenPreviousRaceDate,
    row.daysBetweenFirstWorkoutDate,
    row.RatingChange,
    row.JockeyWeightDifferent,
    row.horseWeightChanged,
  ]);
  // Measured against the void race of 12 January, past the withdrawal of the 20th: 23 days, rating
  // 60 after 62, 125 after 128 carried, body weight 1100 after 1090. The trial of 30 January was 5
  // days earlier.
  expect(changes[0]).toEqual([23, 5, '-2', '-3', '+10']);
  // The oldest run has none before it, and the only trial came after it.
  expect(changes.at(-1)).toEqual([0, -1, '', '', '']);
});

it('says the same of a single run as of all of its horse', async () => {
  const records = await getHorseFormRecords(db, HORSE);
  const [rival] = await getHorseFormRecords(db, RIVAL);
  // One of the runs is after a void race, which counts as a run, and a withdrawal, which does not.
  expect(await getFormRecords(db, [rival!.RaceHorseID, 3])).toEqual([records[0], rival]);
  // The first run of a horse finds no earlier one to load, and must still come out as in the full
  // list.
  expect(await getFormRecords(db, [6])).toEqual([records[3]]);
  expect(await getFormRecords(db, [])).toEqual([]);
});

it('has nothing to say of a horse that never ran', async () => {
  expect(await getHorseFormRecords(db, -5)).toEqual([]);
});

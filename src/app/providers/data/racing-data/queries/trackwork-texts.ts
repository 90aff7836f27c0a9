/*
 * Turns rows of trackwork into what the app shows. RUN_OF_WORK wraps a statement that selects
 * trackwork and joins the race or trial behind it; describe then takes those rows, looks up names
 * in the current language and formats times, badge, gear and running positions. Names in the
 * records are Chinese and serve as the keys of the lookups, so the comparisons and searches here
 * use the recorded name, not the translated one.
 */
import { type Trackwork } from '#app/model/trackwork';
import { LANG_NAME } from '#app/util/constants/run-time-values';
import { WorkoutTrackName } from '#app/util/enums/trackwork';
import { Util } from '#app/util/util';
import { type Db, getRows } from '#app/providers/data/connection/query';
import { getDisplayRunOrder } from './form-records';
import { isKnown } from './known-results';

/**
 * The keys of Trackwork that begin with "Formatted". describe adds them, so a row of the statement
 * goes without.
 */
type Formatted = Extract<keyof Trackwork, `Formatted${string}`>;

/** What the statement below gives. */
export interface TrackworkRow extends Omit<
  Trackwork,
  Formatted | 'HorseGearList' | 'TrialRunOrderFull' | 'raceCourseDisplayed' | 'StableRider'
> {
  /** Who trains the horse now, as the records would say it. */
  TrainerOfHorse: string | null;
  /**
   * A number, as SQLite gives it; badgeOf makes it a boolean. Null when no trial is joined.
   */
  TrialIsAllWeather: number | null;
  RaceTrack: number | null;
  RaceDistance: number | null;
  /**
   * Gear codes between slashes: '/B/TT/' becomes the list B, TT, as the empty parts at both ends
   * are dropped.
   */
  HorseGearMatch: string | null;
  TrialRunOrder1: number | null;
  TrialRunOrder2: number | null;
  TrialRunOrder3: number | null;
  TrialRunOrder4: number | null;
  BarrierTrialFinishTime: number | null;
}

/** The trackwork of a statement with the race or the barrier trial that each one was. */
export const RUN_OF_WORK = (db: Db, trackwork: string) => `
  SELECT Work.*, Trial.TrackCondition AS TrialTrackCondition, Censored,
    Trial.IsAllWeather AS TrialIsAllWeather, Race.Track AS RaceTrack, Race.RaceDistance,
    ${[1, 2, 3, 4].map((call) => `Trialled.RunOrder${call} AS TrialRunOrder${call}`).join(', ')},
    Trialled.FinishTime AS BarrierTrialFinishTime,
    (SELECT ZH_TW FROM Horse JOIN Trainer ON Trainer.ID = TrainerID JOIN Message ON Message.ID = TrainerNameMsgID
      WHERE Horse.ID = Work.HorseID) AS TrainerOfHorse,
    coalesce(Trialled.FinishPlace, iif(${isKnown(db)}, Ran.FinishPlace, NULL)) AS FinishPlace
  FROM (${trackwork}) AS Work
  LEFT JOIN BarrierTrial AS Trial ON Trial.ID = Work.BarrierTrialID
  LEFT JOIN BarrierTrialHorse AS Trialled ON Trialled.BarrierTrialID = Trial.ID AND Trialled.HorseID = Work.HorseID
  LEFT JOIN Race ON Race.ID = Work.RaceID
  LEFT JOIN RaceHorse AS Ran ON Ran.RaceID = Race.ID AND Ran.HorseID = Work.HorseID
  ORDER BY WorkoutDate, Work.ID`;

/** With the names of people, horses and tracks in the app's language: the records come in Chinese. */
export async function describe(db: Db, rows: readonly TrackworkRow[]): Promise<Trackwork[]> {
  // In ZH_TW the recorded names can stand as they are, so neither lookup runs and both maps stay
  // undefined.
  const [riders, horses] = LANG_NAME === 'ZH_TW' ? [] : await Promise.all([ridersIn(db), matesIn(db, rows)]);
  // A name that the map doesn't have is shown as recorded, and null stays null.
  const horseOf = (known: string | null) => (known && horses?.get(known)) ?? known;
  return rows.map((row) => {
    // Work without a track ID is looked up as 0. Where the enum has no name, the recorded text of
    // the track remains.
    const track = WorkoutTrackName[row.WorkoutTrackID ?? 0];
    const rider = riders?.get(row.JockeyName ?? '');
    // Other kinds of work get an empty text, because their time columns can hold something else:
    // for the race of today, getRaceOfToday puts the race number into the cumulative time and the
    // metres into the first section.
    const time = (hundredths: number | null) =>
      row.WorkoutDisplayType === 'Gallop' ? Util.convertTime(hundredths) : '';
    // The row has to be spread first, so that the translated names below replace the recorded
    // ones.
    return {
      ...row,
      raceCourseDisplayed: badgeOf(row),
      WorkoutTrack: track ? db.translator.instant(track) : row.WorkoutTrack,
      JockeyName: rider?.Name ?? row.JockeyName,
      JockeyAbbrName: rider?.Short ?? row.JockeyAbbrName,
      StableRider: stableRiderOf(row),
      HorseAcc1: horseOf(row.HorseAcc1),
      HorseAcc2: horseOf(row.HorseAcc2),
      HorseGearList: row.HorseGearMatch?.split('/').filter(Boolean) ?? [],
      FormattedTrackworkSectionTime1: time(row.TrackworkSectionTime1),
      FormattedTrackworkSectionTime2: time(row.TrackworkSectionTime2),
      FormattedTrackworkSectionTime3: time(row.TrackworkSectionTime3),
      FormattedTrackworkSectionTime4: time(row.TrackworkSectionTime4),
      FormattedTrackworkCumulativeTime: time(row.TrackworkCumulativeTime),
      TrialRunOrderFull: getDisplayRunOrder({
        RunOrder1: row.TrialRunOrder1,
        RunOrder2: row.TrialRunOrder2,
        RunOrder3: row.TrialRunOrder3,
        RunOrder4: row.TrialRunOrder4,
      }),
      FormattedBarrierTrialFinishTime: Util.convertTime(row.BarrierTrialFinishTime),
    };
  });
}

/** The badge that the race or the trial has everywhere. */
function badgeOf({ RaceCourse, RaceTrack, RaceDistance, TrialDistance, TrialIsAllWeather }: TrackworkRow) {
  if (RaceCourse === null) return null;
  // The distance tells which join found something: a race has RaceDistance, a trial TrialDistance.
  // Work with neither, such as a gallop, gets no badge.
  if (RaceDistance !== null) return Util.getRaceCourseDisplayed(RaceCourse, RaceTrack, RaceDistance);
  if (TrialDistance === null) return null;
  return Util.getRaceCourseDisplayed(RaceCourse, null, TrialDistance, true, !!TrialIsAllWeather);
}

/**
 * Both a key of WORK_RIDERS and the value that stableRiderOf compares with, so the two must stay
 * the same text.
 */
const ASSISTANT_TRAINER = '副練馬師';
/** Whoever of the stable rode, as the records say it; long and short. */
const WORK_RIDERS = {
  助手: ['workRider', 'workRiderShort'],
  [ASSISTANT_TRAINER]: ['calendarPopOverCurrentAssistantTrainer', 'assistantTrainerShort'],
} as const;

function stableRiderOf({ JockeyName, TrainerOfHorse }: TrackworkRow): Trackwork['StableRider'] {
  if (JockeyName === ASSISTANT_TRAINER) return 'assistant';
  // The first check matters when both names are null: they would be equal, and work without a
  // rider would count as ridden by the trainer.
  return JockeyName && JockeyName === TrainerOfHorse ? 'trainer' : null;
}

interface Rider {
  Name: string;
  Short: string | null;
}

/** By the whole name that stands in the records: one character can stand for a jockey and for a trainer. */
async function ridersIn(db: Db): Promise<Map<string, Rider>> {
  // Built at call time, as the language can change while the app runs. The abbreviation is joined
  // with LEFT JOIN, so a person without one still has a whole name, and describe then keeps the
  // recorded short name.
  const people = ['Jockey', 'Trainer'].map(
    (table) => `
    SELECT Whole.ZH_TW AS Known, Whole.${LANG_NAME} AS Name, Short.${LANG_NAME} AS Short FROM ${table}
    JOIN Message Whole ON Whole.ID = ${table}NameMsgID LEFT JOIN Message Short ON Short.ID = ${table}NameAbbrMsgID`,
  );
  const riders = new Map<string, Rider>();
  for (const person of await getRows<Rider & { Known: string }>(db, people.join(' UNION ALL ')))
    riders.set(person.Known, person);
  // Set after the people of the database, so these entries win if a name occurs in both.
  for (const [known, [name, short]] of Object.entries(WORK_RIDERS))
    riders.set(known, { Name: db.translator.instant(name), Short: db.translator.instant(short) });
  return riders;
}

/** What the horses that worked along are called. */
async function matesIn(db: Db, rows: readonly TrackworkRow[]): Promise<Map<string, string>> {
  // Drops nulls and repeats: two works with the same companion bind its name once.
  const known = new Set(rows.flatMap((row) => [row.HorseAcc1, row.HorseAcc2]).filter(Boolean));
  // One placeholder for each name. Without names the list is empty, which SQLite accepts and
  // answers with no rows.
  const statement = `SELECT ZH_TW AS Known, ${LANG_NAME} AS Name FROM Horse JOIN Message ON Message.ID = HorseNameMsgID
    WHERE ZH_TW IN (${[...known].map(() => '?').join(', ')})`;
  const horses = await getRows<{ Known: string; Name: string }>(db, statement, [...known]);
  return new Map(horses.map(({ Known, Name }) => [Known, Name]));
}

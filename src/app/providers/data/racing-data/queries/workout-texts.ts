/*
 * Joins workouts to the race or barrier trial each one was, and turns the rows into objects ready
 * for display. RUN_OF_WORK wraps a statement that selects workouts; describe takes rows of its
 * shape, loads one map of names for all of them, then formats row by row without further queries.
 * The joins leave nulls where a workout has no race or trial, and the choice of badge rests on
 * them.
 */
import { type Workout } from '#app/model/workout';
import { LANG_NAME } from '#app/util/constants/run-time-values';
import { WorkoutTrackName } from '#app/util/enums/trackwork';
import { Util } from '#app/util/util';
import { type Db, getRows } from '#app/providers/data/connection/query';
import { getDisplayRunOrder } from './form-records';
import { isKnown } from './known-results';

/**
 * Keys are picked by prefix, so a new Formatted field of Workout is at once left out of WorkoutRow
 * and becomes the task of describe.
 */
type Formatted = Extract<keyof Workout, `Formatted${string}`>;

/** What the statement below gives. */
export interface WorkoutRow extends Omit<
  Workout,
  Formatted | 'HorseGearList' | 'TrialRunOrderFull' | 'raceCourseDisplayed' | 'StableRider'
> {
  /** Who trains the horse now, as the records would say it. */
  TrainerOfHorse: string | null;
  TrialIsAllWeather: number | null;
  RaceTrack: number | null;
  /**
   * Null when no race was joined; badgeOf tells a race from a trial by this.
   */
  RaceDistance: number | null;
  /**
   * Several codes in one text, parted by slashes; null gives an empty list.
   */
  HorseGearMatch: string | null;
  TrialRunOrder1: number | null;
  TrialRunOrder2: number | null;
  TrialRunOrder3: number | null;
  TrialRunOrder4: number | null;
  BarrierTrialFinishTime: number | null;
}

/** The workouts of a statement with the race or the barrier trial that each one was. */
export const RUN_OF_WORK = (db: Db, workouts: string) => `
  SELECT Work.*, Trial.TrackCondition AS TrialTrackCondition, Censored,
    Trial.IsAllWeather AS TrialIsAllWeather, Race.Track AS RaceTrack, Race.RaceDistance,
    ${[1, 2, 3, 4].map((call) => `Trialled.RunOrder${call} AS TrialRunOrder${call}`).join(', ')},
    Trialled.FinishTime AS BarrierTrialFinishTime,
    (SELECT ZH_TW FROM Horse JOIN Trainer ON Trainer.ID = TrainerID JOIN Message ON Message.ID = TrainerNameMsgID
      WHERE Horse.ID = Work.HorseID) AS TrainerOfHorse,
    coalesce(Trialled.FinishPlace, iif(${isKnown(db)}, Ran.FinishPlace, NULL)) AS FinishPlace
  FROM (${workouts}) AS Work
  LEFT JOIN BarrierTrial AS Trial ON Trial.ID = Work.BarrierTrialID
  LEFT JOIN BarrierTrialHorse AS Trialled ON Trialled.BarrierTrialID = Trial.ID AND Trialled.HorseID = Work.HorseID
  LEFT JOIN Race ON Race.ID = Work.RaceID
  LEFT JOIN RaceHorse AS Ran ON Ran.RaceID = Race.ID AND Ran.HorseID = Work.HorseID
  ORDER BY WorkoutDate, Work.ID`;

/** With the names of people, horses and tracks in the app's language: the records come in Chinese. */
export async function describe(db: Db, rows: readonly WorkoutRow[]): Promise<Workout[]> {
  const names = await namesIn(db, rows);
  // A name without a translation stays as recorded, and null stays null.
  const nameOf = (known: string | null) => (known && names.get(known)) ?? known;
  return rows.map((row) => {
    // Without an ID the lookup uses 0. A track that the enum doesn't list keeps the text of its
    // row.
    const track = WorkoutTrackName[row.WorkoutTrackID ?? 0];
    const time = (hundredths: number | null) =>
      row.WorkoutDisplayType === 'Gallop' ? Util.convertTime(hundredths) : '';
    // The row is spread first so that the translated names replace the recorded ones. The rider is
    // worked out from the untouched row, since that comparison needs the Chinese names.
    return {
      ...row,
      raceCourseDisplayed: badgeOf(row),
      WorkoutTrack: track ? db.translator.instant(track) : row.WorkoutTrack,
      JockeyName: nameOf(row.JockeyName),
      JockeyAbbrName: nameOf(row.JockeyAbbrName),
      StableRider: stableRiderOf(row),
      HorseAcc1: nameOf(row.HorseAcc1),
      HorseAcc2: nameOf(row.HorseAcc2),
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
function badgeOf({ RaceCourse, RaceTrack, RaceDistance, TrialDistance, TrialIsAllWeather }: WorkoutRow) {
  if (RaceCourse === null) return null;
  // A race goes before a trial, so the trial's distance counts only when no race distance is
  // there.
  if (RaceDistance !== null) return Util.getRaceCourseDisplayed(RaceCourse, RaceTrack, RaceDistance);
  if (TrialDistance === null) return null;
  return Util.getRaceCourseDisplayed(RaceCourse, null, TrialDistance, true, !!TrialIsAllWeather);
}

const ASSISTANT_TRAINER = '副練馬師';
/** Whoever of the stable rode, as the records say it, long and short. */
const WORK_RIDERS = {
  助手: 'workRider',
  助: 'workRiderShort',
  [ASSISTANT_TRAINER]: 'calendarPopOverCurrentAssistantTrainer',
  副練: 'assistantTrainerShort',
};

function stableRiderOf({ JockeyName, TrainerOfHorse }: WorkoutRow): Workout['StableRider'] {
  // Here the record holds a title instead of a name, so it can be tested without knowing the
  // person.
  if (JockeyName === ASSISTANT_TRAINER) return 'assistant';
  // The first check keeps a missing rider and a missing trainer, both null, from passing as equal.
  // As the trainer is the present one, a ride by an earlier trainer gives null.
  return JockeyName && JockeyName === TrainerOfHorse ? 'trainer' : null;
}

/** What those in the records are called, by the name that stands there. */
async function namesIn(db: Db, rows: readonly WorkoutRow[]): Promise<Map<string, string>> {
  const names = new Map<string, string>();
  // The recorded names already fit, so no query runs and describe falls back to them throughout.
  if (LANG_NAME === 'ZH_TW') return names;
  // A set, so that a horse that accompanied several workouts is bound only once.
  const horses = new Set(
    rows.flatMap((row) => [row.HorseAcc1, row.HorseAcc2]).filter((name) => name !== null),
  );
  // The language is a column name, which can't be bound as a parameter, so it is written into the
  // text. With no horses the list is an empty IN (), which SQLite accepts and which matches
  // nothing.
  const statement = `
    SELECT ZH_TW AS Known, ${LANG_NAME} AS Name FROM Jockey JOIN Message
      ON Message.ID IN (JockeyNameMsgID, JockeyNameAbbrMsgID)
    UNION SELECT ZH_TW, ${LANG_NAME} FROM Trainer JOIN Message ON Message.ID IN (TrainerNameMsgID, TrainerNameAbbrMsgID)
    UNION SELECT ZH_TW, ${LANG_NAME} FROM Horse JOIN Message ON Message.ID = HorseNameMsgID
      WHERE ZH_TW IN (${[...horses].map(() => '?').join(', ')})`;
  const people = await getRows<{ Known: string; Name: string }>(db, statement, [...horses]);
  for (const { Known, Name } of people) names.set(Known, Name);
  // Set after the people, so a title such as 助手 gets its own translation even if a name in the
  // tables reads the same.
  for (const [known, key] of Object.entries(WORK_RIDERS)) names.set(known, db.translator.instant(key));
  return names;
}

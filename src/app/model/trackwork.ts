import { type RaceCourseDisplayed } from './race-course-displayed';

/** One thing that a horse did on a day: the row of the database, with texts ready to show. */
export interface Trackwork {
  ID: number;
  HorseID: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  WorkoutDate: string;
  /** The name of a `WorkoutDisplayType`, which is also its translation key. */
  WorkoutDisplayType: string;
  WorkoutTypeID: number | null;
  /** A `WorkoutTrack`, and its name. */
  WorkoutTrackID: number | null;
  WorkoutTrack: string | null;
  /** Who rode it; null when that is not known. */
  JockeyName: string | null;
  JockeyAbbrName: string | null;
  /** Whether that was the horse's present trainer, or an assistant trainer, whom the records do not name. */
  StableRider: 'trainer' | 'assistant' | null;
  /** The horses that it galloped with. */
  HorseAcc1: string | null;
  HorseAcc2: string | null;
  HorseGearList: string[];
  /** 1 when it was withdrawn, and when it was reported for a foul. */
  Scratched: number;
  IsFoul: number;
  /** Of a race or trial; null for work at home. */
  RaceCourse: number | null;
  raceCourseDisplayed: RaceCourseDisplayed | null;
  FinishPlace: number | null;

  // a gallop: hundredths of a second, -1 or null where there is no such section
  TrackworkSectionTime1: number | null;
  TrackworkSectionTime2: number | null;
  TrackworkSectionTime3: number | null;
  TrackworkSectionTime4: number | null;
  /** The whole gallop; of a race its number on the day. */
  TrackworkCumulativeTime: number | null;
  FormattedTrackworkSectionTime1: string;
  FormattedTrackworkSectionTime2: string;
  FormattedTrackworkSectionTime3: string;
  FormattedTrackworkSectionTime4: string;
  FormattedTrackworkCumulativeTime: string;

  // a barrier trial
  BarrierTrialID: number | null;
  BatchNo: number | null;
  /** The English name of the course, which is part of the film's address. */
  BtRaceCourse: string | null;
  /** Metres. */
  TrialDistance: number | null;
  /** Index into `TrackConditionWithoutTrack`. */
  TrialTrackCondition: number | null;
  TrialRunOrderFull: string;
  FormattedBarrierTrialFinishTime: string;

  // a race; its distance in metres is the first section time
  RaceID: number | null;
  /** Above 0 for a voided race. */
  Censored: number | null;
}

/** Positions at the calls of a barrier trial or a race; -1 where there is no call. */
export type TrackworkRunOrders = Partial<
  Record<`TrialRunOrder${1 | 2 | 3 | 4}` | `RaceRunOrder${1 | 2 | 3 | 4 | 5 | 6}`, number | null>
>;

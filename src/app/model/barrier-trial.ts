import { type OverseasFormRecord } from './overseas-record';
import { type RaceCourseDisplayed } from './race-course-displayed';

/** A horse's result in a barrier trial. */
export interface BarrierTrialRecord {
  BarrierTrialID: number;
  /** The horse's entry in that trial: the key of the user's notes on it. */
  RaceHorseID: number;
  HorseID: number;
  HorseName: string;
  HorseCode: string;
  /** From 1. */
  BatchNo: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  TrialDate: string;
  DisplayTrialDate: string;
  DisplayTrialDateMobile: string;
  /** From the trial to the race that the page is about. */
  DaysToNextRace?: number;
  RaceCourse: number;
  /** Metres. */
  Distance: number;
  IsAllWeather: number;
  raceCourseDisplayed: RaceCourseDisplayed;
  /** Translation key. */
  TrackType: string;
  /** Index into `TrackConditionWithoutTrack`. */
  TrackCondition: number;
  Draw: number | null;
  JockeyName: string;
  TrainerName: string;
  /** Codes in the stored order; "-" marks gear that was taken off. */
  horseGearList: string[];
  /** 1 when it was entered and did not start. */
  Scratched: number;
  /** 0 to be repeated, 1 passed, 2 failed. */
  ResultType: number | null;
  FinishPlace: number | null;
  /** That ran in the batch. */
  TotalHorses: number;
  DisplayRunOrderExceptLast: string;
  DisplayLastRunOrder?: string;
  /** Markup. */
  DisplayLoseLength: string;
  DisplayFinishTime: string;
  DisplayCumulativeTimeFull: string;
  DisplayLastSectionTime: string;
  DisplayFirstFinishTime: string;
  /** Markup; a triangle stands for the horse itself. */
  DisplayTopThreeHorses: string[];
  /** Whether that finisher shared the place. */
  displayDeadHeat: boolean[];
  RunComment: string;
  VideoUrl: string | null;
  /** Whether there are records of races to open. */
  HasRace: boolean;
  /** The latest race it was entered in: its page opens with it. Null without one. */
  LatestRaceID: number | null;
  HorseRating: number;
  LowestRating: number;
  HighestRating: number;
  RaceColour: string | null;
  /** 1 when the user has set one on the horse. */
  HasRacingAlert: number;
  /** Races abroad that a list shows with this trial. */
  overseasRecords?: OverseasFormRecord[];
}

/** A day with trials at one course. */
export interface BarrierTrialDay {
  /** YYYY-MM-DD */
  TrialDate: string;
  RaceCourse: number;
}

/** One batch of a trial day. */
export interface BarrierTrialBatch {
  BarrierTrialID: number;
  BatchNo: number;
  TrialDate: string;
  RaceCourse: number;
  Distance: number;
  IsAllWeather: number;
  TrackCondition: number;
  /** Hundredths of a second; not above 0 when there is no such section. */
  SectionTime3: number | null;
  SectionTime4: number | null;
  FormattedSectionTime1: string;
  FormattedSectionTime2: string;
  FormattedSectionTime3: string;
  FormattedSectionTime4: string;
  VideoUrl: string | null;
  BarrierTrialList: BarrierTrialRecord[];
}

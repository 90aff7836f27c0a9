import { type RaceCourseDisplayed } from './race-course-displayed';

/** One past race of a horse: the row of the query, with texts ready to show. */
export interface HorseFormRecord {
  RaceID: number;
  /** The horse's entry in that race: the key of the user's notes on it. */
  RaceHorseID: number;
  HorseID: number;
  HorseName: string;
  HorseCode: string;

  // the race
  /** "YYYY-MM-DD HH:mm:ss" */
  RaceDateTime: string;
  raceDateTimeDisplayed: string;
  /** Day and month. */
  raceDateTimeDDMMDisplayed: string;
  RaceNum: number;
  SeasonRaceNum: number;
  /** Above 0 for a voided race. */
  Censored: number;
  classDisplayed: string;
  /** A `RaceClass`. */
  Class: number;
  /** A `RaceDistance`. */
  RaceDistance: number;
  DisplayRaceDistance: string;
  RaceCourse: number;
  raceCourseDisplayed: RaceCourseDisplayed;
  /** Translation keys of course and track, of the going, and of the season. */
  trackDisplayed: string;
  trackConditionDisplayed: string;
  SeasonDisplay: string;
  TrackCondition: number;
  /** As "GF" or "Dirt-FT". */
  TrackConditionEN: string;
  isNightRace: boolean;
  /** A film or page of it, or empty. */
  VideoUrl: string;
  FinishPhoto: string | null;

  // the horse in it
  JockeyID: number;
  JockeyName: string;
  TrainerName: string;
  Weight: number;
  /** What the jockey's claim takes off. */
  Allowance: number;
  /** As "+3", or empty. */
  JockeyWeightDifferent: string;
  /** Below 0 without one. */
  HorseRating: number;
  DisplayHorseRating: string;
  /** Since the last run, as "+3", or empty. */
  RatingChange: string;
  LowestRating: number;
  HighestRating: number;
  Draw: number;
  /** 1 for a reserve that got into the race. */
  IsReplaced: number | null;
  /** Pounds; 0 or null when it was not weighed. */
  HorseWeight: number | null;
  formattedHorseWeight: string;
  horseWeightChanged: string;
  /** Codes, never shortened here. */
  alHorseGear: string[];
  /** The first three odds to compare: overnight, five minutes before the start, final. */
  progressiveOdds: string[];
  formattedWinningOdds: string;
  /** 1 favourite, 2 and 3 for odds that fell much; 0 or nothing otherwise. */
  computedWinningOddsColour?: number;

  // how it ran
  /** 1 to 14 is a place, 15 and above an outcome that is none. */
  FinishPlace: number | null;
  /** How many started. */
  TotalHorses: number;
  /** Translation key of such an outcome, or empty. */
  scratchedReason: string;
  last3RunningPosition: string;
  last3RunningPositionExceptLast: string;
  runningPositionExceptLast: string;
  /** -1 without one. */
  lastRunningPosition: number;
  /** Markup. */
  loseLengthDisplayed: string;
  /** Markup; a triangle stands for the horse itself. */
  displayTopThreeHorses: string[];
  /** Whether that finisher shared the place. */
  displayDeadHeat: boolean[];
  selfFinishTime: string;
  selfCumulativeTimeFullDisplayed: string;
  selfSectionTimeList: string[];
  selfSectionNum: number;
  selfPaceColorDisplayed: '' | 'red' | 'blue';
  /** 1 when no other horse was faster at the end. */
  RaceHorseFastestLastSection: number;
  finishTime: string;
  cumulativeTimeFullDisplayed: string;
  lastSectionTimeDisplayed: string;
  shortCommentList: string[];
  /** "--" when nothing is said. */
  RunCommentsMsg: string;
  RaceIncidentMsg: string;

  // compared with what came before it
  /** 0 for a first race. */
  DaysBetweenPreviousRaceDate: number;
  /** Since the last trial; -1 without one. */
  daysBetweenFirstWorkoutDate: number;

  // the user's
  HasUserNotes: boolean;
  /** How the horse was marked in that race: a `HORSE_FAV_TYPE`, and a favourite's `FavColor`. */
  HorsePrefType: number | null;
  HorsePrefColor: number | null;
}

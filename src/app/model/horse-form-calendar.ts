/** A workout as the databases hold it; only what the calendar reads is named. */
export interface Workout {
  WorkoutDate: string;
  WorkoutDisplayType: string;
  WorkoutTrackID?: number | null;
  RaceCourse?: number | null;
  HorseAcc1?: string | null;
  HorseAcc2?: string | null;
  Scratched?: number | null;
  [column: string]: unknown;
}

/** One day of a horse's life between two runs. What it has nothing of is an empty text. */
export interface HorseFormCalendarDay {
  horseId: number;
  /** YYYY-MM-DD, and the same of the work on that day. */
  dateValue: string;
  workoutDate: string;
  /** Shown when the day has no mark. */
  dateDisplay: string;
  trackworkCollections: Workout[] | null;
  /** The hardest work of the day. */
  workoutType: string;
  workoutTrackID: number;
  raceCourse: number;
  hasSwimming: boolean;
  gallopPairsHorse1: string;
  gallopPairsHorse2: string;
  injury: string;
  trainerChangeDate: string;
  fromTrainer: string;
  toTrainer: string;
  /** 1 when the horse was withdrawn from a race. */
  scratched: number;
  isVoidedRace: boolean;
  isAbsent: boolean;
  /** First and last day of an absence from left to right. */
  isAbsentStart: boolean;
  isAbsentEnd: boolean;
  absentDays: number;
}

/** Boxes of up to seven days, left to right. */
export interface HorseFormCalendarRow {
  table1: HorseFormCalendarDay[];
  table2?: HorseFormCalendarDay[];
  table3?: HorseFormCalendarDay[];
  table4?: HorseFormCalendarDay[];
}

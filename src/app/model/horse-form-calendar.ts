import type { TrainerChange, VoidedRace } from '#app/providers/data/racing-data/queries/training-days';
import type { HorseInjury } from './horse-injury';
import type { Workout } from './workout';

/** What is known of a horse's days: `trainingDays` makes the days between two runs of it. */
export interface TrainingRecord {
  /** The first day of which its work is known, "YYYY-MM-DD"; null when none is. */
  since: string | null;
  workouts: Workout[];
  trainerChanges: TrainerChange[];
  injuries: HorseInjury[];
  voidedRaces: VoidedRace[];
}

/** One day of a horse's life. */
export interface HorseFormCalendarDay {
  /** "YYYY-MM-DD" */
  dateValue: string;
  /** All that it did on that day, in that order. */
  trackworkCollections: Workout[];
  /** The hardest of it. */
  hardest: Workout | null;
  injury: HorseInjury | null;
  trainerChange: TrainerChange | null;
  /** It was withdrawn from a race. */
  isScratched: boolean;
  isVoidedRace: boolean;
  /** How long the absence is in which the day lies; 0 for none. */
  absentDays: number;
  /** From before the first known work: nothing is known of the days around it. */
  isLone?: boolean;
}

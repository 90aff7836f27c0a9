import type { TrainerChange, VoidedRace } from '#app/providers/data/racing-data/queries/trackwork';
import type { HorseInjury } from './horse-injury';
import type { Trackwork } from './trackwork';

/** What is known of a horse's days: `trackworkDays` makes the days between two runs of it. */
export interface TrackworkRecord {
  /** The first day of which its work is known, "YYYY-MM-DD"; null when none is. */
  since: string | null;
  trackworks: Trackwork[];
  trainerChanges: TrainerChange[];
  injuries: HorseInjury[];
  voidedRaces: VoidedRace[];
}

/** One day of a horse's life. */
export interface HorseFormCalendarDay {
  /** "YYYY-MM-DD" */
  dateValue: string;
  /** All that it did on that day, in that order. */
  trackworkCollections: Trackwork[];
  /** The hardest of it. */
  hardest: Trackwork | null;
  injury: HorseInjury | null;
  trainerChange: TrainerChange | null;
  /** It was withdrawn from a race. */
  isScratched: boolean;
  isVoidedRace: boolean;
  /** How long the absence is in which the day lies; 0 for none. */
  absentDays: number;
  /** The days around it are not shown: nothing is known of them, or a run stands for its day. */
  isLone?: boolean;
}

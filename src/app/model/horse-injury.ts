/** An injury of a horse. */
export interface HorseInjury {
  HorseInjuryID: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  InjuryDate: string;
  FormattedInjuryDate: string;
  /** Days since then; 0 on the same day. */
  DaysBetween: number;
  Details: string;
  /** Null until the horse has passed its examination. */
  PassExamDate: string | null;
  FormattedPassExamDate: string | null;
  /** "1" when the user has a note on it, and when one of them speaks for the horse. */
  HasInjuryReminder: '0' | '1';
  IsInjuryProReminder: '0' | '1';
  /** The highest colour among these notes; 0 without one. */
  ColorInjuryProReminder: number;
}

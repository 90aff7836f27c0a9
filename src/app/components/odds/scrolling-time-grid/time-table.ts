import { type HorseToMark } from '#app/components/runners/mark-popover/mark-popover.page';

/** A moment before the start, which has a column. */
export interface TimeColumn {
  /** Cells are found by it. */
  time: string | number;
  /** How long before the start: "24 hr". */
  before: string;
  /** "20:50" */
  clock: string;
  /** How long before the start, in seconds. */
  secs: number;
}

/** What a runner had at one moment. */
export interface TimeCell {
  text?: string;
  /** In place of the text. */
  images?: readonly string[];
  /** What the images say, for those who hear the screen. */
  label?: string;
  /** Rich text below them, for whoever looks for a fault. */
  raw?: string;
  /** Style class of the figure: a mark of `theme/_odds-marks.scss`. */
  mark?: string;
}

/** What the fixed side shows of a runner. */
export interface TimedRunner extends HorseToMark {
  Draw?: number | null;
  Scratched?: number;
  JockeyName?: string;
  JockeyNameAbbr?: string;
  TrainerName?: string;
  TrainerNameAbbv?: string;
  HasRacingAlert?: number;
  IsBestJockey?: boolean;
  IsBestTrainer?: boolean;
  /** Once there is a result. */
  FinishPlace?: number | null;
}

export interface TimeRow<C extends TimeCell = TimeCell> {
  runner: TimedRunner;
  /** Odds tell of a late withdrawal before the runner's own record does. */
  isScratched?: boolean;
  /** By the `time` of their columns. A moment that the runner lacks leaves its cell empty. */
  cells: ReadonlyMap<TimeColumn['time'], C>;
}

export interface TimeCellTap<C extends TimeCell = TimeCell> {
  row: TimeRow<C>;
  column: TimeColumn;
  /** None where the runner lacks this moment. */
  cell?: C;
  target: Element;
}

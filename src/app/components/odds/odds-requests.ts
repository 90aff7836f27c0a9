import { type TimeColumn } from '#app/components/odds/scrolling-time-grid/time-table';
import { type LastOdds } from '#app/model/last-odds';
import { type HorseToMark } from '#app/components/runners/mark-popover/mark-popover.page';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { type OddsChangeType, type OddsPopoverType, type PoolType } from '#app/util/enums/odds';

/** Odds of the night as they are shown: whole texts and figures in display units, no tenths. */
export interface OvernightRecord {
  OddValue: number | string;
  PrevOdd: number | string;
  /** Percent, signed. */
  oddChange: number;
  /** Its size with one decimal; empty without former odds. */
  displayOddChange: string;
  /** Ten-thousands of dollars. */
  displayBetMoney: string;
  displayBetMoneyNumber: number;
  oddChangeType?: OddsChangeType;
  pool: number;
  /** A runner's number, or two with a hyphen between. */
  horse: number | string;
}

/** Where the engine keeps the record: with it, a popover follows the odds while it is open. */
export interface OddsDetail {
  type: PoolType;
  /** In the pool's list of the race on screen. */
  idx: number;
  fromLastOdds: boolean;
}

/** A tapped figure, which the odds page explains in a popover beside it. */
export interface OddsPopupRequest {
  target: Element;
  type: OddsPopoverType;
  odds?: LastOdds | OvernightRecord;
  /** When the odds of the night were captured. */
  capturedAt?: TimeColumn;
  /** Who ran, by number less one, where the odds are not those that the engine has of the race. */
  runners?: readonly Runner[];
  oddsDetail?: OddsDetail;
  /** A forecast has the tapped order of its pair and, unless nobody offers it, the reverse one. */
  odds1?: LastOdds | OvernightRecord;
  odds2?: LastOdds | OvernightRecord;
  fromForecast?: boolean;
}

/** A tapped runner, who may get a colour of the user's or be hidden. */
export interface HorseFavRequest {
  horse: HorseToMark;
}

import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { type HorsePreference } from '#app/providers/data/user-data/queries/horse-preferences';
import { type LastOdds } from '#app/model/last-odds';
import { type OddChange } from '#app/model/odd-change';
import { type LoginStatus, LoginStatus as LoginStatuses } from '#app/util/enums/device';
import { OddsHotTrendTabs, PoolType } from '#app/util/enums/odds';
import { AlertSettings } from './odds-thresholds';
import { type OvernightOdds } from './overnight-odds';

export interface MeetingRace {
  RaceID: number;
  RaceNum: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  RaceDateTime: string;
  /** 1 once the result is known or the race was declared void, else 0. */
  IsOver: number;
}

/** Where each pool lies in the tables below. */
export const POOL_LISTS: Readonly<Record<number, PoolList>> = {
  [PoolType.Dividend_Win]: 'oddW',
  [PoolType.Dividend_Place]: 'oddP',
  [PoolType.Dividend_Quinella]: 'oddQ',
  [PoolType.Dividend_QuinellaPlace]: 'oddQP',
  [PoolType.Dividend_Forecast]: 'oddFCT',
};
type PoolList = 'oddW' | 'oddP' | 'oddQ' | 'oddQP' | 'oddFCT';

/** The latest odds of a race; a race without odds has empty lists. */
export interface RaceOdds {
  raceID: number;
  /** By runner number less one. */
  oddW: LastOdds[];
  oddP: LastOdds[];
  /** By `getQpIdx` of the pair. */
  oddQ: LastOdds[];
  oddQP: LastOdds[];
  /** One for each order of two runners. */
  oddFCT: LastOdds[];
  /** The same records in display order. */
  sortedW: LastOdds[];
  sortedP: LastOdds[];
  sortedQ: LastOdds[];
  sortedQP: LastOdds[];
}

/** Rows by runner, cells by `OddsChangeMinType`. */
export interface TenMinuteTable {
  hasData: boolean;
  oddW: (OddChange | undefined)[][];
  oddP: (OddChange | undefined)[][];
  oddQ: OddChange[][][];
  oddQP: OddChange[][][];
  oddFCT: OddChange[][][];
}

/** The sharp moves of a race that passed the user's filter, newest first. */
export interface RaceSharpMoves {
  odd: LastOdds[];
  oddW: LastOdds[];
  oddP: LastOdds[];
  oddQ: LastOdds[];
  oddQP: LastOdds[];
  oddFCT: LastOdds[];
  hasPopHist: boolean;
}

/** What a rating was made of; servers seldom tell. */
export type RawValue = 'HorseScore' | 'Adjustment' | 'BidPercentage' | 'AskPercentage';

export interface OverseasItem extends Partial<Record<`${'w' | 'p'}${RawValue}`, number>> {
  /** Steps of five seconds from the start, negative before it. */
  time: number;
  timeInSeconds: number;
  w: number;
  p: number;
  wVersion: number;
  wImage?: string;
  pImage?: string;
  isRegular?: boolean;
  originalW?: number;
  originalP?: number;
  replaced_w?: number;
  replaced_p?: number;
}

export interface OverseasRealtime {
  w: number;
  p: number;
  wImage: string;
  pImage: string;
}

export interface OverseasHorse {
  num: number;
  /** Nearest the race first. */
  data: OverseasItem[];
  Realtime?: OverseasRealtime;
}

export interface RaceOverseasOdds {
  raceId: number;
  horses: OverseasHorse[];
}

/**
 * What the odds engine holds of the current meeting. Lists over races are indexed by race number less one.
 * Screens keep references to the lists, so they are filled in place and never exchanged while a meeting lasts.
 */
export class OddsState extends AlertSettings {
  races: MeetingRace[] = [];
  raceIds: number[] = [];
  raceDate = '';
  racesFinalOddsTracker: { RaceID: number; IsFinalOdds: boolean }[] = [];
  racesOdds: RaceOdds[] = [];
  racesOddsTenMinBefore: TenMinuteTable[] = [];
  racesOddsKeyRecords: RaceSharpMoves[] = [];
  /** Pool totals in ten-thousands of dollars, by pool number less one. */
  betMoneys: number[][] = [];
  /** Runner rows by runner number less one, with the user's marks `FavType` and `favColor`. */
  raceHorseNames: Runner[][] = [];
  horsePreferencesArr: HorsePreference[][] = [];
  overseasOddsAll: RaceOverseasOdds[] = [];
  /** Grows with every change of the overseas odds: views need not compare the odds themselves. */
  overseasRevision = 0;
  /** The race last given to `setOverseasOdds`. */
  overseasOdds: RaceOverseasOdds | null = null;

  /** Server's time of the odds that a race has, 0 while it has none; older ones are late. */
  readonly oddsTimes: number[] = [];

  /** Set by the work that follows a sign-in. Frames count only when it is done. */
  loginStatus: LoginStatus = LoginStatuses.Inprogress;
  updatedTime: Date | null = null;

  // what the views keep here across their own lives
  curOddPage: OddsHotTrendTabs = OddsHotTrendTabs.None;
  /** Race of the odds view on screen. */
  raceId = -1;
  isOddsHistPopoverOn = false;
  /** Views of the sharp moves that are open. */
  protected sharpMoveViews = 0;
  /** The night before the race that the overnight views show. */
  oddsList: OvernightOdds = { raceId: -1, captures: [], runners: [] };
}

/** Fills a list anew without exchanging it. */
export function refill<T>(list: T[], items: readonly T[]): void {
  list.length = items.length;
  for (let i = 0; i < items.length; i++) list[i] = items[i];
}

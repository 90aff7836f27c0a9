import { type QQPOdds } from '#app/components/odds/pair-grid/overnight-pairs.component';
import { type TimeColumn } from '#app/components/odds/scrolling-time-grid/time-table';
import { type LastOdds } from '#app/model/last-odds';
import { type PairOdds } from '#app/providers/data/racing-data/queries/odds';
import { type PoolThresholds } from '#app/providers/odds/odds-engine/odds-thresholds';
import { type Capture } from '#app/providers/odds/odds-engine/overnight-odds';
import { PoolType } from '#app/util/enums/odds';
import { gridOf, pairLines, runnerLines } from './overnight-lines';

/** The odds of one capture, in the lists that the views of each pool take. A pool that is not shown has none. */
export interface CaptureSection {
  at: TimeColumn;
  /** Totals by pool, in ten-thousands of dollars. */
  money: Capture['money'];
  /** By runner number less one. */
  oddW: LastOdds[];
  oddP: LastOdds[];
  /** Empty where the pairs were not captured. */
  oddQ: QQPOdds[];
  oddQP: QQPOdds[];
  /** Both orders of each pair. */
  oddFCT: LastOdds[];
}

/** By pool, then by the time of the capture. */
export type PairsByCapture = Record<number, ReadonlyMap<string, PairOdds[]>>;

const { Dividend_Win, Dividend_Place, Dividend_Quinella, Dividend_QuinellaPlace, Dividend_Forecast } =
  PoolType;

/** What the sections of a race are made of. */
export interface Night {
  /** Those listed, the newest first; what came to one is measured against the one listed before. */
  captures: readonly Capture[];
  pairs: PairsByCapture;
  /** How many take part. */
  runners: number;
  /** Those to show. */
  pools: readonly number[];
  limitsOf(pool: number): PoolThresholds;
  timeOf(capture: Capture): TimeColumn;
}

export function sectionOf(
  { captures, pairs, runners, pools, limitsOf, timeOf }: Night,
  place: number,
): CaptureSection {
  const capture = captures[place]!;
  const runnersOf = (pool: number) =>
    pools.includes(pool) ? runnerLines(runners, pool, limitsOf(pool), capture, captures[place + 1]) : [];
  const pairsOf = (pool: number) => {
    const captured = pools.includes(pool) && pairs[pool];
    if (!captured) return [];
    const former = captures.slice(place + 1).find(({ time }) => captured.has(time))?.time ?? '';
    return pairLines(pool, limitsOf(pool), captured.get(capture.time), captured.get(former));
  };
  return {
    at: timeOf(capture),
    money: capture.money,
    oddW: runnersOf(Dividend_Win),
    oddP: runnersOf(Dividend_Place),
    oddQ: gridOf(pairsOf(Dividend_Quinella)),
    oddQP: gridOf(pairsOf(Dividend_QuinellaPlace)),
    oddFCT: pairsOf(Dividend_Forecast),
  };
}

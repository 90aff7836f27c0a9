import { type Odd } from '#app/model/odd';
import { DEFAULT_ODDS_VALUE } from '#app/util/constants/display';

/** Stands for odds that are missing, also those of a scratched runner. */
const NO_ODDS = '--';

/**
 * Odds in tenths as a number to show: one decimal below 10, whole numbers from there. What is not shown is cut off,
 * here as everywhere, so that the same odds read the same in every table.
 */
export function convertOdds(odds: number): number {
  return odds < 100 ? Math.trunc(odds) / 10 : Math.trunc(odds / 10);
}

/** The same as text, with the decimal of whole odds below 10 kept: 5.0. */
export function convertOddsTruncate(odds: number): string {
  return convertOdds(odds).toFixed(odds < 100 ? 1 : 0);
}

export function getOddsActualNumber(oddValue: number): number {
  return convertOdds(oddValue);
}

/** Odds that are not in tenths any more. */
export function getFormattedOdd(oddValue: number | null): number | string | null {
  if (oddValue === null) return null;
  if (oddValue >= 10) return Math.trunc(oddValue);
  // 8.7 times ten may fall just short of 87.
  const cut = Math.trunc(oddValue * 10 + 1e-9) / 10;
  return Number.isInteger(oddValue) ? cut.toFixed(1) : cut;
}

/** The odds of a cell. */
export function oddsTextOf(odd: Odd | null | undefined): string {
  const isMissing = !odd || odd.OddValue <= 0 || odd.OddValue === DEFAULT_ODDS_VALUE;
  return isMissing ? NO_ODDS : String(odd.FormattedOdd ?? NO_ODDS);
}

/**
 * Place of a pair among all pairs of a race: 1-2, 1-3 … 1-n, 2-3 and so on. The lists of the quinella pools are in
 * this order.
 */
export function getQpIdx(runner1: number, runner2: number, runners: number): number {
  const [a, b] = [Math.min(runner1, runner2), Math.max(runner1, runner2)];
  return ((a - 1) * (2 * runners - a)) / 2 + b - a - 1;
}

import { type OddsPopupRequest, type OvernightRecord } from '#app/components/odds/odds-requests';
import { type QQPOdds } from '#app/components/odds/pair-grid/overnight-pairs.component';
import {
  type TimeCell,
  type TimeColumn,
  type TimedRunner,
  type TimeRow,
} from '#app/components/odds/scrolling-time-grid/time-table';
import { LastOdds } from '#app/model/last-odds';
import { type PairOdds } from '#app/providers/data/racing-data/queries/odds';
import { classOfMove, type PoolThresholds } from '#app/providers/odds/odds-engine/odds-thresholds';
import { type Capture, type Captured } from '#app/providers/odds/odds-engine/overnight-odds';
import { OddsChangeType, OddsPopoverType } from '#app/util/enums/odds';
import { Util } from '#app/util/util';

/** A figure of the night in the grid. */
export interface OvernightCell extends TimeCell {
  line: LastOdds;
}

/** Where the bet offices missed a capture. */
const MISSED = '--';

/** The key times, or with `listingType` 1 all of the last 24 hours. */
export function listedCaptures(captures: readonly Capture[], listingType: number): Capture[] {
  return captures.filter(({ isKey }) => isKey || listingType === 1);
}

/** What each runner had in one pool at each of the captures, which come with the newest first. */
export function overnightRows(
  captures: readonly Capture[],
  runners: readonly TimedRunner[],
  pool: number,
  limits: PoolThresholds,
): TimeRow<OvernightCell>[] {
  return runners.filter(Boolean).map((runner) => {
    const figures = captures.map((capture) => capture.runners[pool]?.get(runner.HorseNum));
    const cells = captures.map(({ time }, i) => {
      const line = lineOf(runner.HorseNum, pool, limits, figures[i], figures[i + 1]);
      return [time, { ...figureOf(line), line }] as const;
    });
    return { runner, cells: new Map(cells) };
  });
}

/** The win or place odds of one capture, by runner number less one. */
export function runnerLines(
  runners: number,
  pool: number,
  limits: PoolThresholds,
  now: Capture,
  before?: Capture,
): LastOdds[] {
  const figureOf = (capture: Capture | undefined, horse: number) => capture?.runners[pool]?.get(horse);
  return Array.from({ length: runners }, (_, i) =>
    lineOf(i + 1, pool, limits, figureOf(now, i + 1), figureOf(before, i + 1)),
  );
}

/** The odds of each pair at one capture, in any order or, in the forecast pool, in both. */
export function pairLines(
  pool: number,
  limits: PoolThresholds,
  now: readonly PairOdds[] = [],
  before: readonly PairOdds[] = [],
): LastOdds[] {
  const nameOf = ({ Horse1, Horse2 }: PairOdds) => `${Horse1}-${Horse2}`;
  const oddsOf = ({ OddValue }: PairOdds) => ({ odds: OddValue, money: 0 });
  const former = new Map(before.map((pair) => [nameOf(pair), oddsOf(pair)]));
  return now.map((pair) => lineOf(nameOf(pair), pool, limits, oddsOf(pair), former.get(nameOf(pair))));
}

/** As the pair grid of the night takes them. */
export const gridOf = (lines: readonly LastOdds[]): QQPOdds[] =>
  lines.map((line) => ({
    ...recordOf(line),
    ...figureOf(line),
    Horse1: Number(line.horseNum1),
    Horse2: Number(line.horseNum2),
  }));

/** Odds as they were captured, and how they have moved since the capture before. */
function lineOf(
  horse: number | string,
  pool: number,
  limits: PoolThresholds,
  now?: Captured,
  before?: Captured,
): LastOdds {
  const [odds, former] = [now?.odds ?? 0, before?.odds ?? 0];
  // Of the odds as they are shown: whoever reckons after it comes to the same.
  const [shown, shownFormer] = [Util.convertOdds(odds), Util.convertOdds(former)];
  const change = odds && former ? ((shown - shownFormer) * 100) / shownFormer : 0;
  const money = odds ? Math.max(0, now!.money - (before?.money ?? 0)) : 0;
  const colour = odds ? classOfMove(limits, change, odds, money, true) : OddsChangeType.Normal;
  const line = new LastOdds(horse, odds, change, former, colour, money, 0, pool);
  line.prevColor = colour;
  line.process();
  return line;
}

const textOf = (odds: number): string => (odds ? Util.convertOddsTruncate(odds) : MISSED);
const figureOf = ({ odd, colour }: LastOdds) => ({ text: textOf(odd), mark: Util.oddsMoveMarkOf(colour) });

/** As the popover takes a figure of the night. */
export function recordOf(line: LastOdds): OvernightRecord {
  const { odd, prevOdd, oddChange, oddChangeType, displayBetMoney = '', displayBetMoneyNumber = 0 } = line;
  return {
    pool: line.poolType,
    horse: line.horse,
    OddValue: textOf(odd),
    PrevOdd: textOf(prevOdd),
    oddChange,
    displayOddChange: prevOdd ? Math.abs(oddChange).toFixed(1) : '',
    displayBetMoney,
    displayBetMoneyNumber,
    oddChangeType,
  };
}

/** What the popover tells of a runner's figure of the night; nothing where there were no odds. */
export function overnightRequest(
  line: LastOdds | undefined,
  target: Element,
  capturedAt?: TimeColumn,
): OddsPopupRequest | null {
  return line?.odd ? { target, type: OddsPopoverType.Overnight, odds: recordOf(line), capturedAt } : null;
}

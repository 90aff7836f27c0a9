import { type OvernightRecord } from '#app/components/odds/odds-requests';
import { type TimeCell, type TimedRunner, type TimeRow } from '#app/components/odds/time-grid/time-table';
import { classOfMove, type PoolThresholds } from '#app/providers/odds/odds-engine/odds-thresholds';
import { type Capture, type Captured } from '#app/providers/odds/odds-engine/overnight-odds';
import { formatBetMoney } from '#app/util/helpers/bet-money';
import { oddsMoveMarkOf } from '#app/util/helpers/odds-colours';
import { convertOddsTruncate } from '#app/util/helpers/odds';

/** A figure of the night, and what came to it since the capture before. */
export interface OvernightCell extends TimeCell, OvernightRecord {
  text: string;
}

/** Where the bet offices missed a capture. */
const MISSED = '-';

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
    const cells = captures.map(
      ({ time }, i) => [time, overnightCell(limits, figures[i], figures[i + 1])] as const,
    );
    return { runner, cells: new Map(cells) };
  });
}

export function overnightCell(limits: PoolThresholds, now?: Captured, before?: Captured): OvernightCell {
  const text = now?.odds ? convertOddsTruncate(now.odds) : MISSED;
  const change = now?.odds && before?.odds ? ((now.odds - before.odds) * 100) / before.odds : 0;
  const money = Math.max(0, (now?.money ?? 0) - (before?.money ?? 0));
  const displayBetMoney = formatBetMoney(money, 'thousands');
  const oddChangeType = classOfMove(limits, change, now?.odds || 1, money, true);
  return {
    text,
    mark: oddsMoveMarkOf(oddChangeType),
    OddValue: text,
    PrevOdd: before?.odds ? convertOddsTruncate(before.odds) : MISSED,
    oddChange: change,
    displayOddChange: before?.odds ? Math.abs(change).toFixed(1) : '',
    displayBetMoney,
    displayBetMoneyNumber: Number(displayBetMoney),
    oddChangeType,
  };
}

import { type OvernightRecord } from '#app/components/odds/odds-requests';
import { LastOdds } from '#app/model/last-odds';
import { OddsChangeType } from '#app/util/enums/odds';
import { Util } from '#app/util/util';

/** One move of a figure, ready to show. */
export interface Move {
  /** Translation key of the time that it took. */
  label: string;
  /** Empty for a reserve that has just come in: it had no odds then. */
  from: string | number;
  /** Without a sign; empty when the odds stayed. */
  percent: string;
  isRise: boolean;
  mark: string;
  /** What was bet meanwhile, in the unit of the language. */
  money: number;
}

export interface Explanation {
  /** The runner, or both of a pair. */
  runners: { num: string; name: string }[];
  /** Empty when the runner is out. */
  odds: string | number;
  mark: string;
  moves: Move[];
}

/** Tells how a figure came to be what it is. Those of the night have moved since the capture before. */
export function explainOdds(
  record: LastOdds | OvernightRecord,
  isOvernight: boolean,
  nameOf: (horseNum: number) => string,
): Explanation {
  const runners = String(record.horse)
    .split('-')
    .map((num) => ({ num, name: nameOf(Number(num)) }));
  const told = record instanceof LastOdds ? explainLine(record, isOvernight) : explainNight(record);
  return { runners, ...told };
}

function explainLine(line: LastOdds, isOvernight: boolean): Omit<Explanation, 'runners'> {
  const isOut = line.scratched || line.odd <= 0;
  const moves: Move[] = [];
  const add = (label: string, from: string | undefined, change: number, type: OddsChangeType, money = 0) =>
    moves.push({
      label,
      from: from ?? '',
      percent: change ? `${Math.abs(change)}%` : '',
      isRise: change > 0,
      mark: Util.oddsMoveMarkOf(type),
      money: Util.inMoneyOfLanguage(money),
    });
  if (!isOut) {
    add(
      isOvernight ? 'oddsChange' : 'lastTwoMinPopover',
      line.prevOdd > 0 ? line.prevOddFormatted : '',
      line.oddChange,
      line.prevColor,
      line.displayBetMoneyNumber,
    );
    if (line.tenMinOdd > 0)
      add(
        'lastTenMinPopover',
        line.tenMinOddFormatted,
        line.tenMinOddChange,
        line.tenMinColor,
        line.displayTenMinBetMoneyNumber,
      );
  }
  return {
    odds: isOut ? '' : (line.oddFormatted ?? ''),
    mark: isOut ? '' : Util.oddsMoveMarkOf(line.oddChangeType),
    moves,
  };
}

function explainNight(record: OvernightRecord): Omit<Explanation, 'runners'> {
  const { OddValue, PrevOdd, oddChange, displayOddChange, oddChangeType, displayBetMoneyNumber } = record;
  const mark = Util.oddsMoveMarkOf(oddChangeType ?? OddsChangeType.Normal);
  const move = {
    label: 'oddsChange',
    from: PrevOdd,
    percent: oddChange && displayOddChange ? `${displayOddChange}%` : '',
    isRise: oddChange > 0,
    mark,
    money: Util.inMoneyOfLanguage(displayBetMoneyNumber),
  };
  return { odds: OddValue, mark, moves: displayOddChange ? [move] : [] };
}

import { OddsChangeType } from '#app/util/enums/odds';

/**
 * How odds that have moved are coloured. A move is of a class, and where colours are numbers, what shortens has a
 * code. Both lead to a mark: a style class, whose look stands in `theme/_odds-marks.scss`.
 */

/** 1 for a hot runner, 2 for shorter odds, 3 for much shorter ones. */
export type OddsColourCode = 1 | 2 | 3;

/** From these drops on, in percent, the odds of a past run have their colours. */
const DROP = 20;
const MUCH = 50;

export function parserClourCode(
  oddChangeType?: OddsChangeType | null,
  _viraColorCode?: unknown,
): OddsColourCode | undefined {
  switch (oddChangeType) {
    case OddsChangeType.Hot:
      return 1;
    case OddsChangeType.Decreasing:
      return 2;
    case OddsChangeType.DecreasingDouble:
      return 3;
    default:
      return undefined;
  }
}

/** Of the final odds of a past run: the favourite, or what the last five minutes did. 0 for none. */
export function getWinningOddsColour(
  winningOddsColour: number | null,
  last5MinWinningOdds: number | null,
  winningOdds: number | null,
  isCensored: number | null,
  isScratched: number | null,
): 0 | OddsColourCode {
  if (isCensored === 1 || isScratched === 1) return 0;
  if (winningOddsColour === 1) return 1;
  if (!last5MinWinningOdds || winningOdds === null) return 0;
  const drop = ((last5MinWinningOdds - winningOdds) * 100) / last5MinWinningOdds;
  return drop >= MUCH ? 3 : drop >= DROP ? 2 : 0;
}

const MARKS_OF_CODES: Readonly<Record<number, string>> = {
  1: 'favourite',
  2: 'dropTwentyPercent',
  3: 'dropFiftyPercent',
};

/** The mark of a colour code; empty for none. */
export function oddsMarkOf(extra: { ColourCode?: number | null } | null | undefined): string {
  return MARKS_OF_CODES[extra?.ColourCode ?? 0] ?? '';
}

const MARKS_OF_MOVES: Readonly<Record<number, string>> = {
  [OddsChangeType.Hot]: 'favourite',
  [OddsChangeType.Increasing]: 'rise',
  [OddsChangeType.IncreasingDouble]: 'riseDouble',
  [OddsChangeType.Decreasing]: 'drop',
  [OddsChangeType.DecreasingDouble]: 'dropDouble',
};

/** The mark of a class of moves; empty for none. */
export function oddsMoveMarkOf(oddChangeType: number | null | undefined): string {
  return MARKS_OF_MOVES[oddChangeType ?? 0] ?? '';
}

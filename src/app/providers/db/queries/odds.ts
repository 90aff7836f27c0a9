/** Odds that the racing file keeps. */

/**
 * Colour of a past run's win odds: 1 for the favourite, 3 when they fell by half in the last five minutes, 2 when by
 * a fifth, else 0.
 */
export function getWinningOddsColour(
  winningOddsColour: number | null,
  last5MinWinningOdds: number | null,
  winningOdds: number | null,
  isCensored: number | null,
  isScratched: number | null,
): 0 | 1 | 2 | 3 {
  if (isCensored === 1 || isScratched === 1) return 0;
  if (winningOddsColour === 1) return 1;
  if (!last5MinWinningOdds || winningOdds === null) return 0;
  const drop = ((last5MinWinningOdds - winningOdds) * 100) / last5MinWinningOdds;
  return drop >= 50 ? 3 : drop >= 20 ? 2 : 0;
}

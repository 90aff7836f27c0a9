import { type LastOdds } from '#app/model/last-odds';

/** What the user wants to see of a race's sharp moves. */
export interface SharpMoveFilter {
  /** A runner's number; pairs with that runner count as well. Empty or 0 for all. */
  horse: number | string;
  /** Win, place, quinella, quinella place. */
  pools: readonly boolean[];
  /** Least size in percent. */
  fall: number;
  rise: number;
  hideRise: boolean;
}

/** The moves that the user wants to see, in the order in which they come. */
export function filterSharpMoves(moves: readonly LastOdds[], filter: SharpMoveFilter): LastOdds[] {
  const { pools, fall, rise, hideRise } = filter;
  const horse = filter.horse ? String(filter.horse) : '';
  return moves.filter(
    ({ poolType, horseNum1, horseNum2, oddChange }) =>
      pools[poolType - 1] &&
      (!horse || horse === horseNum1 || horse === horseNum2) &&
      (oddChange > 0 ? !hideRise && oddChange >= rise : -oddChange >= fall),
  );
}

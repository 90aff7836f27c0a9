import { type LastOdds } from '#app/model/last-odds';
import { type OddsState, refill } from './odds-in-memory';
import { fillPoolLists } from './sharp-moves';

/**
 * A reserve has come in under each of these numbers: moves, rankings abroad and former odds were those of another horse.
 * The present odds stay until the next ones come.
 */
export function forgetNumbers(state: OddsState, raceIdx: number, numbers: readonly number[]): void {
  /** Of a name such as "7" or "3-11". */
  const isOther = (horse: string | number) =>
    !String(horse)
      .split('-')
      .some((num) => numbers.includes(Number(num)));

  const moves = state.racesOddsKeyRecords[raceIdx];
  if (moves) {
    refill<LastOdds>(
      moves.odd,
      moves.odd.filter(({ horse }) => isOther(horse)),
    );
    fillPoolLists(moves);
  }

  const abroad = state.overseasOddsAll[raceIdx];
  if (abroad) abroad.horses = abroad.horses.filter(({ num }) => !numbers.includes(num));
  state.overseasRevision++;

  const table = state.racesOddsTenMinBefore[raceIdx];
  if (!table) return;
  for (const list of [table.oddW, table.oddP]) for (const num of numbers) list[num - 1]?.fill(undefined);
  for (const list of [table.oddQ, table.oddQP, table.oddFCT])
    for (const row of list)
      refill(
        row,
        row.map((cell) => cell.filter(({ horse }) => isOther(horse))),
      );
}

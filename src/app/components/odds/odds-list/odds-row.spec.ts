/*
 * Checks what a row says of one runner in one pool: odds, former odds, mark, money and medal, for
 * moves, hidden and withdrawn runners and ended races.
 */
import { expect, it } from 'vitest';
import { LastOdds } from '#app/model/last-odds';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { OddsChangeType, PoolType } from '#app/util/enums/odds';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { rowOf } from './odds-row';

const { Hot, Normal, Decreasing, Increasing, Scratched } = OddsChangeType;

/** Tenths, from 5.0. */
function lineAt(odd: number, type: OddsChangeType): LastOdds {
  // The percentage formula holds only for former odds of 50: 40 * 2 - 100 = -20. The bet of 1230
  // is what the first case shows as 123.
  const line = new LastOdds(3, odd, Math.round(odd * 2 - 100), 50, type, 1230);
  line.prevColor = type;
  line.process();
  return line;
}

/**
 * Puts a row into one string, so that each case is a single comparison. The given runner fields
 * replace the defaults, and a medal is told by the last five characters of its path, such as
 * "2.svg".
 */
const shown = (odd: number, type: OddsChangeType, runner: Partial<Runner> = {}, isRaceEnded = false) => {
  const row = rowOf(
    { HorseNum: 3, FinishPlace: 2, ...runner } as Runner,
    [{ pool: PoolType.Dividend_Win, line: lineAt(odd, type) }],
    isRaceEnded,
  );
  const { text, from, mark, money } = row.cells[0]!;
  return [row.isScratched ? 'out' : text, from, mark, money, row.medal?.slice(-5) ?? ''].join('|');
};

// The rows are worked out while this table is built, before any test runs, so an exception in
// `rowOf` stops the whole file and not just one case.
it.each([
  ['a fall, and the money that did it', shown(40, Decreasing), '4.0|5.0|drop|123|'],
  ['a rise without money', shown(60, Increasing), '6.0|5.0|rise|0|'],
  ['odds that stayed', shown(50, Normal), '5.0|||0|'],
  [
    'a hidden runner without anything that catches the eye',
    shown(40, Decreasing, { FavType: HORSE_FAV_TYPE.HIDE }),
    '4.0|||0|',
  ],
  ['a withdrawn runner', shown(0, Scratched), 'out|5.0||0|'],
  ['a medal after the race, and no move', shown(40, Decreasing, {}, true), '4.0|||0|2.svg'],
  ['the favourite after the race too', shown(40, Hot, {}, true), '4.0||favourite|0|2.svg'],
  ['no medal for the fifth', shown(40, Decreasing, { FinishPlace: 5 }, true), '4.0|||0|'],
])('shows %s', (_, row, expected) => expect(row).toBe(expected));

import { LastOdds } from '#app/model/last-odds';
import { type OddChange } from '#app/model/odd-change';
import { Odd } from '#app/model/odd';
import { OddsChangeType } from '#app/util/enums/odds';
import { convertOddsTruncate } from '#app/util/helpers/odds';
import { parserClourCode } from '#app/util/helpers/odds-colours';
import { type DecodedOdd, type DecodedSharpMove } from './decoded-odds';
import { type OddsState } from './odds-in-memory';

/** Turns decoded odds, or rows of the same fields, into lines to show, in the same order. */
export function formatOdds(
  state: OddsState,
  oddList: readonly (DecodedOdd | DecodedSharpMove)[] | null | undefined,
  raceIdx: number,
  winList: readonly LastOdds[] | null = null,
  haveTime = false,
  time = 0,
): LastOdds[] {
  const runners = state.raceHorseNames[raceIdx];
  return (oddList ?? []).map((odd) => {
    const line = haveTime ? moveLine(odd as DecodedSharpMove) : liveLine(odd as DecodedOdd, time);
    line.process();
    line.getName(runners);
    if (line.odd === 0 && winList) line.setQuitHorse(winList);
    return line;
  });
}

/** The most notable move first, then the largest shortening; odds that did not move come last. */
export function sortOdds(oddList: readonly LastOdds[]): LastOdds[] {
  return oddList.filter(Boolean).sort((a, b) => {
    if (a.upDownType !== b.upDownType) return b.upDownType! - a.upDownType!;
    const [change, other] = [a.realOddChange!, b.realOddChange!];
    if (change === other) return 0;
    if (change === 0 || other === 0) return change === 0 ? 1 : -1;
    return change - other;
  });
}

export function sortTenMinQQPOdds(oddList: OddChange[]): OddChange[] {
  const change = ({ odd, prevOdd }: OddChange) => (odd - prevOdd) / prevOdd;
  return oddList.sort((a, b) => b.color - a.color || change(a) - change(b));
}

/** What the odds are put on: the row of a runner on any screen. */
export interface OddsRow {
  RaceID?: number;
  HorseID?: number;
  HorseNum?: number | string;
  /** The final ones, of a race that is over. */
  WinningOdds?: number | null;
  Win?: Odd | null;
  WinExtra?: object | null;
  Place?: Odd | null;
  PlaceExtra?: object | null;
}

/** Puts the live win and place odds on a runner's row, or the final ones of a past race, and gives the same row back. */
export function mapHorseOdds<T extends OddsRow>(state: OddsState, horse: T): T {
  const raceIdx = state.racesOdds.findIndex((odds) => odds?.raceID === horse.RaceID);
  const race = state.racesOdds[raceIdx];
  if (!race) {
    const { WinningOdds: final } = horse;
    // Of former meetings there are no live odds.
    if (final) horse.Win = new Odd(final, convertOddsTruncate(final), 0);
    return horse;
  }
  const place = Number(horse.HorseNum) - 1;
  const holder = state.raceHorseNames[raceIdx]?.[place];
  // A reserve has come in under the number of the horse that left.
  if (holder && horse.HorseID !== undefined && holder.HorseID !== horse.HorseID) return withoutOdds(horse);
  const cell = (line: LastOdds | undefined, extra?: object | null) =>
    line
      ? [
          new Odd(line.odd, line.oddFormatted, line.colour),
          { ...extra, ColourCode: parserClourCode(line.colour) },
        ]
      : [null, null];
  const [Win, WinExtra] = cell(race.oddW[place], horse.WinExtra);
  const [Place, PlaceExtra] = cell(race.oddP[place], horse.PlaceExtra);
  return Object.assign(horse, { Win, WinExtra, Place, PlaceExtra });
}

/**
 * The same for a row that may outlive its meeting. `mapHorseOdds` leaves rows of other meetings alone: those of a race
 * that the engine held until the next card came would keep their last odds.
 */
export function renewHorseOdds<T extends OddsRow>(state: OddsState, horse: T): T {
  return mapHorseOdds(state, withoutOdds(horse));
}

const withoutOdds = <T extends OddsRow>(horse: T): T =>
  Object.assign(horse, { Win: null, WinExtra: null, Place: null, PlaceExtra: null });

/** Gives every odds line of a race its runners' present names. */
export function renameOdds(state: OddsState, raceIdx: number): void {
  const race = state.racesOdds[raceIdx];
  // The sorted lists hold the same records.
  if (race) rename(state, raceIdx, [race.oddW, race.oddP, race.oddQ, race.oddQP, race.oddFCT]);
}

export function renameSharpMoves(state: OddsState, raceIdx: number): void {
  const moves = state.racesOddsKeyRecords[raceIdx];
  if (moves?.odd) rename(state, raceIdx, [moves.odd]);
}

function rename(state: OddsState, raceIdx: number, lists: readonly LastOdds[][]): void {
  const runners = state.raceHorseNames[raceIdx];
  const winList = state.racesOdds[raceIdx]?.oddW;
  for (const line of lists.flat()) {
    line?.getName(runners);
    if (line?.odd === 0) line.setQuitHorse(winList);
  }
}

function liveLine(odd: DecodedOdd, time: number): LastOdds {
  return new LastOdds(
    odd.horse,
    odd.odd,
    odd.oddChange,
    odd.prevOdd,
    shownColour(odd),
    odd.betMoney,
    time,
    -1,
    1,
    odd.betMoney10Min,
    odd.prev10MinOdd,
    odd.oddChange10Min,
    odd.colourPrev,
    odd.colourPrev10Min,
  );
}

function moveLine(move: DecodedSharpMove): LastOdds {
  const { horse, odd, oddChange, prevOdd, betMoney, time, pool, betMoneyChange } = move;
  const colour = shownColour(move);
  return new LastOdds(horse, odd, oddChange, prevOdd, colour, betMoney, time, pool, betMoneyChange);
}

/** The racing authority names the hot runners. All other moves are coloured by the user's own limits. */
function shownColour({
  colour,
  viraColour,
}: {
  colour: OddsChangeType;
  viraColour?: number;
}): OddsChangeType {
  return viraColour === OddsChangeType.Hot ? viraColour : colour;
}

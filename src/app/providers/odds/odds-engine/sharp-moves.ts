import { type SharpMovesFrame } from '#protocol/odds-frames';
import { type LastOdds } from '#app/model/last-odds';
import { type SharpMoveRow } from '#app/providers/data/racing-data/queries/odds-storage';
import { createDateFromString } from '#app/util/helpers/dates';
import { OddsChangeType } from '#app/util/enums/odds';
import { toRaceDate } from '#app/util/helpers/clock';
import { classOfMove } from './odds-thresholds';
import { decodeSharpMove } from './decoded-odds';
import { formatOdds } from './display-odds';
import { type OddsState, POOL_LISTS, type RaceSharpMoves, refill } from './odds-in-memory';

const MINUTE = 60_000;
const TWO_HOURS = 120 * MINUTE;
/** Bets are taken from the day before on. */
const LONGEST_MARKET = 24 * 60 * MINUTE;
/** Two odds are alike when they differ by less than this part. */
const ALIKE = 0.1;

export type Move = Pick<LastOdds, 'horse' | 'odd' | 'prevOdd' | 'oddChange' | 'betMoney' | 'time'>;

export function emptySharpMoves(): RaceSharpMoves {
  return { odd: [], oddW: [], oddP: [], oddQ: [], oddQP: [], oddFCT: [], hasPopHist: false };
}

/** The moves of one pool, oldest first, that pass the user's filter; they come back newest first. */
export function getUserOddChange<T extends Move>(
  state: OddsState,
  oddChanges: readonly T[],
  poolType: number,
  raceId: number,
): T[] {
  const lastKept = new Map<string, T>();
  const kept = oddChanges.filter((move) => {
    const isRepeat = repeats(move, lastKept.get(String(move.horse)));
    if (isRepeat || !passes(state, move, poolType, settingsFor(state, raceId, move.time))) return false;
    lastKept.set(String(move.horse), move);
    return true;
  });
  return kept.reverse();
}

/** Whether one move passes the thresholds in use. */
export function checkOddChangeDataAgainstUserSettings(
  state: OddsState,
  oddChange: Move,
  poolType: number,
): boolean {
  return passes(state, oddChange, poolType, state.settingsMore2Hr);
}

/** False when a new move repeats one of the last two minutes in a list, newest first. */
export function checkIfUpdateKeyRecords(inputOdd: Move, oddList: readonly LastOdds[]): boolean {
  for (const odd of oddList) {
    if (inputOdd.time - odd.time > 2 * MINUTE) return true;
    const isAlikeMove = isAlike(inputOdd.odd, odd.odd) || isAlike(inputOdd.prevOdd, odd.prevOdd);
    if (String(odd.horse) === String(inputOdd.horse) && isAlikeMove) return false;
  }
  return true;
}

/** The settings of race day count for the two hours before and after the start, those of the night for the rest. */
export function settingsFor(state: OddsState, raceId: number, time: number): 0 | 1 {
  const sinceStart = timeSinceStart(state, raceId, time);
  if (sinceStart === undefined) return state.settingsMore2Hr;
  return Math.abs(sinceStart) <= TWO_HOURS ? 0 : 1;
}

/** Milliseconds from a race's start to the given moment. */
export function timeSinceStart(state: OddsState, raceId: number, time: number): number | undefined {
  const start = state.races.findLast((race) => race.RaceID === raceId)?.RaceDateTime;
  return start ? toRaceDate(time).getTime() - createDateFromString(start).getTime() : undefined;
}

/** Whether bets on the race were taken at that moment. */
export function isOfMarket(state: OddsState, raceId: number, time: number): boolean {
  const sinceStart = timeSinceStart(state, raceId, time) ?? 0;
  return sinceStart > -LONGEST_MARKET && sinceStart < TWO_HOURS;
}

/**
 * Takes new moves into the race's lists; true when one of them was worth it. All are judged one by one as time went,
 * with those that are there: a device that was away gets many at once, and must come to the same as one that was open.
 */
export function applySharpMoves(state: OddsState, frame: SharpMovesFrame): boolean {
  const raceIdx = frame.raceNum - 1;
  const lists = (state.racesOddsKeyRecords[raceIdx] ??= emptySharpMoves());
  const setOf = ({ time }: { time: number }) => settingsFor(state, state.raceIds[raceIdx], time);
  const known = new Set(lists.odd.map(({ poolType, horse, time }) => `${poolType} ${horse} ${time}`));
  const moves = frame.moves
    .map((record) => decodeSharpMove(record, state, setOf(record)))
    .filter((move) => move.pool in POOL_LISTS && !known.has(`${move.pool} ${move.horse} ${move.time}`))
    .filter((move) => passes(state, move, move.pool, setOf(move)));
  const lines = new Set(formatOdds(state, moves, raceIdx, null, true));
  const kept = withoutRepeats([...lists.odd, ...lines]);
  if (!kept.some((move) => lines.has(move))) return false;
  refill(lists.odd, sortSharpMovesRacesOdds(kept));
  fillPoolLists(lists);
  return true;
}

/** Keeps of a race's known moves what passes the limits now in use, in the colours that they give. */
export function judgeAgain(state: OddsState, lists: RaceSharpMoves, raceId: number): void {
  const setOf = (move: LastOdds) => settingsFor(state, raceId, move.time);
  refill(
    lists.odd,
    lists.odd.filter((move) => passes(state, move, move.poolType, setOf(move))),
  );
  for (const move of lists.odd) {
    // The racing authority's word, whatever the limits are.
    if (move.colour === OddsChangeType.Hot) continue;
    const limits = state.getUserOddSettings(move.poolType, setOf(move));
    move.colour = classOfMove(limits, move.oddChange, move.odd, move.betMoney, true);
    move.oddChangeType = move.colour;
  }
  fillPoolLists(lists);
}

/** A race's lists from its stored rows. */
export function getOddsChangeKeyRecordsFromDB(
  state: OddsState,
  rs: readonly SharpMoveRow[],
  raceIdx: number,
): RaceSharpMoves {
  const moves = rs
    .filter((row) => row.RaceNum === raceIdx)
    .reverse()
    .map((row) => ({
      betMoney: row.BetMoney,
      betMoney10Min: row.BetMoney10Min,
      betMoneyChange: row.BetMoneyChange,
      colour: row.Colour,
      colourPrev: row.ColourPrev,
      colourPrev10Min: row.ColourPrev10Min,
      horse: String(row.Horse),
      odd: row.Odd,
      oddChange: row.OddChange,
      oddChange10Min: row.OddChange10Min,
      poolSize: row.PoolSize,
      pool: row.PoolType,
      prev10MinOdd: row.Prev10MinOdd,
      prevOdd: row.PrevOdd,
      raceNum: row.RaceNum,
      time: row.Time,
    }));
  return { ...emptySharpMoves(), odd: formatOdds(state, moves as never, raceIdx, null, true) };
}

/** Sorts every move of a race into the list of its pool. */
export function fillPoolLists(lists: RaceSharpMoves): void {
  for (const [pool, name] of Object.entries(POOL_LISTS))
    refill(
      lists[name],
      lists.odd.filter((move) => move.poolType === Number(pool)),
    );
  lists.hasPopHist = [lists.oddW, lists.oddP, lists.oddQ, lists.oddQP].some((list) => list.length > 0);
}

/** The order of the history views: the newest first, those of one moment by pool and runners. */
export function sortSharpMovesRacesOdds<T extends LastOdds>(odds: T[]): T[] {
  const runner = (text?: string) => parseInt(text ?? '') || 0;
  return odds.sort(
    (a, b) =>
      b.time - a.time ||
      a.poolType - b.poolType ||
      runner(a.horseNum1) - runner(b.horseNum1) ||
      runner(a.horseNum2) - runner(b.horseNum2),
  );
}

/** Moves of all pools, each tested against those that were kept before it. */
function withoutRepeats(moves: readonly LastOdds[]): LastOdds[] {
  const kept = new Map<number, LastOdds[]>();
  for (const move of [...moves].sort((a, b) => a.time - b.time)) {
    const ofPool = kept.get(move.poolType) ?? [];
    const last = ofPool.find(({ horse }) => String(horse) === String(move.horse));
    if (!repeats(move, last) && checkIfUpdateKeyRecords(move, ofPool))
      kept.set(move.poolType, [move, ...ofPool]);
  }
  return [...kept.values()].flat();
}

/** Whether a move is much the same as the last one of its runner, of the ten minutes before. */
function repeats(move: Move, last?: Move): boolean {
  return (
    last !== undefined &&
    Math.abs(move.time - last.time) < 10 * MINUTE &&
    isAlike(move.odd, last.odd) &&
    isAlike(move.prevOdd, last.prevOdd)
  );
}

function passes(state: OddsState, move: Omit<Move, 'horse'>, poolType: number, set: 0 | 1): boolean {
  const limits = state.getUserOddSettings(poolType, set);
  if (limits.maxDividend > 0 && move.odd > limits.maxDividend * 10) return false;
  if (move.oddChange > 0 && move.oddChange < limits.oddSettingUpLastMin) return false;
  if (move.oddChange < 0 && move.oddChange > limits.oddSettingDownLastMin) return false;
  return move.betMoney > limits.minBetAmount * 10;
}

/** Odds of 0 are like none. */
function isAlike(odd: number, other: number): boolean {
  return Math.abs(odd - other) / other < ALIKE;
}

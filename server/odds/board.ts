import { type OddsRunnerRow } from '../season/server-tables';
import { hash, MARKET, POOL, type RacePlan } from './race-plan';

/** A runner alone (both numbers the same), a pair, or, in the forecast pool, first and second. */
export interface Price {
  horse1: number;
  horse2: number;
  /** Tenths; 0 when a runner has been withdrawn. */
  odd: number;
}

/** The odds of every pool at one moment. A pool lists its combinations always in the same order. */
export type Board = Record<number, Price[]>;

/** Part of each pool that is paid out. */
const PAID = 0.825;
const SHORTEST_ODDS = 11;
const LONGEST_ODDS = 32_000;
const MINUTE = 60_000;

/**
 * The odds of a race follow from the time alone, so a server that was restarted goes on where it would be. Looked back
 * on from a later moment, a reserve that has come in meanwhile had none.
 */
export function boardAt(race: RacePlan, time: number, seenFrom = time): Board {
  const now = Math.min(time, race.start);
  const isOpen = now >= race.opens;
  const moves = race.runners.map((runner) => moveOf(race, runner, now));
  const isIn = race.runners.map((runner) => isOpen && !(runner.ScratchedTime && runner.ScratchedTime <= now));

  const single = (open: 'OpenWin' | 'OpenPlace', final: 'FinalWin' | 'FinalPlace', weight: number) =>
    race.runners.map((runner, i): Price => {
      const odds = planned(race, runner[open], runner[final], now) * moves[i] ** weight;
      return { horse1: runner.HorseNum, horse2: runner.HorseNum, odd: isIn[i] ? rounded(odds) : 0 };
    });
  const board: Board = {
    [POOL.win]: single('OpenWin', 'FinalWin', 1),
    [POOL.place]: single('OpenPlace', 'FinalPlace', 0.8),
    [POOL.quinella]: [],
    [POOL.quinellaPlace]: [],
    [POOL.forecast]: [],
  };

  // The shorter the odds stand against the final ones, the greater a runner's chance in every pair.
  const weights = race.runners.map(({ WinChance, FinalWin }, i) =>
    isIn[i] ? (WinChance * (FinalWin || 1)) / board[POOL.win][i].odd : 0,
  );
  const sum = weights.reduce((total, weight) => total + weight, 0) || 1;
  const chances = weights.map((weight) => weight / sum);
  race.runners.forEach(({ HorseNum: horse1 }, i) => {
    race.runners.forEach(({ HorseNum: horse2 }, j) => {
      if (i === j) return;
      const priceOf = (pool: PairPool): Price => ({
        horse1,
        horse2,
        odd: pairOdds(pool, chances[i], chances[j]),
      });
      board[POOL.forecast].push(priceOf(POOL.forecast));
      if (i > j) return;
      board[POOL.quinella].push(priceOf(POOL.quinella));
      board[POOL.quinellaPlace].push(priceOf(POOL.quinellaPlace));
    });
  });
  for (const { HorseNum } of race.runners.filter((runner) => wasOther(runner, now, seenFrom)))
    for (const price of Object.values(board).flat())
      if (price.horse1 === HorseNum || price.horse2 === HorseNum) price.odd = 0;
  return board;
}

export type PairPool = (typeof POOL)['quinella' | 'quinellaPlace' | 'forecast'];

/** What two horses return together, from the chance that each has to win. In the forecast pool, `first` comes first. */
export function pairOdds(pool: PairPool, first: number, second: number): number {
  const inOrder = (first * second) / (1 - first);
  if (pool === POOL.forecast) return priced(inOrder);
  const inAnyOrder = inOrder + (first * second) / (1 - second);
  return priced(pool === POOL.quinella ? inAnyOrder : Math.min(0.8, 2.4 * inAnyOrder));
}

/** Whether another horse had the runner's number at a time, by what is known later. */
export const wasOther = ({ ComesInTime }: OddsRunnerRow, time: number, seenFrom: number): boolean =>
  !!ComesInTime && time < ComesInTime && ComesInTime <= seenFrom;

/** Dollars in a pool. */
export function poolTotal(race: RacePlan, pool: number, time: number): number {
  return race.totals[pool] * shareBetBy(race.start, time);
}

/** Part of a pool's final money that has come by a moment: a little overnight, half in the last quarter of an hour. */
function shareBetBy(start: number, time: number): number {
  const now = Math.min(time, start);
  const opens = start - MARKET;
  if (now < opens) return 0;
  const early = (now - opens) / MARKET;
  const late = Math.exp((now - start) / (15 * MINUTE));
  return 0.02 + 0.2 * early + 0.78 * late;
}

/** Dollars on one combination. */
export function moneyOn(total: number, odd: number): number {
  return odd > 0 ? (total * PAID * 10) / odd : 0;
}

/** From the opening odds to the final ones, most of the way in the last hours. */
function planned(race: RacePlan, open: number, final: number, now: number): number {
  const way = ((now - race.opens) / (race.start - race.opens)) ** 3;
  // A runner that will be withdrawn has no final odds to go to.
  return open ** (1 - way) * (final || open) ** way;
}

/**
 * What surges and small money do to a runner's odds. It begins after the first minute and fades out in the last one, so
 * that the opening odds and the final ones hold.
 */
function moveOf(race: RacePlan, runner: OddsRunnerRow, now: number): number {
  const step = now / (25_000 + 1_000 * runner.HorseNum);
  const noise = (at: number) => hash(race.raceId, runner.HorseNum, at) - 0.5;
  const from = Math.floor(step);
  let move = 1 + 0.08 * (noise(from) * (1 - (step - from)) + noise(from + 1) * (step - from));
  for (const surge of race.surges) {
    if (surge.horse === runner.HorseNum) move *= 1 - surge.depth * strength(now - surge.time);
  }
  return move ** Math.min(1, (race.start - now) / MINUTE, Math.max(0, now - race.opens) / MINUTE);
}

export const SURGE_RISE = 90_000;

function strength(since: number): number {
  if (since <= 0) return 0;
  return since < SURGE_RISE ? since / SURGE_RISE : Math.exp((SURGE_RISE - since) / (15 * MINUTE));
}

function priced(chance: number): number {
  return chance > 0 ? rounded((PAID * 10) / chance) : 0;
}

/** Tenths below 10, whole odds from there on, as the tote shows them. */
export function rounded(odds: number): number {
  const tenths = Math.max(SHORTEST_ODDS, Math.min(LONGEST_ODDS, odds));
  return tenths < 100 ? Math.round(tenths) : Math.round(tenths / 10) * 10;
}

import type { Runner } from './field';
import type { Random } from './random';
import type { Performance } from './run';

/** What the public thinks of a runner. Odds are tenths. */
export interface Quote {
  chance: number;
  night: number;
  fiveMinutes: number;
  win: number;
  place: number;
  favourite: boolean;
}

const RETURNED = 0.825;
const LONGEST = 990;

/** Odds follow the real chances, seen through a little fog. */
export function quote(random: Random, runners: readonly Runner[]): Quote[] {
  const weights = runners.map(({ merit, horse }) => {
    // Nobody knows yet what a newcomer can do.
    const known = Math.min(1, (horse.runs + 2) / 5);
    return Math.exp((merit * known + random.around(2)) / 6.6);
  });
  const total = weights.reduce((sum, weight) => sum + weight, 0);
  const chances = weights.map((weight) => weight / total);
  const best = Math.max(...chances);
  return chances.map((chance) => {
    const win = tenths(RETURNED / chance);
    // Money comes late for a few, and more often it drifts away.
    const late = random.weighted([[1 + random.around(0.06), 30], [1.3, 1], [2.1, 0.4], [0.85, 2]]); // prettier-ignore
    return {
      chance,
      win,
      place: placeOdds(win),
      fiveMinutes: clamp(win * late),
      night: clamp(win * late * (1 + random.around(0.12))),
      favourite: chance === best,
    };
  });
}

export const placeOdds = (win: number): number => clamp(10 + (win - 10) * 0.27);

export interface DividendRow {
  pool: number;
  combination: string;
  /** Tenths of a dollar for ten; null when nobody held the ticket. */
  amount: number | null;
}

/**
 * The pools of one race by their codes: win 1, place 2, quinella 3, quinella-place 4, tierce 5, trio 6,
 * quartet 7, first four 8, double 10, forecast 18. A dead heat gives more than one row in a pool.
 */
export function dividends(
  placed: readonly Performance[],
  quotes: ReadonlyMap<Runner, Quote>,
  previousWinner?: { number: number; win: number },
): DividendRow[] {
  const order = placed.filter(({ place }) => place <= 14);
  const chance = ({ runner }: Performance) => quotes.get(runner)?.chance ?? 0.01;
  const number = ({ runner }: Performance) => runner.number;
  const rows: DividendRow[] = [];
  const add = (pool: number, combination: string, amount: number | null) =>
    rows.push({ pool, combination, amount: amount && Math.max(101, amount) });

  const winners = order.filter(({ place }) => place === 1);
  for (const winner of winners) {
    const win = quotes.get(winner.runner)?.win ?? 100;
    add(1, String(number(winner)), Math.round((win * 10) / winners.length));
  }
  const paid = order.length >= 7 ? 3 : 2;
  for (const horse of order.filter(({ place }) => place <= paid)) {
    add(2, String(number(horse)), Math.round((quotes.get(horse.runner)?.place ?? 30) * 10));
  }
  const [first, second, third, fourth] = order;
  if (!fourth) return rows;

  const one = chance(first);
  const two = one * (chance(second) / (1 - one));
  const three = two * (chance(third) / (1 - one - chance(second)));
  const four = three * (chance(fourth) / Math.max(0.05, 1 - one - chance(second) - chance(third)));
  const pay = (probability: number, orders: number, returned = 0.75) =>
    Math.min(999_999_990, Math.round((returned * 100) / (probability * orders)));
  const set = (...horses: Performance[]) =>
    horses
      .map(number)
      .sort((a, b) => a - b)
      .join(',');

  add(3, set(first, second), pay(two, 2, RETURNED));
  for (const pair of [
    [first, second],
    [first, third],
    [second, third],
  ] as const) {
    // prettier-ignore
    const together = chance(pair[0]) * chance(pair[1]) * 6.5;
    add(4, set(...pair), pay(together, 1, RETURNED));
  }
  add(18, `${number(first)}-${number(second)}`, pay(two, 1, RETURNED));
  add(5, [first, second, third].map(number).join('-'), pay(three, 1));
  add(6, set(first, second, third), pay(three, 6));
  add(8, set(first, second, third, fourth), pay(four, 24));
  // Very long shots in the right order: the pool is carried over.
  add(7, [first, second, third, fourth].map(number).join('-'), four < 3e-6 ? null : pay(four, 1));
  if (previousWinner) {
    const win = quotes.get(first.runner)?.win ?? 100;
    add(10, `${previousWinner.number}/${number(first)}`, Math.round(previousWinner.win * win * 0.92));
  }
  return rows;
}

const clamp = (odds: number): number => Math.max(11, Math.min(LONGEST, Math.round(odds)));
const tenths = (odds: number): number => clamp(odds < 10 ? odds * 10 : Math.round(odds) * 10);

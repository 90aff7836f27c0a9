import { placeOf } from '#protocol/placing';
import { pairOdds, type PairPool, rounded } from '../odds/board';
import { POOL } from '../odds/race-plan';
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
  const quotes = chances.map((chance): Quote => {
    const win = quoted((RETURNED * 10) / chance);
    // Money comes late for a few, and more often it drifts away.
    const late = random.weighted([[1 + random.around(0.06), 30], [1.3, 1], [2.1, 0.4], [0.85, 2]]); // prettier-ignore
    return {
      chance,
      win,
      place: placeOdds(win),
      fiveMinutes: quoted(win * late),
      night: quoted(win * late * (1 + random.around(0.12))),
      favourite: false,
    };
  });
  return withFavourites(quotes);
}

/** Whoever has the shortest odds of a field, several where they are level. */
export function withFavourites(quotes: Quote[]): Quote[] {
  const shortest = Math.min(...quotes.map(({ win }) => win));
  for (const one of quotes) one.favourite = one.win === shortest;
  return quotes;
}

export const placeOdds = (win: number): number => quoted(10 + (win - 10) * 0.27);

export interface DividendRow {
  pool: number;
  combination: string;
  /** Tenths of a dollar for ten; null when nobody held the ticket. */
  amount: number | null;
}

/** A winner as the next race's double names it. */
export interface Winner {
  number: number;
  /** Tenths. */
  win: number;
}

/**
 * The pools of one race by their codes: win 1, place 2, quinella 3, quinella-place 4, tierce 5, trio 6,
 * quartet 7, first four 8, double 10, forecast 18. A dead heat gives more than one row in a pool.
 */
export function dividends(
  placed: readonly Performance[],
  quotes: ReadonlyMap<Runner, Quote>,
  previousWinners: readonly Winner[] = [],
): DividendRow[] {
  const order = placed.filter(({ place }) => placeOf(place));
  const chanceAmong = ({ runner }: Performance) => quotes.get(runner)?.chance ?? 0.01;
  // Whoever was withdrawn leaves his chance to the others.
  const total = placed.reduce((sum, horse) => sum + chanceAmong(horse), 0);
  const chance = (horse: Performance) => chanceAmong(horse) / total;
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
    const level = order.filter(({ place }) => place === horse.place).length;
    // Two that are third together share what one would have got.
    const share = Math.min(1, (paid + 1 - horse.place) / level);
    add(2, String(number(horse)), Math.round((quotes.get(horse.runner)?.place ?? 30) * 10 * share));
  }
  if (order.length < 4) return rows;

  /** That the horses come in one after the other. */
  const chanceOf = (horses: readonly Performance[]) => {
    let [together, others] = [1, 1];
    for (const horse of horses) {
      together *= chance(horse) / Math.max(0.05, others);
      others -= chance(horse);
    }
    return together;
  };
  const pay = (probability: number, orders: number) =>
    Math.min(999_999_990, Math.round(75 / (probability * orders)));
  /** As the last odds said. */
  const payPair = (pool: PairPool, [one, other]: readonly Performance[]) =>
    pairOdds(pool, chance(one), chance(other)) * 10;
  const ordered = (horses: readonly Performance[]) => horses.map(number).join('-');
  const set = (horses: readonly Performance[]) =>
    horses
      .map(number)
      .sort((a, b) => a - b)
      .join(',');
  /** Level horses make several tickets win, which share the pool. */
  const addAll = (
    pool: number,
    tickets: readonly Performance[][],
    nameOf: typeof set,
    amountOf: (horses: readonly Performance[]) => number | null,
  ) => {
    const named = new Map(tickets.map((horses) => [nameOf(horses), horses]));
    for (const [name, horses] of named) {
      const amount = amountOf(horses);
      add(pool, name, amount && Math.round(amount / named.size));
    }
  };

  const [two, three, four] = [2, 3, 4].map((count) => finishes(order, count));
  addAll(POOL.quinella, two, set, (horses) => payPair(POOL.quinella, horses));
  const pairs = new Map(
    three
      .flatMap(([first, second, third]) => [
        [first, second],
        [first, third],
        [second, third],
      ])
      .map((pair) => [set(pair), pair]),
  );
  for (const [name, pair] of pairs)
    add(POOL.quinellaPlace, name, Math.round((payPair(POOL.quinellaPlace, pair) * 3) / pairs.size));
  addAll(POOL.forecast, two, ordered, (horses) => payPair(POOL.forecast, horses));
  addAll(5, three, ordered, (horses) => pay(chanceOf(horses), 1));
  addAll(6, three, set, (horses) => pay(chanceOf(horses), 6));
  addAll(8, four, set, (horses) => pay(chanceOf(horses), 24));
  // Very long shots in the right order: the pool is carried over.
  addAll(7, four, ordered, (horses) => (chanceOf(horses) < 3e-6 ? null : pay(chanceOf(horses), 1)));
  for (const previous of previousWinners)
    for (const winner of winners) {
      const win = quotes.get(winner.runner)?.win ?? 100;
      const amount = (previous.win * win * 0.92) / (previousWinners.length * winners.length);
      add(10, `${previous.number}/${number(winner)}`, Math.round(amount));
    }
  return rows;
}

export const winnersOf = (
  placed: readonly Performance[],
  winOf: (runner: Runner) => number | undefined,
): Winner[] =>
  placed
    .filter(({ place }) => place === 1)
    .map(({ runner }) => ({ number: runner.number, win: winOf(runner) ?? 30 }));

/** All that may be said of who came in first, second and so on: level horses stand in any order. */
function finishes(order: readonly Performance[], count: number): Performance[][] {
  if (!count) return [[]];
  return order
    .filter(({ place }) => place === order[0].place)
    .flatMap((horse) =>
      finishes(
        order.filter((other) => other !== horse),
        count - 1,
      ).map((rest) => [horse, ...rest]),
    );
}

const quoted = (odds: number): number => rounded(Math.min(LONGEST, odds));

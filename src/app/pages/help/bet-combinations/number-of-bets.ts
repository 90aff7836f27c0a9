/** Horses in the largest field. */
const FIELD = 14;

export interface Pool {
  /** Translation key. */
  name: string;
  /** So many horses make a bet. */
  places: number;
  /** They must finish in the order given. */
  inOrder?: boolean;
}

/** A column counts the bets that so many legs make beside so many bankers. */
export interface Column {
  bankers: number;
  /** The bankers finish in the places given to them, first of all. Elsewhere they may finish in any that pay. */
  isSingle?: boolean;
}

export interface ChanceTable extends Pool {
  columns: readonly Column[];
  /** Legs first, then a count for each column; 0 where the selection makes no bet. */
  rows: readonly (readonly number[])[];
}

/** What the five tabs show, by the type's number. The last one holds all-up bets instead. */
export const CHANCE_TYPES: readonly { name: string; tables: readonly ChanceTable[] }[] = [
  {
    name: 'chance1',
    tables: [tableOf({ name: 'chance1_1', places: 2 }), tableOf({ name: 'chance1_2', places: 3 })],
  },
  { name: 'chance2', tables: [tableOf({ name: 'chance2', places: 4 })] },
  { name: 'chance3', tables: [tableOf({ name: 'chance3', places: 3, inOrder: true })] },
  { name: 'chance4', tables: [tableOf({ name: 'chance4', places: 4, inOrder: true })] },
  { name: 'chance5', tables: [] },
];

/** Legs are the horses beside the bankers; without bankers, all that are chosen. */
export function betsOf({ places, inOrder }: Pool, { bankers, isSingle }: Column, legs: number): number {
  if (legs + bankers > FIELD) return 0;
  const open = places - bankers;
  if (!inOrder) return combinations(legs, open);
  const orders = isSingle ? 1 : permutations(places, bankers);
  return orders * permutations(legs, open);
}

function tableOf(pool: Pool): ChanceTable {
  const columns: Column[] = [{ bankers: 0 }];
  for (let bankers = 1; bankers < pool.places; bankers++) {
    if (pool.inOrder) columns.push({ bankers, isSingle: true });
    columns.push({ bankers });
  }
  const rows = Array.from({ length: FIELD - 1 }, (_, i) => i + 2).map((legs) => [
    legs,
    ...columns.map((column) => betsOf(pool, column, legs)),
  ]);
  return { ...pool, columns, rows };
}

/** An all-up bet, such as 3×4: over three races, three doubles and a treble. */
export interface AllUp {
  /** The type of toggle that shows it: 1 for two races, to 5 for six. */
  group: number;
  name: string;
  /** How many of its bets go over one race, over two and so on; 0 for none. */
  bets: readonly number[];
}

export const MOST_RACES = 6;

/** For two races and more, which bets each formula takes: from the shortest to the longest. */
const FORMULAS: readonly (readonly [from: number, to: number][])[] = [
  [[2, 2], [1, 2]],
  [[3, 3], [2, 2], [2, 3], [1, 2], [1, 3]],
  [[4, 4], [3, 3], [3, 4], [2, 2], [1, 2], [2, 4], [1, 3], [1, 4]],
  [[5, 5], [4, 4], [4, 5], [2, 2], [1, 2], [3, 5], [2, 3], [1, 3], [2, 5], [1, 4], [1, 5]],
  [[6, 6], [5, 5], [5, 6], [2, 2], [3, 3], [1, 2], [4, 6], [2, 3], [1, 3], [3, 6], [2, 4], [1, 4], [2, 6], [1, 5], [1, 6]],
]; // prettier-ignore

export const ALL_UPS: readonly AllUp[] = FORMULAS.flatMap((formulas, i) =>
  formulas.map(([from, to]) => {
    const races = i + 2;
    const bets = Array.from({ length: MOST_RACES }, (_, n) =>
      n + 1 >= from && n + 1 <= to ? combinations(races, n + 1) : 0,
    );
    return { group: i + 1, name: `${races}×${bets.reduce((sum, count) => sum + count)}`, bets };
  }),
);

function permutations(of: number, taken: number): number {
  let ways = 1;
  for (let i = 0; i < taken; i++) ways *= Math.max(of - i, 0);
  return ways;
}

function combinations(of: number, taken: number): number {
  return permutations(of, taken) / permutations(taken, taken);
}

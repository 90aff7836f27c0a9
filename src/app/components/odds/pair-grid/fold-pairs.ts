/** Two runners, the lower number first. */
export interface Pair {
  readonly a: number;
  readonly b: number;
}

/** One line of the grid, from its left edge on. */
export interface PairRow {
  /** The second runner of the pairs, the folded ones apart. */
  readonly runner: number;
  readonly pairs: readonly (Pair & { readonly isFolded: boolean })[];
  /** The second runner of the folded pairs, where the row has any. */
  readonly foldedRunner?: number;
}

export interface PairTable {
  /** The first runner of each column's pairs. */
  readonly heads: readonly number[];
  /** The first runner of the folded pairs above them. */
  readonly foldedHeads: readonly number[];
  readonly rows: readonly PairRow[];
}

/**
 * Every pair of a race once, on half the room: a column for each runner of the first half, and in the corner that
 * their pairs leave free, turned round, the pairs of the second half.
 *
 *          1     2     3             of 6 runners
 *         (5)   (4)
 *        (5-6) (4-6)  (6)
 *     2   1-2  (4-5)  (5)
 *     3   1-3   2-3
 *     4   1-4   2-4   3-4
 *     5   1-5   2-5   3-5
 *     6   1-6   2-6   3-6
 */
export function genTable(runners: number): PairTable {
  const half = Math.ceil(runners / 2);
  const folded = Math.max(0, runners - half - 1);
  const upTo = (last: number) => Array.from({ length: last }, (_, i) => i + 1);
  const rows = upTo(runners).map((runner): PairRow => {
    const foldedRunner = runners + 1 - runner;
    const own = upTo(Math.min(runner - 1, half)).map((a) => ({ a, b: runner, isFolded: false }));
    const others = upTo(folded)
      .slice(runner - 1)
      .map((column) => ({ a: runners - column, b: foldedRunner, isFolded: true }));
    return { runner, pairs: [...own, ...others], ...(others.length && { foldedRunner }) };
  });
  return { heads: upTo(half), foldedHeads: upTo(folded).map((column) => runners - column), rows };
}

/** Rows and columns from 1, heads aside, both ends included. */
export interface Band {
  readonly rows: readonly [number, number];
  readonly columns: readonly [number, number];
}

/** Where the pairs of one runner stand: pieces of a column, of a row, and of those of the folded pairs. */
export function bandsOf(runner: number, { rows, heads, foldedHeads }: PairTable): Band[] {
  const foldedColumn = rows.length - runner;
  const foldedRow = foldedColumn + 1;
  const bands: Band[] = [
    { columns: [runner, runner], rows: [runner + 1, runner <= heads.length ? rows.length : 0] },
    { columns: [1, Math.min(runner - 1, heads.length)], rows: [runner, runner] },
    {
      columns: [foldedColumn, foldedColumn],
      rows: [1, foldedColumn <= foldedHeads.length ? foldedColumn : 0],
    },
    { columns: [foldedRow, foldedHeads.length], rows: [foldedRow, foldedRow] },
  ];
  return bands.filter(({ rows, columns }) => rows[0] <= rows[1] && columns[0] <= columns[1]);
}

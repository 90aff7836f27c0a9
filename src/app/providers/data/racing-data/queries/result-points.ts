/** Rows that count results by group: "Miler_W", "Miler_Q", "Miler_P" and "Miler_L" are wins, seconds, thirds and defeats. */

const POINTS = { W: 12, Q: 6, P: 4 };

/** Of the groups whose names begin so, as "Miler_". */
export function calculateHorsePoints(row: object, prefixes: readonly string[]): number {
  return prefixes.reduce(
    (sum, prefix) =>
      sum +
      Object.entries(POINTS).reduce(
        (points, [result, worth]) => points + worth * count(row, prefix + result),
        0,
      ),
    0,
  );
}

/** Compares two rows by the groups that were not picked: the first kind of result in which they differ decides. */
export function sumOfOtherRaceDistances(
  a: object,
  b: object,
  results: readonly string[],
  prefixes: readonly string[],
): number {
  const total = (row: object, result: string) =>
    prefixes.reduce((sum, prefix) => sum + count(row, prefix + result), 0);
  for (const result of results) {
    const difference = total(b, result) - total(a, result);
    if (difference) return difference;
  }
  return 0;
}

/** Of all rows together, by column. */
export function calculateTotalPerColumn(
  rows: readonly object[],
  prefixes: readonly string[],
): Record<string, number> {
  const totals: Record<string, number> = {};
  for (const row of rows) {
    for (const column of Object.keys(row)) {
      const times = prefixes.filter((prefix) => column.startsWith(prefix)).length;
      if (times) totals[column] = (totals[column] ?? 0) + times * count(row, column);
    }
  }
  return totals;
}

/** What share of its group each column has, in whole percent. */
export function calculatePercentagePerColumn(
  rows: readonly object[],
  prefixes: readonly string[],
): Record<string, number> {
  const totals = Object.entries(calculateTotalPerColumn(rows, prefixes));
  const groupOf = (column: string) => column.split('_')[0];
  const shareOf = (column: string, total: number) => {
    const group = totals.filter(([other]) => groupOf(other) === groupOf(column));
    return Math.round((total / group.reduce((sum, [, one]) => sum + one, 0)) * 100);
  };
  return Object.fromEntries(
    totals.map(([column, total]) => [column, total > 0 ? shareOf(column, total) : 0]),
  );
}

const count = (row: object, column: string) => (row as Record<string, number | undefined>)[column] ?? 0;

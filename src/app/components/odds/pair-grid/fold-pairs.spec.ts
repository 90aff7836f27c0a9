/*
 * Checks the folded grid for fields of several sizes: every pair stands there once, in the right
 * place, and the bands of a runner cover exactly its pairs.
 */
import { expect, it } from 'vitest';
import { bandsOf, genTable } from './fold-pairs';

it.each([2, 3, 6, 9, 12, 13, 14])(
  'shows each pair of %i runners once, under and beside its runners',
  (runners) => {
    const table = genTable(runners);
    const pairs = table.rows.flatMap((row) =>
      row.pairs.map(({ a, b, isFolded }, column) => {
        expect(a).toBe((isFolded ? table.foldedHeads : table.heads)[column]);
        expect(b).toBe(isFolded ? row.foldedRunner : row.runner);
        return `${a}-${b}`;
      }),
    );
    const all = Array.from({ length: runners }, (_, a) =>
      Array.from({ length: runners - a - 1 }, (_, i) => `${a + 1}-${a + i + 2}`),
    );
    // Both lists are sorted as text, so only their content counts; a missing or doubled pair
    // fails.
    expect(pairs.sort()).toEqual(all.flat().sort());
  },
);

it.each([1, 6, 7, 8, 14])('finds all pairs of runner %i of fourteen, and no others', (runner) => {
  const table = genTable(14);
  // Bands count from 1 with both ends included, hence the -1 at the start only. Runner 8 has 7
  // pairs in its row and 6 in folded column 6, together 13.
  const pairs = bandsOf(runner, table).flatMap(({ rows: [top, bottom], columns: [left, right] }) =>
    table.rows.slice(top - 1, bottom).flatMap(({ pairs }) => pairs.slice(left - 1, right)),
  );
  expect(pairs).toHaveLength(13);
  expect(pairs.every(({ a, b }) => a === runner || b === runner)).toBe(true);
});

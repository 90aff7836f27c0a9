/*
 * Checks what `dividends` pays when horses finish level: which combinations win in each pool, and
 * how the place money is divided.
 */
import { expect, it } from 'vitest';
import type { Runner } from './field';
import { dividends } from './prices-and-dividends';
import type { Performance } from './run';

/**
 * Horses are numbered from 1 in the order of the list; the casts hide that no other field is
 * filled.
 */
const finish = (places: readonly number[]) =>
  places.map((place, i) => ({ place, runner: { number: i + 1 } as Runner }) as Performance);

// Keys are pool codes, and spaces part the combinations, whose order counts too. Pools left out of
// a case are not checked.
it.each([
  ['nobody level', [1, 2, 3, 4], { 3: '1,2', 4: '1,2 1,3 2,3', 5: '1-2-3', 18: '1-2', 10: '7/1' }],
  ['two winners', [1, 1, 3, 4], { 3: '1,2', 5: '1-2-3 2-1-3', 18: '1-2 2-1', 10: '7/1 7/2' }],
  ['two second', [1, 2, 2, 4], { 3: '1,2 1,3', 4: '1,2 1,3 2,3', 6: '1,2,3', 18: '1-2 1-3' }],
  ['two third', [1, 2, 3, 3], { 3: '1,2', 4: '1,2 1,3 2,3 1,4 2,4', 5: '1-2-3 1-2-4', 6: '1,2,3 1,2,4' }],
])('pays every ticket that names the right horses, with %s', (_, places, expected) => {
  const rows = dividends(finish(places), new Map(), [{ number: 7, win: 30 }]);
  for (const [pool, combinations] of Object.entries(expected))
    expect(rows.filter((row) => row.pool === Number(pool)).map((row) => row.combination)).toEqual(
      combinations.split(' '),
    );
});

// A full place pays 300 here. Two level thirds share one place, 150 each; three level seconds
// share two, 200 each. Six runners have two paid places, not three.
it.each([
  ['two winners', [1, 1, 3, 4, 5, 6, 7], [300, 300, 300]],
  ['two third', [1, 2, 3, 3, 5, 6, 7], [300, 300, 150, 150]],
  ['three second', [1, 2, 2, 2, 5, 6, 7], [300, 200, 200, 200]],
  ['two second of six', [1, 2, 2, 4, 5, 6], [300, 150, 150]],
])('has level horses share the paid places that are left, with %s', (_, places, amounts) => {
  const rows = dividends(finish(places), new Map());
  expect(rows.filter(({ pool }) => pool === 2).map(({ amount }) => amount)).toEqual(amounts);
});

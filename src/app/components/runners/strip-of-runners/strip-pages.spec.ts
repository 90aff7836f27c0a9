/*
 * Checks how runners are cut into phone pages and which page shows a given one.
 */
import { expect, it } from 'vitest';
import { pagesOf, pageWith } from './strip-pages';

it.each([
  [0, '1-0'],
  [5, '1-5'],
  [8, '1-8'],
  [9, '1-7 3-9'],
  [12, '1-7 6-12'],
  [14, '1-7 8-14'],
  [15, '1-7 8-13 9-15'],
  [24, '1-7 8-13 14-19 18-24'],
])('cuts %i runners into pages on which each can be reached', (runners, pages) => {
  expect(
    pagesOf(runners)
      .map(({ start, end }) => `${start + 1}-${end + 1}`)
      .join(' '),
  ).toBe(pages);
});

// Place 6 is on both pages, 1-7 and 6-12, and the first one wins.
it('finds the page of a runner', () => {
  expect([6, 7, 11].map((place) => pageWith(place, 12))).toEqual([1, 2, 2]);
});

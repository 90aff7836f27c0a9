/*
 * Checks the correction words on one worked block, then whole codes by their side, one finder and
 * the format bits, and last the limit of length.
 */
import { expect, it } from 'vitest';
import { correctionOf, qrSquares } from './qr-squares';

it('corrects as the standard does', () => {
  const hello = [32, 91, 11, 120, 209, 114, 220, 77, 67, 64, 236, 17, 236, 17, 236, 17];
  expect(correctionOf(hello, 10)).toEqual([196, 35, 39, 119, 235, 215, 231, 226, 93, 23]);
});

// 14 bytes and the two words around them fill the 16 data words of the smallest size, so 15 need
// the next; 106 and 180 just fill theirs, too.
it.each([
  [14, 21],
  [15, 25],
  [106, 41],
  [180, 53],
])('puts %i letters into %i squares a side, marked for a scanner', (letters, side) => {
  const squares = qrSquares('a'.repeat(letters));
  expect(squares.map((row) => row.length)).toEqual(Array(side).fill(side));
  const draw = (row: boolean[]) => row.map((isDark) => (isDark ? '#' : '.')).join('');
  expect(squares.slice(0, 7).map((row) => draw(row.slice(-7)))).toEqual([
    '#######',
    '#.....#',
    '#.###.#',
    '#.###.#',
    '#.###.#',
    '#.....#',
    '#######',
  ]);
  // Level and pattern, the way the standard prints them for "M" and the first pattern.
  const format = [...squares[8]!.slice(0, 6), squares[8]![7]!, ...squares[8]!.slice(-8)];
  expect(draw(format)).toBe('#.#.#.....#..#.');
});

it('refuses a text that is too long', () => {
  expect(() => qrSquares('a'.repeat(181))).toThrow(RangeError);
});

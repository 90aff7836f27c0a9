/*
 * Checks that placedOf puts finishers who share a place together and numbers each group by its
 * first position, written out as text such as "1 A=B, 3 C", and that the triangle counts as the
 * horse itself.
 */
import { expect, it } from 'vitest';
import { Constants } from '#app/util/constants';
import { placedOf } from './first-three';

const [tied, alone] = [true, false];

it.each([
  ['no dead heat', [alone, alone, alone], '1 A, 2 B, 3 C'],
  ['for first', [tied, tied, alone], '1 A=B, 3 C'],
  ['for second', [alone, tied, tied], '1 A, 2 B=C'],
  ['for third', [alone, alone, tied, tied], '1 A, 2 B, 3 C=D'],
  ['three at once', [tied, tied, tied], '1 A=B=C'],
  ['for first and for third', [tied, tied, tied, tied], '1 A=B, 3 C=D'],
  ['no result', [], ''],
])('gives each place to all that share it: %s', (_, areLevel, expected) => {
  // Takes as many names as there are flags: four bring in D, none gives an empty text.
  const placed = placedOf([...'ABCD'].slice(0, areLevel.length), areLevel);
  const lines = placed.map(
    ({ place, finishers }) => `${place} ${finishers.map(({ name }) => name).join('=')}`,
  );
  expect(lines.join(', ')).toBe(expected);
});

it('knows the horse itself', () => {
  const [, second] = placedOf(['A', Constants.CHAR_TRIANGLE], []);
  expect(second!.finishers[0]!.isOwn).toBe(true);
});

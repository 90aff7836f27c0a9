/*
 * Pins down that parts compare as numbers, so 10.0.0 beats 9.9.9, and that a difference in the
 * fourth part does not count.
 */
import { expect, it } from 'vitest';
import { compareVersions } from './compare-versions';

it.each([
  ['4.6.0', '4.5.0', true],
  ['4.5.0', '4.5.0', false],
  ['4.5.1', '4.6.0', false],
  ['5.0.0', '4.9.9', true],
  ['10.0.0', '9.9.9', true],
  ['4.6', '4.5.0', true],
  ['4.5', '4.5.1', false],
  ['5.x.1', '5.0.0', false],
  ['4.6.0.2', '4.6.0.1', false],
])('takes %s as newer than %s: %s', (server, app, isNewer) => {
  expect(compareVersions(server, app)).toBe(isNewer);
});

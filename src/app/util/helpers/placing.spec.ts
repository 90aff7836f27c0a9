/*
 * Checks how a stored finish code becomes a placing, one row for each kind of result.
 */
import { expect, it } from 'vitest';
import { placingOf } from './placing';

// The void row carries code 1 to show that voiding overrides even a win. An undefined finishPlace
// also matches a missing one under toEqual.
it.each([
  ['a place', 14, false, { place: '14', finishPlace: 14, outcome: '', hasRun: true }],
  ['a fall', 17, false, { place: 'EF', finishPlace: undefined, outcome: 'EF', hasRun: true }],
  ['a withdrawal', 26, false, { place: 'WX_A', finishPlace: undefined, outcome: 'WX_A', hasRun: false }],
  ['no result yet', null, false, { place: '--', finishPlace: undefined, outcome: '', hasRun: false }],
  ['a void race', 1, true, { place: 'VOID', finishPlace: undefined, outcome: 'raceCancelled', hasRun: false }],
])('says %s as the papers do', (_, code, isVoid, placing) => {
  expect(placingOf(code, isVoid)).toEqual(placing);
}); // prettier-ignore

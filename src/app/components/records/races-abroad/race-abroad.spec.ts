/*
 * Checks which names stand for the first three abroad and which of them shared a place.
 */
import { expect, it } from 'vitest';
import { type OverseasFormRecord } from '#app/model/overseas-record';
import { finishersOf } from './race-abroad';

/**
 * The second finisher bears the horse's former name and so becomes the triangle. The third is the
 * text 'null', which is dropped from both lists, keeping their indexes in step.
 */
const race = {
  FormerName: 'Late Lantern',
  Finisher1Name: 'Plum & Co',
  Finisher2Name: 'Late Lantern',
  Finisher3Name: 'null',
  Finisher1Country: 'IRE',
} as OverseasFormRecord;

it.each([
  ['the horse itself, and nobody where the name is missing', {}, ['Plum &#38; Co (IRE)', '&#9650;'], [false, false]],
  ['two level for first', { DeadheatPlace: 1, Finisher3Name: 'C' }, ['Plum &#38; Co (IRE)', '&#9650;', 'C'], [true, true, false]],
  ['two level for second', { DeadheatPlace: 2, Finisher3Name: 'C' }, ['Plum &#38; Co (IRE)', '&#9650;', 'C'], [false, true, true]],
])('names the first three: %s', (_, change, names, areLevel) => {
  expect(finishersOf({ ...race, ...change })).toEqual({ names, areLevel });
}); // prettier-ignore

/*
 * Checks which races are detailed in each view, on a phone and on a tablet.
 */
import { expect, it } from 'vitest';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { partOf } from '#app/providers/data/testing/part-of';
import { VIEW_MODE } from '#app/util/enums/index';
import { detailedRaces } from './detailed-races';

/**
 * The ids are positions, newest first. SUMMARY on a tablet passes over null and 15 and takes id 2.
 */
const entries = [null, 15, 2, 1, 14].map((FinishPlace, i) => ({
  kind: 'race' as const,
  id: String(i),
  race: partOf<HorseFormRecord>({ FinishPlace }),
}));

it.each([
  ['SUMMARY', false, '2'],
  ['DETAIL', false, '012'],
  ['PROFESSION', false, '01234'],
  ['SUMMARY', true, '01234'],
  ['DETAIL', true, '01234'],
] as const)('%s, on a phone: %s', (view, isMobile, ids) => {
  expect([...detailedRaces(entries, VIEW_MODE[view], isMobile)].join('')).toBe(ids);
});

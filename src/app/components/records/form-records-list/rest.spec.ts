/*
 * Checks restBefore for a race day of 2026-01-14, with one trial ten days earlier that counts only
 * when no earlier race does.
 */
import { expect, it } from 'vitest';
import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { partOf } from '#app/providers/data/testing/part-of';
import { restBefore } from './rest';

/**
 * With its time, a race on the 14th sorts after the bare "2026-01-14", so only its missing place
 * keeps it from ending the rest.
 */
const race = (day: string, FinishPlace: number | null, Censored = 0) =>
  partOf<HorseFormRecord>({ RaceDateTime: `${day} 19:15:00`, FinishPlace, Censored });
const trials = [partOf<BarrierTrialRecord>({ TrialDate: '2026-01-04 06:00:00' })];

// Place 23 is passed over, so 14 days count from 2025-12-31; the void race counts, giving 7.
it.each([
  ['a new horse', [], { isNew: true, days: 10 }],
  ['a new horse whose race is not over', [race('2026-01-14', null)], { isNew: true, days: 10 }],
  [
    'a horse that ran and was withdrawn since',
    [race('2026-01-07', 23), race('2025-12-31', 4)],
    { isNew: false, days: 14 },
  ],
  [
    'a horse whose last race was void',
    [race('2026-01-07', 21, 1), race('2025-12-31', 4)],
    { isNew: false, days: 7 },
  ],
  ['a new horse after its first race', [race('2026-01-14', 7)], undefined],
])('knows the rest of %s', (_, races, rest) => {
  expect(restBefore('2026-01-14', { races, trials })).toEqual(rest);
});

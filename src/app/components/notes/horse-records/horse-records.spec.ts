/*
 * Checks how `readHorseRecords` treats hidden results and which day it hands to the query for
 * trials. The races go in with the parameter, so the stubbed database needs nothing but the method
 * for trials.
 */
import { expect, it, vi } from 'vitest';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type DbProvider } from '#app/providers/data/db';
import { partOf } from '#app/providers/data/testing/part-of';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { readHorseRecords } from './horse-records';

it('gives nothing away of a race whose result the user hides, and lists it only while it is open', async () => {
  const winning = (RaceHorseID: number) =>
    partOf<HorseFormRecord>({ RaceHorseID, HorseID: 1, RaceDateTime: '2026-01-14 19:20:00', FinishPlace: 1 });
  const db = partOf<DbProvider>({ getBarrierTrialForFormRecords: async () => ({ records: [] }) });
  const note = { keyType: RACING_NOTES_KEY_TYPE.RaceHorse, key: 2, horseId: 1 };
  const races = { horseFormRecords: [winning(1), winning(2)] };
  // The callback hides 14 January, the day of both races. Race 1 is filtered out, while race 2
  // stays because its `RaceHorseID` equals the key of the open note.
  const records = await readHorseRecords(db, { ...note, ...races }, (day) => day !== '2026-01-14');
  expect(records).toHaveLength(1);
  expect(records[0]).toMatchObject({ note });
  // Searching the whole as text also catches a result nested in `race`, which a hidden race must
  // not carry.
  expect(JSON.stringify(records)).not.toMatch(/place|FinishPlace/);
});

it.each([
  ['of the page that it is opened from', '2026-01-28', '2026-01-28'],
  ['of the race itself', undefined, '2026-01-14'],
])(
  'counts the days of the trials before the race day %s, also when the note on another record follows',
  async (_, raceDate, day) => {
    const race = partOf<HorseFormRecord>({ RaceHorseID: 2, HorseID: 1, RaceDateTime: '2026-01-14 19:20:00' });
    const getBarrierTrialForFormRecords = vi.fn(async () => ({ records: [] }));
    const db = partOf<DbProvider>({ getBarrierTrialForFormRecords });
    const note = { keyType: RACING_NOTES_KEY_TYPE.RaceHorse, key: 2, horseId: 1, raceDate };
    const [record] = await readHorseRecords(db, { ...note, horseFormRecords: [race] }, () => false);
    expect(getBarrierTrialForFormRecords).toHaveBeenCalledWith(1, day);
    // The day is passed on in the record's own note, so changing to that record keeps the same
    // reference day.
    expect(record!.note.raceDate).toBe(day);
  },
);

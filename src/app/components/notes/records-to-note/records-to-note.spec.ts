/*
 * Runs readHorseRecords on two wins of one day, with a database stub that returns no trials, and
 * looks at what is left when that day's results are hidden.
 */
import { expect, it } from 'vitest';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type DbProvider } from '#app/providers/data/db';
import { partOf } from '#app/providers/data/testing/part-of';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { readHorseRecords } from './records-to-note';

it('gives nothing away of a race whose result the user hides, and lists it only while it is open', async () => {
  const winning = (RaceHorseID: number) =>
    partOf<HorseFormRecord>({ RaceHorseID, HorseID: 1, RaceDateTime: '2026-01-14 19:20:00', FinishPlace: 1 });
  const db = partOf<DbProvider>({ getBarrierTrialForFormRecords: async () => ({ records: [] }) });
  const note = { keyType: RACING_NOTES_KEY_TYPE.RaceHorse, key: 2, horseId: 1 };
  const races = { horseFormRecords: [winning(1), winning(2)] };
  // The callback answers false for the day of both races. Only race 2 stays, since its id is the
  // key of the open note.
  const records = await readHorseRecords(db, { ...note, ...races }, (day) => day !== '2026-01-14');
  expect(records).toHaveLength(1);
  expect(records[0]).toMatchObject({ note });
  // Searching the serialised text finds a leaked place at any depth.
  expect(JSON.stringify(records)).not.toMatch(/place|FinishPlace/);
});

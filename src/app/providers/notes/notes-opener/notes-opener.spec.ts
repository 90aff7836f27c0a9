/*
 * Replaces the dialog with one that changes the record it is given and closes at once, then
 * compares what `open` returns with the caller's own record.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';
import { UsedFeatures } from '#app/providers/notices/banners/used-features';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { NotesOpener } from './notes-opener';

it('tells the record that the editor showed last, and leaves that of its opener as it was', async () => {
  const openDialog = async (_: string, { racingNotesParam }: { racingNotesParam: RacingNotesParam }) => {
    // Writes into the object itself, because `open` takes its result from there after the dialog
    // has closed.
    racingNotesParam.key = 2;
    return { onDidDismiss: async () => ({}) };
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: PageOpener, useValue: { openDialog } },
      { provide: UsedFeatures, useValue: { note: () => {} } },
    ],
  });
  const record = { keyType: RACING_NOTES_KEY_TYPE.RaceHorse, key: 1, horseId: 7 };
  expect(await TestBed.inject(NotesOpener).open(record)).toEqual({ ...record, key: 2 });
  // Still 1, because `open` hands the dialog a copy.
  expect(record.key).toBe(1);
});

/*
 * Runs `NoteMarks` on a storage and a database that answer for whichever member the variable
 * `member` holds. It checks that several rows of one record become one mark, and that the mark is
 * withheld as soon as the member changes.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { DbProvider } from '#app/providers/data/db';
import { RACING_NOTES_KEY_TYPE, ReminderColorType } from '#app/util/enums/notes';
import { NoteMarks } from './note-marks';

const { RaceHorse: keyType, TrialResult } = RACING_NOTES_KEY_TYPE;
const { Yellow, Red } = ReminderColorType;
const row = { KeyType: keyType, Key: 7, ColorType: null, Words: '', HasMemo: 0, HasAlert: 0 };

it('sums up what is noted on a record, and shows none of it to the next member', async () => {
  let member = 1;
  const stored = new Map([
    [
      1,
      [
        { ...row, ColorType: Yellow },
        { ...row, ColorType: Red },
        { ...row, Words: 'Boxed in', HasAlert: 1 },
      ],
    ],
    [2, []],
  ]);
  TestBed.configureTestingModule({
    providers: [
      { provide: CustomStorageProvider, useValue: { get: () => member } },
      { provide: DbProvider, useValue: { getNoteMarks: async () => stored.get(member) } },
    ],
  });
  const marks = TestBed.inject(NoteMarks);
  const sum = { colours: [Yellow, Red], words: 'Boxed in', hasMemo: false, hasAlert: true };
  // The constructor starts the read without waiting for it, so the mark is undefined at first and
  // has to be polled for.
  await vi.waitFor(() => expect(marks.of({ keyType, key: 7 })).toEqual(sum));
  expect(marks.of({ keyType: TrialResult, key: 7 })).toBeUndefined();

  member = 2;
  // No new read has run here: the marks held are still those of member 1, and the comparison in
  // `of` alone hides them.
  expect(marks.of({ keyType, key: 7 })).toBeUndefined();
  member = 1;
  TestBed.inject(TempCustomEventService).publish('clientDb:completed');
  await vi.waitFor(() => expect(marks.of({ keyType, key: 7 })).toEqual(sum));
});

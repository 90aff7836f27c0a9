/*
 * Keeps one merged mark for each noted record in a signal, together with the member it was read
 * for. The constructor and two topics start a read, whose result replaces the whole map, and `of`
 * looks records up there without asking the database. A mark is given out only while its member is
 * still the one in storage.
 */
import { inject, Injectable, signal } from '@angular/core';
import { type NoteMark, type RacingNotesParam } from '#app/model/racing-notes';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { DbProvider } from '#app/providers/data/db';
import { type StoredMark } from '#app/providers/data/user-data/queries/user-notes';
import { Constants } from '#app/util/constants';
import { LatestRequest } from '#app/util/latest-request';

type Noted = Pick<RacingNotesParam, 'keyType' | 'key'>;

/** Which records of horses the user has noted something on, for all lists that show records. */
@Injectable({ providedIn: 'root' })
export class NoteMarks {
  private readonly db = inject(DbProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly reading = new LatestRequest();
  /**
   * `storage` has to be declared above this field, because the initializer already reads the
   * member through it.
   */
  private readonly known = signal({ member: this.member, marks: marksOf([]) });

  constructor() {
    const events = inject(TempCustomEventService);
    // Also after a sign-in.
    for (const topic of ['dataChanged:notes', 'clientDb:completed'] as const)
      events.subscribe(topic, () => this.read());
    void this.read();
  }

  /** Undefined without a note. What shows it follows every change by itself. */
  of(record: Noted): NoteMark | undefined {
    // Reading the signal first makes a template or computed value depend on it even when the
    // result is undefined, so the next read refreshes it.
    const { member, marks } = this.known();
    return member === this.member ? marks.get(keyOf(record)) : undefined;
  }

  private get member(): unknown {
    return this.storage.get(Constants.STORAGE_KEY_USER_ID);
  }

  private async read(): Promise<void> {
    // Taken before the wait: if the member changes meanwhile, the result still carries the old one
    // and `of` withholds it.
    const { member } = this;
    await this.reading.run(
      () => this.db.getNoteMarks(),
      (stored) => this.known.set({ member, marks: marksOf(stored) }),
    );
  }
}

function marksOf(stored: readonly StoredMark[]): ReadonlyMap<string, NoteMark> {
  const marks = new Map<string, NoteMark>();
  for (const { KeyType: keyType, Key: key, ColorType, Words, HasMemo, HasAlert } of stored) {
    const name = keyOf({ keyType, key });
    const mark = marks.get(name) ?? { colours: [], words: '', hasMemo: false, hasAlert: false };
    if (ColorType && !mark.colours.includes(ColorType)) mark.colours.push(ColorType);
    // The first words that aren't empty win; rows that follow don't replace them.
    mark.words ||= Words;
    mark.hasMemo ||= !!HasMemo;
    mark.hasAlert ||= !!HasAlert;
    marks.set(name, mark);
  }
  return marks;
}

/**
 * The slash keeps pairs apart: without it, 1 with 23 and 12 with 3 would both give 123.
 */
const keyOf = ({ keyType, key }: Noted) => `${keyType}/${key}`;

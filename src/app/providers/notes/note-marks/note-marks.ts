import { inject, Injectable, signal } from '@angular/core';
import { type NoteMark, type RacingNotesParam } from '#app/model/racing-notes';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { DbProvider } from '#app/providers/data/db';
import { type StoredMark } from '#app/providers/data/user-data/queries/user-notes';
import { LatestRequest } from '#app/util/latest-request';

type Noted = Pick<RacingNotesParam, 'keyType' | 'key'>;

/** Which records of horses the user has noted something on, for all lists that show records. */
@Injectable({ providedIn: 'root' })
export class NoteMarks {
  private readonly db = inject(DbProvider);
  private readonly reading = new LatestRequest();
  private readonly marks = signal<ReadonlyMap<string, NoteMark>>(new Map());

  constructor() {
    inject(TempCustomEventService).subscribe('dataChanged:notes', () => this.read());
    void this.read();
  }

  /** Undefined without a note. What shows it follows every change by itself. */
  of(record: Noted): NoteMark | undefined {
    return this.marks().get(keyOf(record));
  }

  private async read(): Promise<void> {
    await this.reading.run(
      () => this.db.getNoteMarks(),
      (stored) => this.marks.set(marksOf(stored)),
    );
  }
}

function marksOf(stored: readonly StoredMark[]): ReadonlyMap<string, NoteMark> {
  const marks = new Map<string, NoteMark>();
  for (const { KeyType: keyType, Key: key, ColorType, HasWords, HasMemo, HasAlert } of stored) {
    const name = keyOf({ keyType, key });
    const mark = marks.get(name) ?? { colours: [], hasWords: false, hasMemo: false, hasAlert: false };
    if (ColorType && !mark.colours.includes(ColorType)) mark.colours.push(ColorType);
    mark.hasWords ||= !!HasWords;
    mark.hasMemo ||= !!HasMemo;
    mark.hasAlert ||= !!HasAlert;
    marks.set(name, mark);
  }
  return marks;
}

const keyOf = ({ keyType, key }: Noted) => `${keyType}/${key}`;

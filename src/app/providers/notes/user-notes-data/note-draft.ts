import { inject, Injectable } from '@angular/core';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { DbProvider } from '#app/providers/data/db';
import { type UnsavedNotes } from './user-notes-data';

/**
 * What the user had changed in a note without saving when the phone ended the app. It lies in the member's own file on
 * this device, one for each record, for the next time that this note is opened.
 */
@Injectable({ providedIn: 'root' })
export class NoteDraft {
  private readonly db = inject(DbProvider);

  async read(record: NotedRecord): Promise<Draft | null> {
    const text = await this.db.getLocalParam(nameOf(record));
    return text ? (JSON.parse(text) as Draft) : null;
  }

  async keep(record: NotedRecord, draft: Draft): Promise<void> {
    await this.db.updateLocalParam(nameOf(record), JSON.stringify(draft));
  }

  async remove(record: NotedRecord): Promise<void> {
    await this.db.updateLocalParam(nameOf(record), '');
  }
}

export interface Draft {
  notes: UnsavedNotes | null;
  memo: string | null;
  /** Missing in what an earlier version has kept. */
  memoNumber?: number;
}

type NotedRecord = Pick<RacingNotesParam, 'keyType' | 'key'>;

const nameOf = ({ keyType, key }: NotedRecord) => `RacingNotesDraft/${keyType}/${key}`;

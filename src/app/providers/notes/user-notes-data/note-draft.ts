import { inject, Injectable } from '@angular/core';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { DbProvider } from '#app/providers/data/db';
import { type UnsavedNotes } from './user-notes-data';

const PARAM = 'RacingNotesDraft';

/**
 * What the user had changed in a note without saving when the phone ended the app. It lies in the member's own file on this device, for
 * the next time that this note is opened.
 */
@Injectable({ providedIn: 'root' })
export class NoteDraft {
  private readonly db = inject(DbProvider);

  async read({ keyType, key }: RacingNotesParam): Promise<Draft | null> {
    const text = await this.db.getLocalParam(PARAM);
    const draft = text ? (JSON.parse(text) as StoredDraft) : null;
    return draft?.keyType === keyType && draft.key === key ? draft : null;
  }

  async keep({ keyType, key }: RacingNotesParam, draft: Draft): Promise<void> {
    await this.db.updateLocalParam(PARAM, JSON.stringify({ keyType, key, ...draft } satisfies StoredDraft));
  }

  async remove(): Promise<void> {
    await this.db.updateLocalParam(PARAM, '');
  }
}

export interface Draft {
  notes: UnsavedNotes | null;
  memo: string | null;
}

type StoredDraft = Draft & Pick<RacingNotesParam, 'keyType' | 'key'>;

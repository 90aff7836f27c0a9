import { inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';
import { UsedFeatures } from '#app/providers/notices/banners/used-features';

/** Under which `UsedFeatures` knows the notes. */
export const NOTES_FEATURE = 'notes';

/** The one way to the editor of racing notes. What a save changed is told by the topic `dataChanged:notes`. */
@Injectable({ providedIn: 'root' })
export class NotesOpener {
  private readonly pages = inject(PageOpener);
  private readonly features = inject(UsedFeatures);
  /** A note is being read or written. */
  readonly isOpen = new BehaviorSubject(false);

  /** Resolves when the editor has closed, with the record shown last; without one when it didn't open. */
  async open(racingNotesParam: RacingNotesParam): Promise<RacingNotesParam | undefined> {
    const params = { racingNotesParam: { ...racingNotesParam } };
    const editor = await this.pages.openDialog('edit-racing-notes', params, 'racingNotesModal');
    this.features.note(NOTES_FEATURE);
    if (!editor) return undefined;
    this.isOpen.next(true);
    await editor.onDidDismiss();
    this.isOpen.next(false);
    // The editor has written there what it showed last.
    return params.racingNotesParam;
  }
}

import { inject, Injectable } from '@angular/core';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { PageOpener } from '#app/providers/navigation/page-opener/page-opener';

/** The one way to the editor of racing notes. What a save changed is told by the topic `dataChanged:notes`. */
@Injectable({ providedIn: 'root' })
export class NotesOpener {
  private readonly pages = inject(PageOpener);

  /** Resolves when the editor has closed, with the record shown last; without one when it didn't open. */
  async open(racingNotesParam: RacingNotesParam): Promise<RacingNotesParam | undefined> {
    // The editor keeps it up to date, so that it is there whichever way the user takes out.
    const shown = { ...racingNotesParam };
    const params = { racingNotesParam: shown };
    const editor = await this.pages.openDialog('edit-racing-notes', params, 'racingNotesModal');
    await editor?.onDidDismiss();
    return editor && shown;
  }
}

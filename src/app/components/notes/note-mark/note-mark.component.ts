import { ChangeDetectionStrategy, Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { NoteMarks } from '#app/providers/notes/note-marks/note-marks';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';

/** What the user has noted on a record, at a glance. It opens the note, also where there is none yet. */
@Component({
  selector: 'note-mark',
  imports: [TranslatePipe],
  template: `
    <button type="button" [attr.aria-label]="'racingNotes' | translate" (click)="opener.open(record)">
      @if (marks.of(record); as mark) {
        <img src="./assets/imgs/ico-has-notes.svg" alt="" />
      }
    </button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NoteMarkComponent {
  protected readonly marks = inject(NoteMarks);
  protected readonly opener = inject(NotesOpener);

  @Input({ required: true }) record!: RacingNotesParam;
}

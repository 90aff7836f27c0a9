import { ChangeDetectionStrategy, Component, inject, Input } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { type NoteMark, type RacingNotesParam } from '#app/model/racing-notes';
import { NoteMarks } from '#app/providers/notes/note-marks/note-marks';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';
import { noteColour, ReminderColorType } from '#app/util/enums/notes';

/**
 * What the user has noted on a record, at a glance: a tab at the edge of its row, in the colours of the notes, with a
 * sign for words, memo and alert. It opens the note. Where there is none yet, mouse and keyboard find a pencil.
 *
 * The row is positioned and leaves it room: `@use 'note-mark'`.
 */
@Component({
  selector: 'note-mark',
  imports: [IconComponent, TranslatePipe],
  template: `
    @let mark = marks.of(record);
    <button
      type="button"
      [class.none]="!mark"
      [attr.aria-label]="mark ? describe(mark) : ('writeNote' | translate)"
      [title]="mark ? mark.words : ('writeNote' | translate)"
      (click)="open($event)"
    >
      @if (mark) {
        <span class="colours">
          @for (colour of mark.colours; track colour) {
            <span [style.background]="colourOf(colour)"></span>
          }
        </span>
        @if (mark.words || mark.hasMemo || mark.hasAlert) {
          <span class="signs">
            @if (mark.hasAlert) {
              <app-icon class="solid" name="bell" />
            }
            @if (mark.words) {
              <app-icon name="words" />
            }
            @if (mark.hasMemo) {
              <app-icon class="solid" name="microphone" />
            }
          </span>
        }
      } @else {
        <app-icon name="pencil" />
      }
    </button>
  `,
  styleUrl: './note-mark.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NoteMarkComponent {
  protected readonly marks = inject(NoteMarks);
  private readonly opener = inject(NotesOpener);
  private readonly translate = inject(TranslateService);

  @Input({ required: true }) record!: RacingNotesParam;

  protected readonly colourOf = noteColour;

  protected describe({ colours, words, hasMemo, hasAlert }: NoteMark): string {
    const parts = [
      'racingNotes',
      ...colours.map((colour) => `mark${ReminderColorType[colour]}`),
      ...(hasAlert ? ['rowAlert'] : []),
      ...(words ? ['noteWords'] : []),
      ...(hasMemo ? ['noteMemo'] : []),
    ];
    return parts.map((part) => this.translate.instant(part)).join(', ');
  }

  /** The row has an answer of its own to taps. */
  protected open(click: Event): void {
    click.stopPropagation();
    void this.opener.open(this.record);
  }
}

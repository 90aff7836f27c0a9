import { Directive, EventEmitter, inject, Input, Output } from '@angular/core';
import { LongPressDirective } from '#app/directives/long-press.directive';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { NoteMarks } from '#app/providers/notes/note-marks/note-marks';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';

/** Pixels from the edge of the record: the mark is narrow, a finger is not. */
const REACH = 44;

/**
 * On the element of a horse's record: a finger that rests there opens the user's note on it, and so does a tap at the
 * edge where the note's mark is. For keyboard and mouse there is `note-mark`; on a touch
 * screen, where that hides until there is a note, a mouse holds the record as a finger does.
 */
@Directive({ selector: '[appRacingNotesField]' })
export class RacingNotesFieldDirective extends LongPressDirective {
  private readonly opener = inject(NotesOpener);
  private readonly marks = inject(NoteMarks);

  @Input({ required: true }) racingNotesParam!: RacingNotesParam;
  /** False where a tap at the edge means something else. */
  @Input() isMarkedAtEdge = true;
  /** Once for each time that the editor has closed, with the record shown last. */
  @Output() readonly closed = new EventEmitter<RacingNotesParam>();

  constructor() {
    super();
    this.isForMouse = matchMedia('(hover: none)').matches;
    this.appLongPress.subscribe(() => this.showNotes());
    // Before the record itself hears of the tap.
    this.element.addEventListener('click', (click) => this.isForMark(click) && this.take(click), true);
  }

  async showNotes(): Promise<void> {
    const param = await this.opener.open(this.racingNotesParam);
    if (param) this.closed.emit(param);
  }

  private isForMark({ pointerType, clientX }: PointerEvent): boolean {
    if (!this.isMarkedAtEdge || pointerType === 'mouse' || !this.marks.of(this.racingNotesParam))
      return false;
    return clientX - this.element.getBoundingClientRect().left <= REACH;
  }

  private take(click: Event): void {
    click.stopPropagation();
    click.preventDefault();
    void this.showNotes();
  }
}

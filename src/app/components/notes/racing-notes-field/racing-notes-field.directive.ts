import { Directive, EventEmitter, inject, Input, Output } from '@angular/core';
import { LongPressDirective } from '#app/directives/long-press.directive';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';

/** On the element of a horse's record: a finger that rests there opens the user's note on it. */
@Directive({ selector: '[appRacingNotesField]', hostDirectives: [LongPressDirective] })
export class RacingNotesFieldDirective {
  private readonly opener = inject(NotesOpener);

  @Input({ required: true }) racingNotesParam!: RacingNotesParam;
  /** Once for each time that the editor has closed, with the record shown last. */
  @Output() readonly closed = new EventEmitter<RacingNotesParam>();

  constructor() {
    inject(LongPressDirective).appLongPress.subscribe(() => this.showNotes());
  }

  async showNotes(): Promise<void> {
    const param = await this.opener.open(this.racingNotesParam);
    if (param) this.closed.emit(param);
  }
}

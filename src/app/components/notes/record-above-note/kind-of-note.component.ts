import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type UserNotesType } from '#app/model/racing-notes';
import { type RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { noteColour, ReminderColorType } from '#app/util/enums/notes';

/** The part of a record that one kind of note is about. A tap anywhere on it chooses that kind. */
@Component({
  selector: 'kind-of-note',
  imports: [TranslatePipe],
  template: `
    <button type="button" [attr.aria-pressed]="isSelected">
      <span class="ui-hidden">{{ label | translate }} {{ colourName && (colourName | translate) }}</span>
    </button>
    <b class="name" aria-hidden="true" data-fits="always"
      ><i [style.background]="colour"></i>{{ label | translate }}</b
    >
    <ng-content />
  `,
  styleUrl: './kind-of-note.component.scss',
  host: {
    '[class.selected]': 'isSelected',
    '[style.color]': 'isSelected ? null : course.color',
    '[style.background]': 'isSelected ? null : course.backgroundColor',
    '(click)': 'choose($event)',
  },
})
export class KindOfNoteComponent {
  /** Translation key. */
  @Input({ required: true }) label!: string;
  /** Where the horse ran: its colours are those of the field, until that is chosen. */
  @Input({ required: true }) course!: Pick<RaceCourseDisplayed, 'color' | 'backgroundColor'>;
  /** What the user has noted of that kind. */
  @Input() note?: UserNotesType;
  @Input() isSelected = false;
  @Output() readonly chosen = new EventEmitter<void>();

  protected get colour(): string {
    return noteColour(this.note?.ColorType);
  }

  protected get colourName(): string {
    return this.colour && `mark${ReminderColorType[this.note!.ColorType!]}`;
  }

  /** A field may stand within another. */
  protected choose(tap: Event): void {
    tap.stopPropagation();
    this.chosen.emit();
  }
}

/*
 * Lists a horse's note options in two groups, pros and cons, with a message in place of an empty
 * group. A new options input rebuilds the groups; the template then writes each tick straight into
 * the option it shows and emits that option to the parent.
 */
import { Component, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BramwixCheckboxComponent } from '#app/components/controls/checkbox/checkbox.component';
import { type UserNotesOption } from '#app/model/racing-notes';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { RACING_NOTES_CATEGORY } from '#app/util/enums/notes';

const { Pros, Cons } = RACING_NOTES_CATEGORY;

/** What one kind of note offers to tick, for the horse and against it. */
@Component({
  selector: 'reasons-to-tick',
  imports: [BramwixCheckboxComponent, TranslatePipe],
  template: `
    @for (side of sides; track side.name) {
      <section class="{{ side.name }}" data-fits-row>
        <h3 data-fits="always">
          {{ side.label + (responsive.isMobile() ? 'Short' : '') | translate }}
        </h3>
        @for (option of side.options; track option.NotesOptionID) {
          <bramwix-checkbox
            unCheckedImg="./assets/imgs/ico-tickbox-non.svg"
            [(checked)]="option.bChecked"
            (checkedChange)="ticked.emit(option)"
          >
            <span data-fits="always">{{ option.NotesMsg }}</span>
          </bramwix-checkbox>
        } @empty {
          <p class="empty" data-fits="always">{{ side.ifEmpty | translate }}</p>
        }
      </section>
    }
  `,
  styleUrl: './reasons-to-tick.component.scss',
})
export class ReasonsToTickComponent implements OnChanges {
  protected readonly responsive = inject(ResponsiveProvider);

  @Input({ required: true }) options!: readonly UserNotesOption[];
  /** Once the tick stands or is gone. */
  @Output() readonly ticked = new EventEmitter<UserNotesOption>();

  /**
   * Kept as a field, so the filters run once for a new input and not at each change detection.
   */
  protected sides: { name: string; label: string; ifEmpty: string; options: UserNotesOption[] }[] = [];

  /**
   * Angular calls this when options gets a new array; pushing to the old one leaves the groups as
   * they were.
   */
  ngOnChanges(): void {
    // Filtering copies the list but not the options: a tick sets bChecked on the parent's own
    // objects. An option of neither category shows up in no group.
    const of = (category: RACING_NOTES_CATEGORY) =>
      this.options.filter(({ Category }) => Category === category);
    this.sides = [
      {
        name: 'prosBubble',
        label: 'userNotesProsLabel',
        ifEmpty: 'userNotesProsEmptyMessage',
        options: of(Pros),
      },
      {
        name: 'consBubble',
        label: 'userNotesConsLabel',
        ifEmpty: 'userNotesConsEmptyMessage',
        options: of(Cons),
      },
    ];
  }
}

import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

let fields = 0;

/** A line of text under its name, and below it what is wrong with it. */
@Component({
  selector: 'app-text-field',
  imports: [TranslatePipe],
  template: `
    <label class="ui-field">
      {{ label | translate }}
      <input
        #input
        class="ui-input"
        [name]="name"
        [type]="type"
        [disabled]="disabled"
        [value]="text"
        [attr.inputmode]="inputMode"
        [attr.autocomplete]="autocomplete"
        [attr.maxlength]="maxLength"
        [attr.aria-invalid]="error ? true : null"
        [attr.aria-describedby]="error || hint ? noteId : null"
        (input)="textChange.emit(input.value)"
      />
    </label>
    @if (error) {
      <p class="ui-field-error" role="alert" [id]="noteId">{{ error | translate }}</p>
    } @else if (hint) {
      <p class="hint" data-fits="always" [id]="noteId">{{ hint | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .hint {
      margin: var(--space-1) 0 0;
      color: var(--ink-soft);
      font-size: var(--text-s);
    }
  `,
})
export class TextFieldComponent {
  @Input() text = '';
  @Output() readonly textChange = new EventEmitter<string>();
  /** Key of its name on screen. */
  @Input({ required: true }) label!: string;
  @Input({ required: true }) name!: string;
  @Input() type: 'text' | 'email' = 'text';
  @Input() disabled = false;
  @Input() inputMode?: 'numeric';
  @Input() autocomplete?: 'nickname' | 'email';
  @Input() maxLength?: number;
  /** Key of the text that says what is wrong. */
  @Input() error = '';
  /** Key of what there is to know while nothing is wrong. */
  @Input() hint = '';

  protected readonly noteId = `text-note-${fields++}`;
}

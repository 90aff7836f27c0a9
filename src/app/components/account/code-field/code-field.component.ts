import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ACTIVATION_CODE_LENGTH } from '#protocol/accounts';

let fields = 0;

/** The code of a text message. Phones offer to fill it in as soon as the message is there. */
@Component({
  selector: 'app-code-field',
  imports: [TranslatePipe],
  template: `
    <input
      #field
      class="ui-input"
      type="text"
      name="code"
      inputmode="numeric"
      autocomplete="one-time-code"
      enterkeyhint="next"
      [value]="code"
      [placeholder]="'verificationCode' | translate"
      [attr.aria-label]="'verificationCode' | translate"
      [attr.aria-invalid]="error ? true : null"
      [attr.aria-describedby]="error ? errorId : null"
      (input)="change(field)"
    />
    @if (error) {
      <p class="ui-field-error" [id]="errorId">{{ error | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    input:not(:placeholder-shown) {
      font-size: var(--text-xl);
      letter-spacing: 0.3em;
    }
  `,
})
export class CodeFieldComponent {
  @Input() code = '';
  @Output() readonly codeChange = new EventEmitter<string>();
  /** Key of the text that says what is wrong. */
  @Input() error = '';

  protected readonly errorId = `code-error-${fields++}`;

  /** Copied from a message, the code may come with blanks around it. */
  protected change(field: HTMLInputElement): void {
    const digits = field.value.replace(/\D/g, '').slice(0, ACTIVATION_CODE_LENGTH);
    if (digits !== field.value) field.value = digits;
    this.codeChange.emit(digits);
  }
}

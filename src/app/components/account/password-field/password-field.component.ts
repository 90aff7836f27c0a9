import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomPasswordInputComponent } from '#app/components/controls/custom-password-input/custom-password-input.component';

let fields = 0;

/** A password, and below it what is wrong with it. */
@Component({
  selector: 'app-password-field',
  imports: [CustomPasswordInputComponent, TranslatePipe],
  template: `
    @if (username) {
      <input
        class="ui-hidden"
        type="tel"
        autocomplete="username"
        tabindex="-1"
        aria-hidden="true"
        readonly
        [value]="username"
      />
    }
    <custom-password-input
      class="passwordInput"
      [placeHolder]="label"
      [autocomplete]="autocomplete"
      [errorId]="error ? errorId : ''"
      [realValue]="password"
      (realValueChange)="passwordChange.emit($event)"
    />
    @if (error) {
      <p class="ui-field-error" [id]="errorId">{{ error | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    custom-password-input {
      --side: 0px;
      width: 100%;
    }
  `,
})
export class PasswordFieldComponent {
  @Input() password = '';
  @Output() readonly passwordChange = new EventEmitter<string>();
  /** Key of its name. */
  @Input() label = 'memberPassword';
  @Input() autocomplete: 'current-password' | 'new-password' = 'current-password';
  /** Tells password managers whose password it is, where no other field does. */
  @Input() username = '';
  /** Key of the text that says what is wrong. */
  @Input() error = '';

  protected readonly errorId = `password-error-${fields++}`;
}

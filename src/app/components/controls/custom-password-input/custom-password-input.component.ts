import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** A password field that can show what was typed. It starts hidden. */
@Component({
  selector: 'custom-password-input',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './custom-password-input.component.html',
  styleUrl: './custom-password-input.component.scss',
})
export class CustomPasswordInputComponent {
  @Input() realValue = '';
  /** The key of the text that stands in the empty field and names it. */
  @Input() placeHolder = '';
  /** Tells password managers whether to fill in or to offer a new one. */
  @Input() autocomplete: 'current-password' | 'new-password' = 'current-password';
  /** Id of the text that says what is wrong, while something is. */
  @Input() errorId = '';
  @Output() readonly realValueChange = new EventEmitter<string>();

  isShown = false;

  changeValue(text: string): void {
    this.realValue = text;
    this.realValueChange.emit(text);
  }
}

import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** In place of what could not be read: says so, and lets the user try again. */
@Component({
  selector: 'not-read',
  imports: [TranslatePipe],
  template: `
    <div class="ui-empty" role="alert">
      <p>{{ message | translate }}</p>
      <button type="button" class="ui-button ui-button-quiet" (click)="again.emit()">
        {{ 'loadAgain' | translate }}
      </button>
    </div>
  `,
})
export class NotReadComponent {
  /** Translation key. */
  @Input({ required: true }) message = '';
  @Output() readonly again = new EventEmitter<void>();
}

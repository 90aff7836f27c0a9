/*
 * Shows a single translated close button, and a tap on it hands the closing over to the modal
 * controller.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '#app/platform/kit';
import { ModalController } from '#app/providers/base/dialogs/dialogs';
import { TranslatePipe } from '@ngx-translate/core';

/** An empty overlay that can close itself. */
@Component({
  selector: 'app-popover',
  imports: [IonContent, TranslatePipe],
  template: `<ion-content>
    <button type="button" class="ui-button ui-button-plain" (click)="close()">
      {{ 'close' | translate }}
    </button>
  </ion-content>`,
})
export class PopoverPage {
  private readonly modals = inject(ModalController);

  close() {
    // Names no overlay, so the choice is the controller's; its result goes back to the caller.
    return this.modals.dismiss();
  }
}

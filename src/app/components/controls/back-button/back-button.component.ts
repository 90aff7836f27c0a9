/*
 * Settles once, when the button is created, which of two ways out it offers, and both the slot and
 * the template follow that choice. In a dialog with no page below it shows the close button;
 * everywhere else a tap pops the page.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';

/** In a page's bar, the way out: back at its start, or at its end the cross that closes the dialog. */
@Component({
  selector: 'back-button',
  imports: [CloseNavModalButtonComponent, IconComponent, TranslatePipe],
  host: { '[attr.slot]': "closesDialog ? 'end' : 'start'" },
  template: `
    @if (closesDialog) {
      <close-nav-modal-button />
    } @else {
      <button
        class="ui-icon-button"
        type="button"
        [attr.aria-label]="'back' | translate"
        (click)="navParams.pop()"
      >
        <app-icon name="back" />
      </button>
    }
  `,
})
export class BackButtonComponent {
  protected readonly navParams = inject(CustomNavParamService);
  /**
   * Null outside a dialog, which leads to the back arrow.
   */
  private readonly dialog = inject(OpenModal, { optional: true });
  /**
   * Reads `dialog`, so it has to stand after it. A later change of `hasPageBelow` does not reach
   * it.
   */
  protected readonly closesDialog = !!this.dialog && !this.dialog.hasPageBelow;
}

import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** The close button at the end of a bar, in dialogs and on pages that were pushed. */
@Component({
  selector: 'close-nav-modal-button',
  imports: [IconComponent, TranslatePipe],
  template: `
    <button type="button" [attr.aria-label]="'close' | translate" (click)="close()">
      <app-icon name="close" />
    </button>
  `,
  styleUrl: './close-nav-modal-button.component.scss',
})
export class CloseNavModalButtonComponent {
  /** Goes back one page instead of closing the whole dialog. */
  @Input() isPopover = false;
  /** A host that listens closes itself; the button then does nothing else. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- the name that its hosts know
  @Output() readonly onClose = new EventEmitter<void>();

  private readonly dialog = inject(OpenModal, { optional: true });
  private readonly navParams = inject(CustomNavParamService);

  close(): void {
    if (this.onClose.observed) this.onClose.emit();
    else if (this.isPopover) void this.navParams.pop();
    else void this.dialog?.close();
  }
}

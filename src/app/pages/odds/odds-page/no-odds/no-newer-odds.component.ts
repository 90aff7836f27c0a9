import { Component, EventEmitter, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** Above the odds while no newer ones come. */
@Component({
  selector: 'no-connection',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div class="ui-notice ui-notice-warn" role="alert">
      <span class="text" data-fits>
        <b>{{ 'noInternet1' | translate }}</b> {{ 'noInternet2' | translate }}
      </span>
      <button
        type="button"
        class="ui-icon-button"
        [attr.aria-label]="'close' | translate"
        (click)="closeDialog()"
      >
        <app-icon name="close" />
      </button>
    </div>
  `,
  styles: `
    .ui-notice {
      align-items: center;
      margin: 0;
      padding-block: 0;
      border-radius: 0;
    }

    .text {
      flex: 1;
      padding-block: var(--space-1);
    }
  `,
})
export class NoConnectionComponent {
  @Output() readonly closePopup = new EventEmitter<void>();

  closeDialog(): void {
    this.closePopup.emit();
  }
}

import { Component, EventEmitter, inject, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DisplayChoices } from '#app/providers/settings/display-choices/display-choices';

/**
 * Back to the race cards from wherever one reads: on a phone, the header with the same button slides away. The user can
 * do without it.
 */
@Component({
  selector: 'home-fab',
  imports: [TranslatePipe],
  template: `
    @if (shortcuts().IsDisplayHorseDetailsHomeBtn) {
      <button type="button" [attr.aria-label]="'raceCardHeaderMobile' | translate" (click)="tapped.emit()">
        <img src="assets/imgs/ico-fab-bordered-home-white.svg" alt="" />
      </button>
    }
  `,
  styles: `
    button {
      display: block;
      padding: 0;
      border: 0;
      border-radius: var(--radius-full);
      background: none;

      &:active {
        opacity: 0.75;
      }
    }

    img {
      display: block;
      width: var(--touch);
      height: var(--touch);
    }
  `,
})
export class HomeFabComponent {
  @Output() readonly tapped = new EventEmitter<void>();

  protected readonly shortcuts = inject(DisplayChoices).shortcuts;
}

import { Component, EventEmitter, inject, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotificationsProvider } from '#app/providers/notices/announcements/announcements';
import { DisplayChoices } from '#app/providers/settings/display-choices/display-choices';

/**
 * Back to the race cards from wherever one reads: on a phone, the header with the same button slides away, and so does
 * the way to the inbox, of which it tells. The user can do without it.
 */
@Component({
  selector: 'home-fab',
  imports: [TranslatePipe],
  template: `
    @if (shortcuts().IsDisplayHorseDetailsHomeBtn) {
      <button type="button" (click)="tapped.emit()">
        <img src="assets/imgs/ico-fab-bordered-home-white.svg" [alt]="'raceCardHeaderMobile' | translate" />
        @if (notices.unreadCount; as count) {
          <span class="ui-unread-count">
            {{ count }}<span class="ui-hidden">{{ 'unread' | translate }}</span>
          </span>
        }
      </button>
    }
  `,
  styles: `
    button {
      position: relative;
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

  protected readonly notices = inject(NotificationsProvider);
  protected readonly shortcuts = inject(DisplayChoices).shortcuts;
}

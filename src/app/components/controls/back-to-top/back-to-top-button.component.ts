/*
 * Draws a round button with an optional count of unread items and passes a tap on to the content
 * that its host hands in.
 */
import { Component, Input } from '@angular/core';
import { type IonContent } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** Leads a long page back to its top. Its host shows it once there is a way back. */
@Component({
  selector: 'bramwix-fab',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (!isHide) {
      <button
        type="button"
        [attr.aria-label]="('backToTop' | translate) + (unreadCounter ? ' ' + unreadCounter : '')"
        (click)="scrollToTop()"
      >
        <span class="disc"><app-icon name="up" /></span>
        @if (unreadCounter > 0) {
          <span class="ui-unread-count">{{ unreadCounter }}</span>
        }
      </button>
    }
  `,
  styleUrl: './back-to-top-button.component.scss',
})
export class BramwixFabComponent {
  /**
   * Nothing is drawn until the host sets this to false.
   */
  @Input() isHide = true;
  /**
   * At 0 both the badge and the number in the spoken label are left out.
   */
  @Input() unreadCounter = 0;
  /**
   * Without it a tap does nothing.
   */
  @Input() parentContent?: Pick<IonContent, 'scrollToTop'>;

  scrollToTop(): void {
    void this.parentContent?.scrollToTop(0);
  }
}

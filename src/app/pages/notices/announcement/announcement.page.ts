/*
 * Shows a notice from its opening parameters and closes with a result for the code that opened it.
 * The action button and the close button return the same fields, with fromActionButton marking the
 * first. The landing page is only passed back, not opened here; an update notice is the one kind
 * that makes the page act itself, by going to the app store.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BramwixCheckboxComponent } from '#app/components/controls/checkbox/checkbox.component';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { AppStoreProvider } from '#app/providers/notices/app-store/app-store';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { openedWith } from '#app/providers/navigation/page-stack/go-to-page';
import type {
  NoticePrompt,
  NoticePromptResult,
} from '#app/providers/notices/announcements/announcement.types';
import { Constants } from '#app/util/constants';

const { version_update, new_version_update } = Constants.NOTIFICATION_TYPES;

/** One notice of the server, over whatever is on screen. */
@Component({
  selector: 'page-notification-prompt',
  imports: [BramwixCheckboxComponent, CloseNavModalButtonComponent, TranslatePipe],
  templateUrl: './announcement.page.html',
  styleUrl: './announcement.page.scss',
})
export class NotificationPromptPage extends BasePage {
  private readonly dialog = inject(OpenModal);
  private readonly appStore = inject(AppStoreProvider);
  private readonly responsive = inject(ResponsiveProvider);

  private readonly param = openedWith<NoticePrompt>();
  readonly typeID = this.param('typeID') ?? -1;
  readonly header = this.param('header');
  readonly message = this.param('message');
  readonly button = this.param('button');
  readonly canShowCheckBox = this.param('canShowCheckBox');
  readonly hideCloseBtn = this.param('hideCloseBtn');
  /**
   * The one parameter field that can change; result reads it when the page closes.
   */
  isChecked = this.param('isHideValue') ?? false;
  private readonly picture = this.param('image');

  protected get image(): string | null | undefined {
    if (!this.picture || typeof this.picture === 'string') return this.picture;
    // Worked out at each check, so the picture follows a change of the screen; a size exactly at
    // the breakpoint still gets the small one.
    const isWide = this.responsive.screeSize > Constants.LARGE_PROMOION_BANNER_BREAKPOINT;
    return isWide ? this.picture.large : this.picture.small;
  }

  /** The action button. */
  async showPage(): Promise<void> {
    const isUpdate = this.typeID === version_update || this.typeID === new_version_update;
    // A new_version_update without a close button must not go away: a tap leads to the store, and
    // the prompt is still there on return. Other update notices close first and then open the
    // store.
    const staysOpen = this.typeID === new_version_update && this.hideCloseBtn;
    if (!staysOpen) await this.dialog.close({ ...this.result(), fromActionButton: true });
    if (isUpdate) await this.appStore.goToAppStore();
  }

  close(): void {
    void this.dialog.close(this.result());
  }

  /**
   * Null parameters become undefined, as the optional fields of the result expect.
   */
  private result(): NoticePromptResult {
    return {
      typeID: this.typeID,
      isChecked: this.isChecked,
      landingPage: this.param('landingPage') ?? undefined,
      transparentBackground: this.param('transparentBackground') ?? undefined,
    };
  }
}

/*
 * Fetches the server's version and notices and turns them into prompts that follow each other.
 * show is the entry: it offers an update first, then filters the notices by platform and version
 * and takes the rest in turn. Each one is saved to the inbox, and some are also opened as a modal.
 * Both kinds of prompt go through open, which waits for the user's answer before the next can
 * appear.
 */
import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { ServerNotice } from '#protocol/accounts';
import { NetworkStatus } from '#app/platform/device/network-status';
import { AppUpdates } from '#app/platform/updates/app-updates';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import type { NoticePrompt, NoticePromptResult } from '#app/providers/notices/notifications/notice.types';
import { NotificationsProvider } from '#app/providers/notices/notifications/notifications';
import { TempStorageProvider } from '#app/providers/base/temp-storage/temp-storage';
import { RestService } from '#app/services/rest.service';
import { Constants } from '#app/util/constants';
import { compareVersions } from '#app/pages/lifecycle/start-up/compare-versions';
import { NotificationPromptPage } from './notification-prompt.page';

const { maintenance, announcement, new_version_update } = Constants.NOTIFICATION_TYPES;
/** News waits in the inbox, and that a version is out is told by the update prompt. */
const SHOWN_AT_ONCE: readonly number[] = [maintenance, announcement];
/** In this run of the app the user has put off the update. */
const UPDATE_PUT_OFF = 'update-put-off';

/** Asks the server what it has to say, and shows it one thing after the other. */
@Injectable({ providedIn: 'root' })
export class NoticePrompts {
  private readonly rest = inject(RestService);
  private readonly notifications = inject(NotificationsProvider);
  private readonly navModalCtrl = inject(NavModalController);
  private readonly navParams = inject(CustomNavParamService);
  private readonly translate = inject(TranslateService);
  private readonly flags = inject(TempStorageProvider);
  private readonly updates = inject(AppUpdates);
  private readonly network = inject(NetworkStatus);
  /**
   * Keeps a second call of show from opening prompts over those of the first; finally clears it,
   * also after an error.
   */
  private isShowing = false;

  async show(): Promise<void> {
    if (this.isShowing || !this.network.isOnline) return;
    this.isShowing = true;
    try {
      const { version, notices } = await this.rest.getAppNotices();
      // Only the third part between hyphens is compared: of "a-b-4.6.0" it is "4.6.0". The look is
      // not awaited, so the prompts do not wait for it.
      if (compareVersions(version.split('-')[2] ?? '', Constants.VERSION)) void this.updates.look();
      await this.offerUpdate(version);
      // One at a time, in the order of the server. An error in one ends the loop, and the
      // remaining notices are not taken in this run.
      for (const notice of await this.forThisApp(notices)) await this.take(notice);
    } catch (error) {
      // The next start asks again.
      console.warn('[NoticePrompts.show]', error);
    } finally {
      this.isShowing = false;
    }
  }

  private async offerUpdate(version: string): Promise<void> {
    const { showPrompt, isForced } = await this.notifications.getUpdateStatus(version);
    // Put off either for this run, by the flag set below, or for today, by way of the prompt's
    // check box. A forced update ignores both.
    const isPutOff =
      this.flags.get(UPDATE_PUT_OFF) === true || this.notifications.isHiddenToday(new_version_update);
    if (!showPrompt || (isPutOff && !isForced)) return;
    await this.open({
      typeID: new_version_update,
      header: this.translate.instant('updateTitle'),
      message: this.translate.instant(isForced ? 'updateForcedMsg' : 'updateOptionalMsg'),
      button: this.translate.instant('updateButton'),
      canShowCheckBox: !isForced,
      hideCloseBtn: isForced,
    });
    // Set once the prompt has closed, whatever the answer, so a later show in the same run does
    // not offer an optional update again.
    this.flags.set(UPDATE_PUT_OFF, true);
  }

  private async forThisApp(notices: readonly ServerNotice[]): Promise<ServerNotice[]> {
    // The checks are asynchronous, and filter would count any promise as true, so they are settled
    // first. Promise.all keeps the order, so entry i belongs to notice i.
    const isAllowed = await Promise.all(
      notices.map(
        async ({ platform, version }) =>
          this.notifications.isPlatformisAllowed(platform) &&
          (await this.notifications.isVersionAllowed(version)),
      ),
    );
    return notices.filter((_, i) => isAllowed[i]);
  }

  private async take(notice: ServerNotice): Promise<void> {
    const { id, typeID, header, message, button, image, landingPage, canShowCheckBox } = notice;
    // Saved before the test below, so a notice that is hidden today or not shown at once still
    // reaches the inbox.
    this.notifications.saveToInbox({ id, typeID, header, message, button, image, landingPage });
    if (!SHOWN_AT_ONCE.includes(typeID) || this.notifications.isHiddenToday(typeID)) return;
    // Falls back to the ZH_TW text only where the app's language has no entry; an empty text
    // counts as an entry. Without any texts the result is undefined.
    const inLanguage = (text?: Record<string, string>) => text?.[Constants.LANG_NAME] ?? text?.['ZH_TW'];
    await this.open({
      typeID,
      header: inLanguage(header),
      message: inLanguage(message),
      button: inLanguage(button),
      image,
      landingPage,
      canShowCheckBox,
    });
  }

  /** Resolves when the user has closed the prompt. */
  private async open(prompt: NoticePrompt): Promise<void> {
    const modal = await this.navModalCtrl.create(
      NotificationPromptPage,
      { ...prompt },
      { cssClass: 'noticePrompt', backdropDismiss: false, staysOpen: prompt.hideCloseBtn },
    );
    await modal.present();
    // This wait keeps the prompts apart: take and offerUpdate, and so the loop in show, stand
    // still until the modal is dismissed.
    const { data } = await modal.onDidDismiss<NoticePromptResult>();
    if (!data) return;
    // Without a check box on the prompt there was no choice to make, so the stored value is left
    // alone.
    if (prompt.canShowCheckBox) this.notifications.updateStorageValue(data.typeID, data.isChecked);
    if (data.fromActionButton && data.landingPage) await this.goTo(data.landingPage);
  }

  /** The server names a web address or a page of the app. */
  private async goTo(landingPage: string): Promise<void> {
    if (this.navParams.isKnownPage(landingPage)) await this.navParams.navigateByUrl(landingPage);
    else this.notifications.goToWeb(landingPage);
  }
}

import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { ServerNotice } from '#protocol/notices';
import { NetworkStatus } from '#app/platform/device/network-status';
import { AppUpdates } from '#app/platform/updates/app-updates';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import {
  type InboxNotice,
  type NoticePrompt,
  type NoticePromptResult,
  textOfNotice,
} from '#app/providers/notices/announcements/announcement.types';
import { ContactsProvider } from '#app/providers/notices/contacts/contacts';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';
import { NotificationsProvider } from '#app/providers/notices/announcements/announcements';
import { SystemLogsProvider } from '#app/providers/notices/system-logs/system-logs';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { BroadcastTopic } from '#app/providers/base/event-bus/topics';
import { TempStorageProvider } from '#app/providers/base/once-only-flags/once-only-flags';
import { RestService } from '#app/services/account-calls.service';
import { Constants } from '#app/util/constants';
import { setStickerLinks } from '#app/util/constants/run-time-values';
import { OneAtATime } from '#app/util/one-at-a-time';
import { compareVersions } from '#app/pages/lifecycle/start-up/compare-versions';
import { NotificationPromptPage } from './announcement.page';
import { QuietTimes } from './quiet-times';

const { news, version_update, new_version_update } = Constants.NOTIFICATION_TYPES;
const UPDATES: readonly number[] = [version_update, new_version_update];
/** In this run of the app the user has put off the update. */
const UPDATE_PUT_OFF = 'update-put-off';

/** Asks the server what it has to say, at the start and whenever there is more, and shows it one thing after the other. */
@Injectable({ providedIn: 'root' })
export class AnnouncementsToShow {
  private readonly rest = inject(RestService);
  private readonly notifications = inject(NotificationsProvider);
  private readonly navModalCtrl = inject(NavModalController);
  private readonly navParams = inject(CustomNavParamService);
  private readonly translate = inject(TranslateService);
  private readonly flags = inject(TempStorageProvider);
  private readonly updates = inject(AppUpdates);
  private readonly network = inject(NetworkStatus);
  private readonly systemLogs = inject(SystemLogsProvider);
  private readonly login = inject(LoginProvider);
  private readonly contacts = inject(ContactsProvider);
  private readonly quietTimes = inject(QuietTimes);
  private readonly asking = new OneAtATime(() => this.ask());
  /** Those that were closed come back with the next start, unless the user wants no more of their kind today. */
  private readonly seen = new Set<number>();
  private later?: ReturnType<typeof setTimeout>;
  /** Something may wait for the end of a quiet time. */
  private isHeldBack = false;
  private isShowingAgain = false;

  constructor() {
    const events = inject(TempCustomEventService);
    events.subscribe(BroadcastTopic.NewNotice, () => this.show());
    const lookAgain = async () => this.isHeldBack && (await this.isWelcome()) && this.show();
    // The quiet time of a race that was called off is over.
    events.subscribe('db:updated', lookAgain);
    inject(NotesOpener).isOpen.subscribe((isOpen) => isOpen || void lookAgain());
  }

  async show(): Promise<void> {
    if (!this.network.isOnline) return;
    // The next start asks again.
    await this.asking.run().catch((error) => console.warn('[AnnouncementsToShow.show]', error));
  }

  private async ask(): Promise<void> {
    const { version, notices, lists, contacts, stickerLinks } = await this.rest.getAppNotices();
    Constants.setInstallationLists(lists);
    setStickerLinks(stickerLinks);
    this.contacts.keep(contacts);
    const newest = version.split('-')[2] ?? '';
    const check = this.systemLogs.systemLogCheckVersion(newest);
    check.catch((error) => console.warn('[AnnouncementsToShow.ask]', error));
    if (compareVersions(newest, Constants.VERSION)) void this.updates.look();
    const isOutdated = await this.offerUpdate(version);
    // A visitor is met by the sign-in page alone.
    if (!this.login.isSignedIn()) return;
    this.quietTimes.endFirstRun();
    for (const notice of await this.forThisApp(notices)) await this.take(notice, isOutdated);
  }

  /** True for an app that should be updated, whether or not the user wants to hear of it now. */
  private async offerUpdate(version: string): Promise<boolean> {
    const { showPrompt, isForced } = await this.notifications.getUpdateStatus(version);
    const isPutOff =
      this.flags.get(UPDATE_PUT_OFF) === true || this.notifications.isHiddenToday(new_version_update);
    if (!showPrompt || (!isForced && (isPutOff || !(await this.isWelcome())))) return showPrompt;
    await this.open({
      typeID: new_version_update,
      header: this.translate.instant('updateTitle'),
      message: this.translate.instant(isForced ? 'updateForcedMsg' : 'updateOptionalMsg'),
      button: this.translate.instant('updateButton'),
      canShowCheckBox: !isForced,
      hideCloseBtn: isForced,
    });
    this.flags.set(UPDATE_PUT_OFF, true);
    return true;
  }

  /**
   * False in a quiet time. What waits then opens as soon as it is over, if that is in this run. A sign-in may end while a
   * notice is open, and closes it: the next one would hide why.
   */
  private async isWelcome(): Promise<boolean> {
    const wait = await this.quietTimes.left();
    clearTimeout(this.later);
    this.isHeldBack = wait > 0;
    if (wait > 0 && wait < Infinity) this.later = setTimeout(() => void this.show(), wait);
    return !wait && this.login.isSignedIn();
  }

  private async forThisApp(notices: readonly ServerNotice[]): Promise<ServerNotice[]> {
    const isAllowed = await Promise.all(
      notices.map(
        async ({ platform, version }) =>
          this.notifications.isPlatformisAllowed(platform) &&
          (await this.notifications.isVersionAllowed(version)),
      ),
    );
    return notices.filter((_, i) => isAllowed[i]);
  }

  private async take(notice: ServerNotice, isOutdated: boolean): Promise<void> {
    const { id, typeID, header, message, button, image, landingPage, canShowCheckBox } = notice;
    this.notifications.saveToInbox({ id, typeID, header, message, button, image, landingPage });
    if (this.seen.has(id) || this.notifications.isHiddenToday(typeID)) return;
    // News waits in the inbox, and whoever was offered the update need not hear of it twice.
    if (typeID === news || (UPDATES.includes(typeID) && isOutdated)) return;
    if (!(await this.isWelcome())) return;
    this.seen.add(id);
    await this.open({ ...this.promptOf(notice), canShowCheckBox });
  }

  /** A notice from the inbox, as it showed when it came. */
  async showAgain(notice: InboxNotice): Promise<void> {
    if (this.isShowingAgain) return;
    this.isShowingAgain = true;
    await this.open(this.promptOf(notice)).finally(() => (this.isShowingAgain = false));
  }

  private promptOf(notice: Omit<InboxNotice, 'createDate'>): NoticePrompt {
    const { typeID, image, landingPage } = notice;
    const button = UPDATES.includes(typeID) ? 'updateButton' : 'ok';
    return {
      typeID,
      header: textOfNotice(notice.header),
      message: textOfNotice(notice.message),
      button: textOfNotice(notice.button) ?? this.translate.instant(button),
      image,
      landingPage,
    };
  }

  /** Resolves when the user has closed the prompt. */
  private async open(prompt: NoticePrompt): Promise<void> {
    const modal = await this.navModalCtrl.create(
      NotificationPromptPage,
      { ...prompt },
      { cssClass: 'noticePrompt', backdropDismiss: false, staysOpen: prompt.hideCloseBtn },
    );
    await modal.present();
    const { data } = await modal.onDidDismiss<NoticePromptResult>();
    if (!data) return;
    if (prompt.canShowCheckBox) this.notifications.updateStorageValue(data.typeID, data.isChecked);
    if (data.fromActionButton && data.landingPage) await this.goTo(data.landingPage);
  }

  /** The server names a web address or a page of the app. */
  private async goTo(landingPage: string): Promise<void> {
    if (this.navParams.isKnownPage(landingPage)) await this.navParams.navigateByUrl(landingPage);
    else this.notifications.goToWeb(landingPage);
  }
}

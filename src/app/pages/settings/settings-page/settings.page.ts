/*
 * Holds the state and the handlers behind the controls of the settings page. The fields for text
 * size, sync and notices are read once, when the page is made, so each handler has to change the
 * field and its stored value together. Shortcuts and the triangle live in the shared
 * DisplayChoices instead, and are only toggled from here. All changes but that of the text size
 * are then passed on through UserSettingsService; the text size is announced on the event bus.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { LanguageChoiceComponent } from '#app/components/controls/language-choice/language-choice.component';
import { ToggleSwitchComponent } from '#app/components/controls/toggle-switch/toggle-switch.component';
import { SystemNotices } from '#app/platform/device/system-notices';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { DisplayChoices } from '#app/providers/settings/display-choices/display-choices';
import { UserSettingsService } from '#app/providers/settings/user-settings/user-settings';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import {
  ClientDbError,
  DisplayTextSizeData,
  EventTopic,
  FooterShortcutButtonData,
  type FooterShortcutKey,
} from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** The shortcuts that pages have. Where there is room, a horse's page keeps its header in sight, and with it the ways on. */
const SHORTCUTS: readonly FooterShortcutKey[] = [
  'IsDisplayRaceCardSwitchRaceBtn',
  'IsDisplayHorseDetailsTrackwork',
];
const SHORTCUTS_OF_PHONES: readonly FooterShortcutKey[] = [
  ...SHORTCUTS,
  'IsDisplayHorseDetailsHomeBtn',
  'IsDisplayHorseDetailsSwitchHorse',
];

/** How the app looks and behaves on this device. Each choice holds at once. */
@Component({
  selector: 'page-setting',
  imports: [
    BackButtonComponent,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    LanguageChoiceComponent,
    ToggleSwitchComponent,
    TranslatePipe,
  ],
  templateUrl: './settings.page.html',
  styleUrl: './settings.page.scss',
})
export class SettingPage extends BasePage {
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly server = inject(WebSocketService);
  private readonly syncDbManager = inject(SyncDbManagerProvider);
  private readonly userSettingsProvider = inject(UserSettingsService);
  private readonly systemNotices = inject(SystemNotices);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly briefNotice = inject(BriefNotice);
  protected readonly choices = inject(DisplayChoices);

  protected readonly constants = Constants;
  protected readonly displayTextSizeData = DisplayTextSizeData;
  protected readonly hasNotices = this.systemNotices.isAvailable;

  /**
   * Nothing stored makes 0 or NaN, and so does text that is no number. Both count as false, so the
   * standard size takes over.
   */
  protected selectedDisplayTextSize =
    Number(this.storage.get(Constants.STORAGE_KEY_DISPLAY_TEXT_ZOOM)) ||
    Constants.DEFAULT_SET_STANDARD_TEXT_ZOOM;
  /**
   * The switch is the opposite of what is stored: storage says "paused", this field says "on".
   */
  protected autoDbSync = !Util.isDbSyncPaused(this.storage);
  /**
   * Needs the system's permission and the user's own choice. With a stored true but the permission
   * withdrawn, the switch starts as off; with nothing stored, it is off as well.
   */
  protected enableNotification =
    this.systemNotices.isAllowed && this.storage.get(Constants.STORAGE_KEY_ALLOW_NOTIFICATION) === true;

  /**
   * The lists above only decide which keys pass; the order is that of FooterShortcutButtonData. It
   * is worked out at each reading, so it follows isMobile().
   */
  protected get showShortcutButtonsData() {
    const shortcuts = this.responsive.isMobile() ? SHORTCUTS_OF_PHONES : SHORTCUTS;
    return FooterShortcutButtonData.filter(({ Key }) => shortcuts.includes(Key));
  }

  protected onChangeDisplayTextSize(percent: number): void {
    this.selectedDisplayTextSize = percent;
    this.storage.set(Constants.STORAGE_KEY_DISPLAY_TEXT_ZOOM, percent);
    // Comes after the storing, so that a listener who reads the size from storage finds the new
    // one.
    this.events.publish(EventTopic.ChangeFontSize);
  }

  protected toggleFooterShortcutButtons(key: FooterShortcutKey): void {
    this.choices.toggleShortcut(key);
    void this.userSettingsProvider.send();
  }

  protected async toggleUseTradfirst3HorseDisplay(): Promise<void> {
    this.choices.toggleTriangle();
    // Read after the toggle, so the log tells the new state and not the one before.
    const choice = this.choices.hasTriangle();
    this.log(`Setting Changed: ${choice}`, ClientDbError.DebugInfo);
    // Asked before the send. Without a connection at that moment a failed send is expected and
    // stays out of the log; only one that failed in spite of a connection is logged as an error.
    const isReachable = this.server.isReachable();
    const isSent = await this.userSettingsProvider.send();
    if (isReachable && !isSent) this.log(`Error: ${choice}`, ClientDbError.RuntimeError);
  }

  /** Whoever turns it on again gets at once what has waited. */
  protected toggleAutoDbSync(): void {
    this.autoDbSync = !this.autoDbSync;
    // Stored the other way round: switching sync on writes false under the pause key, switching it
    // off writes true.
    this.storage.set(Constants.STORAGE_KEY_PAUSE_DB_SYNC, !this.autoDbSync);
    void this.userSettingsProvider.send();
    if (this.autoDbSync) void this.syncDbManager.sync('settings');
  }

  /** The system asks the user once; a refusal can only be taken back in its own settings. */
  protected async toggleAgree(): Promise<void> {
    // Permission is asked for only on the way from off to on; switching off skips the request.
    // After a refusal the method ends here, with the field and the stored value still as they
    // were.
    if (!this.enableNotification && !(await this.systemNotices.requestPermission())) {
      return this.briefNotice.say('noticesRefused');
    }
    this.enableNotification = !this.enableNotification;
    this.storage.set(Constants.STORAGE_KEY_ALLOW_NOTIFICATION, this.enableNotification);
    void this.userSettingsProvider.send();
  }

  private log(text: string, kind: ClientDbError): void {
    // Callers do not wait for the log, so a rejection has to end here, or it would turn up as an
    // unhandled one.
    this.server.systemLog(-60, `[UseTradfirst3HorseDisplay] ${text}`, kind).catch(() => undefined);
  }
}

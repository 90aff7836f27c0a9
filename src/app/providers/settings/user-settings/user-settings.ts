import { inject, Injectable } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { DisplayChoices } from '#app/providers/settings/display-choices/display-choices';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { type FooterShortcutKey } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** The server's copy of what the user chose on this device. */
@Injectable({ providedIn: 'root' })
export class UserSettingsService {
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly choices = inject(DisplayChoices);
  private readonly server = inject(WebSocketService);

  /** Counts the choices, so that one made during a send is sent after it. */
  private version = 0;
  private sending?: Promise<boolean>;

  /** From here on, what waits is sent as soon as there is a connection. */
  start(): void {
    this.events.subscribe('userSettings:changeLanguage', () => void this.send());
    this.server.reachable$.subscribe(() => void this.sendWaiting());
  }

  get userSettings(): Record<string, boolean> {
    const languages = [Constants.LANG_ZH_TW, Constants.LANG_ZH_CN, Constants.LANG_EN];
    const shortcuts = Object.entries(this.choices.shortcuts()) as [FooterShortcutKey, boolean][];
    return {
      ...Object.fromEntries(
        languages.map((code) => [this.parseLanguage(code), code === Constants.LANG_NAME] as const),
      ),
      ...Object.fromEntries(shortcuts.map(([key, isShown]) => [this.parseShortcutButtonKey(key), isShown])),
      showNavbar: this.storage.get<boolean>(Constants.STORAGE_KEY_SHOW_NAVBAR) ?? true,
      useTraditionalHorseDisplay: this.choices.hasTriangle(),
      autoUpdateRaceCard: !Util.isDbSyncPaused(this.storage),
      notifyRaceInfoSb: this.storage.get(Constants.STORAGE_KEY_ALLOW_NOTIFICATION) === true,
    };
  }

  /** "langZH_TW" for "ZH_TW". */
  parseLanguage(code: string): string {
    return `lang${code}`;
  }

  parseShortcutButtonKey(key: FooterShortcutKey): string {
    return key.replace(/^I/, 'i');
  }

  /**
   * After a change that the server should hear of soon. Without a connection it waits for the next one, also over a
   * restart. Resolves with whether the server has it.
   */
  send(): Promise<boolean> {
    this.version++;
    // A language chosen before the sign-in is nobody's.
    if (this.userId !== null) this.setWaiting(this.userId, true);
    return this.sendWaiting();
  }

  private async sendWaiting(): Promise<boolean> {
    const { userId } = this;
    const isWaiting = userId !== null && this.waiting.includes(userId);
    if (!isWaiting || !this.server.isReachable()) return false;
    this.sending ??= this.sendAll(userId).finally(() => (this.sending = undefined));
    return this.sending;
  }

  private async sendAll(userId: string): Promise<boolean> {
    try {
      for (let sent = -1; sent !== this.version;) {
        sent = this.version;
        await this.server.updateUserSetting(userId, this.userSettings);
      }
      this.setWaiting(userId, false);
      return true;
    } catch (error) {
      console.warn('[UserSettingsService]', error);
      return false;
    }
  }

  /** The members of this device whose choices the server has not heard. */
  private get waiting(): readonly string[] {
    return this.storage.get<string[]>(Constants.STORAGE_KEY_UNSENT_SETTINGS) ?? [];
  }

  private setWaiting(userId: string, isWaiting: boolean): void {
    const others = this.waiting.filter((id) => id !== userId);
    this.storage.set(Constants.STORAGE_KEY_UNSENT_SETTINGS, isWaiting ? [...others, userId] : others);
  }

  private get userId(): string | null {
    return this.storage.get<string>(Constants.STORAGE_KEY_USER_ID);
  }
}

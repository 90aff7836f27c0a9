/*
 * Decides which server notices fit this app's version and device, and keeps the user's choices and
 * the inbox in storage. The version checks ask Util for the client's version first and so are
 * asynchronous; the rest answers at once. No state is held in fields: the unread count, the hide
 * records and the inbox are read from storage at each call, and `arrived` tells listeners when the
 * inbox has grown.
 */
import { inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { OutsideOpenerProvider } from '#app/providers/navigation/outside-opener/outside-opener';
import type { InboxNotice, NoticeHideRecord } from './announcement.types';
import { compareVersions, updateStatusOf, type UpdateStatus } from './app-update-prompt';

/**
 * The position is the notice's kind, so the order must stay as it is: kind 3 finds its record
 * under the fourth key.
 */
const HIDE_KEYS = [
  Constants.STORAGE_KEY_HIDE_NOTIFICATION_0,
  Constants.STORAGE_KEY_HIDE_NOTIFICATION_1,
  Constants.STORAGE_KEY_HIDE_NOTIFICATION_2,
  Constants.STORAGE_KEY_HIDE_NOTIFICATION_3,
  Constants.STORAGE_KEY_HIDE_NOTIFICATION_4,
];
/** Nobody reads further back. */
const MOST_KEPT = 50;

/** Which of the server's notices are for this app, what the user has made of them, and the inbox. */
@Injectable({ providedIn: 'root' })
export class NotificationsProvider {
  private readonly platform = inject(CustomPlatformService);
  private readonly facts = inject(DeviceFacts);
  private readonly storage = inject(CustomStorageProvider);
  private readonly opener = inject(OutsideOpenerProvider);

  /** The inbox has one more. */
  readonly arrived = new Subject<void>();

  /** How many notices of the inbox the user has not seen there. Earlier versions stored only that there are some. */
  get unreadCount(): number {
    // Number() turns a stored true into 1, and false or a missing value (null) into 0.
    return Number(this.storage.get<number | boolean>(Constants.STORAGE_KEY_NOTIFICATION_UNREAD));
  }

  get hasUnreadItem(): boolean {
    return this.unreadCount > 0;
  }
  set hasUnreadItem(hasUnreadItem: boolean) {
    this.storage.set(Constants.STORAGE_KEY_NOTIFICATION_UNREAD, Number(hasUnreadItem));
  }

  readonly compareVersions = compareVersions;

  async getUpdateStatus(version: string): Promise<UpdateStatus> {
    return updateStatusOf(version, await Util.getClientVersion(this.platform, this.facts));
  }

  async isVersionAllowed(version: string): Promise<boolean> {
    return this.isInBetween(await Util.getClientVersion(this.platform, this.facts), version);
  }

  /**
   * Both ends belong to the range. The word "all" anywhere in the text lets every version through.
   */
  isInBetween(clientVersion: string, versionRange: string): boolean {
    if (versionRange.includes('all')) return true;
    const [lowest = '', highest = ''] = versionRange.split('-');
    const client = Util.getNormalizedVersion(clientVersion);
    return Util.getNormalizedVersion(lowest) <= client && client <= Util.getNormalizedVersion(highest);
  }

  isPlatformisAllowed(platform: string | readonly string[]): boolean {
    const type = this.getDeviceType();
    // In a list the kind must match a whole entry, in a string a part of it is enough. The check
    // for an empty kind is needed because every string includes ''.
    return platform.includes('all') || (!!type && platform.includes(type));
  }

  /**
   * The order matters: a Windows device stays "windows" whatever its manufacturer, and an Amazon
   * device would otherwise pass as its platform. An app that reports "browser" gets an empty kind,
   * which only "all" reaches.
   */
  getDeviceType(): string {
    const { platform, manufacturer, isApp } = this.facts;
    if (!isApp) return 'web';
    if (platform === 'windows') return platform;
    if (['Amazon', 'amazon'].includes(manufacturer)) return 'amazon';
    return platform === 'browser' ? '' : platform;
  }

  goToWeb(sUrl: string): void {
    this.opener.open(sUrl);
  }

  updateStorageValue(type: number, isChecked: boolean): void {
    const record: NoticeHideRecord = { isHide: isChecked, toggleTimeStamp: Util.getCurrentDateTime() };
    // A kind without a key, such as 5, is ignored. Unticking writes a record too, which lifts an
    // earlier hiding.
    if (HIDE_KEYS[type]) this.storage.set(HIDE_KEYS[type], record);
  }

  isHiddenToday(type: number): boolean {
    const key = HIDE_KEYS[type];
    const record = key ? this.storage.get<NoticeHideRecord>(key) : null;
    // The first ten characters are the date, as in "2026-10-04", so a notice hidden at 23:59 is
    // back after midnight.
    return !!record?.isHide && record.toggleTimeStamp.slice(0, 10) === Util.getCurrentDateTime().slice(0, 10);
  }

  /** The newest first. */
  getNotificationInbox(): InboxNotice[] | null {
    return this.storage.get<InboxNotice[]>(Constants.STORAGE_KEY_NOTIFICATION_INBOX);
  }

  saveToInbox(notice: Omit<InboxNotice, 'createDate'>): void {
    const inbox = this.getNotificationInbox() ?? [];
    // A notice without a number cannot be recognised and is added each time.
    if (notice.id !== undefined && inbox.some(({ id }) => id === notice.id)) return;
    // The new one goes in front, so the cut drops the oldest.
    const kept = [{ ...notice, createDate: Util.getCurrentDateTimeFormat2() }, ...inbox].slice(0, MOST_KEPT);
    this.storage.set(Constants.STORAGE_KEY_NOTIFICATION_INBOX, kept);
    // The count cannot exceed what is kept: with 50 unread in a full inbox it stays at 50.
    const unread = Math.min(this.unreadCount + 1, kept.length);
    this.storage.set(Constants.STORAGE_KEY_NOTIFICATION_UNREAD, unread);
    // Comes after both writes, so that listeners already read the new inbox and count.
    this.arrived.next();
  }
}

/*
 * Small lookups by key or name: the stored pause of the database sync, an app's sticker type and
 * storage key, and the list of reporting users. Both sticker lookups pass through the same guard,
 * so a name without an entry gives undefined.
 */
import * as keys from '#app/util/constants/storage-keys';
import { REPORTING_USERS } from '#app/util/constants/running';
import { SocialMediaStickerType } from '#app/util/enums/device';
import type { ValueStore } from './services';

export function isDbSyncPaused(customStorageProvider: ValueStore): boolean {
  // Only null or undefined turns into false; any other stored value comes back as it is.
  return customStorageProvider.get(keys.STORAGE_KEY_PAUSE_DB_SYNC) ?? false;
}

type MessagingApp = keyof typeof SocialMediaStickerType;

/** Under these keys it is noted that an app's stickers were counted. */
const STICKER_KEYS: Readonly<Record<MessagingApp, string>> = {
  WhatsApp: keys.STORAGE_KEY_STICKER_WHATSAPP_LOGGED,
  Telegram: keys.STORAGE_KEY_STICKER_TELEGRAM_LOGGED,
  Signal: keys.STORAGE_KEY_STICKER_SIGNAL_LOGGED,
  WeChat: keys.STORAGE_KEY_STICKER_WECHAT_LOGGED,
};

export function getSocialMediaStickerType(name: string): SocialMediaStickerType | undefined {
  return isMessagingApp(name) ? SocialMediaStickerType[name] : undefined;
}

export function getSocialMediaStorageKey(name: string): string | undefined {
  return isMessagingApp(name) ? STICKER_KEYS[name] : undefined;
}

/** Users whose errors are also reported to the server. */
export function getAllowedUsersForReporting(): readonly string[] {
  return REPORTING_USERS;
}

function isMessagingApp(name: string): name is MessagingApp {
  // Own keys only: an inherited name such as "toString" would pass an `in` check.
  return Object.hasOwn(STICKER_KEYS, name);
}

/*
 * Finds the sticker type and the storage key for a messaging app's name, both behind one guard, so
 * that an unlisted name gives undefined.
 */
import * as keys from '#app/util/constants/storage-keys';
import { SocialMediaStickerType } from '#app/util/enums/device';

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

function isMessagingApp(name: string): name is MessagingApp {
  // The match is exact and case-sensitive: "Signal" passes, while "signal" and inherited names
  // such as "constructor" do not.
  return Object.hasOwn(STICKER_KEYS, name);
}

import type { InstallationLists, StickerLinks } from '#protocol/notices';
import { isLanguage, LANG_EN, LANG_ZH_TW, type Language } from './languages';

// The few values that change while the app runs. Importers see the new value at once.

export let LANG_NAME: Language = LANG_ZH_TW;
/** Between single quotes, as statements that end a sentence take it. */
export let LANG_NAME_FULL_STOP = "'。'";
/** The phone layout is in use. */
export let IS_MOBILE = false;
export let IS_WINDOWS = false;
export let IS_LOGGED_IN = false;
/** Phone numbers whose owners see the real-time overseas rankings. */
export let CLOUD_DATA_FREQUENT_USERS: readonly string[] = [];
/** Ids of users whose errors the app also reports to the server. */
export let REPORTING_USERS: readonly string[] = [];
/** By messaging app. */
export let STICKER_LINKS: readonly (readonly [string, readonly string[]])[] = [];

export function isEnglish(): boolean {
  return LANG_NAME === LANG_EN;
}

/** Refuses anything but the three codes, because the code becomes part of statements as a column name. */
export function setLanguage(code: string): void {
  if (!isLanguage(code)) throw new Error(`"${code}" is no language of the app`);
  LANG_NAME = code;
  LANG_NAME_FULL_STOP = code === LANG_EN ? "'.'" : "'。'";
}

export function setIsMobile(isMobile: boolean): void {
  IS_MOBILE = isMobile;
}

export function setIsWindows(isWindows: boolean): void {
  IS_WINDOWS = isWindows;
}

export function setIsLoggedIn(isLoggedIn: boolean): void {
  IS_LOGGED_IN = isLoggedIn;
}

/** Nobody is on them until the server says so: they belong to an installation, not to the app. */
export function setInstallationLists({ frequentUsers, reportingUsers }: InstallationLists): void {
  CLOUD_DATA_FREQUENT_USERS = frequentUsers;
  REPORTING_USERS = reportingUsers;
}

/** An app without a link is not offered. */
export function setStickerLinks(links: StickerLinks): void {
  STICKER_LINKS = Object.entries(links);
}

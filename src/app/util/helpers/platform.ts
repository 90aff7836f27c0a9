/*
 * Answers questions about the device and shell around the app, and paints the system bars to match
 * the theme. What it needs from the platform is passed in as small interfaces, so the functions
 * keep no state of their own. Failures of the app check, the keychain and the bars are caught here
 * and turned into a fallback value or a log entry, so callers need not handle them.
 */
import {
  STORAGE_KEY_HIDE_NOTIFICATION_0,
  STORAGE_KEY_HIDE_NOTIFICATION_1,
  STORAGE_KEY_HIDE_NOTIFICATION_2,
  STORAGE_KEY_HIDE_NOTIFICATION_3,
  STORAGE_KEY_HIDE_NOTIFICATION_4,
  STORAGE_KEY_VIDEO_TIPSTER,
} from '#app/util/constants/storage-keys';
import { IS_WINDOWS } from '#app/util/constants/running';
import { VERSION } from '#app/util/constants/server-values';
import { UNIQUE_KEYCHAIN_KEY } from '#app/util/constants/addresses';
import { isNotNullAndDefined } from './presence';
import type { PlatformFacts, ValueStore } from './services';

/** Whether a native shell surrounds the app. */
export function isApp(platform: PlatformFacts): boolean {
  return platform.is('app');
}

export function isWindows(): boolean {
  return IS_WINDOWS;
}

/** Whether videos play in the shell's own player. */
export function isAppForVideoTipster(
  platform: PlatformFacts,
  customStorageProvider: ValueStore,
  isSupportWin = false,
): boolean {
  // On Windows the caller has to opt in. Even then the stored setting must hold a truthy value, so
  // a device without one does not use the shell's player.
  const isPossible = isApp(platform) && (isSupportWin || !isWindows());
  return isPossible && !!customStorageProvider.get(STORAGE_KEY_VIDEO_TIPSTER);
}

export async function getClientVersion(
  platform: PlatformFacts,
  device: { readonly appVersion: string },
): Promise<string> {
  return isApp(platform) ? device.appVersion : VERSION;
}

/** Tells whether an app is installed; a browser cannot know. */
export interface AppAvailability {
  check(packageId: string): Promise<boolean>;
}

export function canAccessGooglePlayStore(_http?: unknown, apps?: AppAvailability): Promise<boolean> {
  return isInstalled('com.android.vending', apps);
}

export function canAccessHuaweiAppGallery(_http?: unknown, apps?: AppAvailability): Promise<boolean> {
  return isInstalled('com.huawei.appmarket', apps);
}

export function canAccessAmazonAppStore(_http?: unknown, apps?: AppAvailability): Promise<boolean> {
  return isInstalled('com.amazon.venezia', apps);
}

/** Major version: 14 of "14.1-update1". */
export function parseAndroidVersion(version: string): number {
  // Both splits yield at least one part, even for an empty text, so the assertions hold. A text
  // that does not begin with a number gives NaN.
  return parseInt(version.split('-')[0]!.split('.')[0]!, 10);
}

/** An identifier that outlives a reinstallation where the device has a keychain, else the device's own. */
export async function uniqueKeychainKey(
  keychain: { get(name: string): string | null; set(name: string, value: string): Promise<void> },
  device: { readonly uniqueId: string },
): Promise<string> {
  try {
    const known = keychain.get(UNIQUE_KEYCHAIN_KEY);
    if (known) return known;
    const created = `TorvelApp-${Date.now()}-${device.uniqueId}`;
    // The new identifier is handed out only once it is stored. If storing fails, the catch returns
    // the device's own id, because this one holds the current time and would differ at the next
    // call.
    await keychain.set(UNIQUE_KEYCHAIN_KEY, created);
    return created;
  } catch {
    return device.uniqueId;
  }
}

/** What paints the bars above and below the app. A browser has none to paint. */
export interface SystemBars {
  isDarkModeAvailable(): Promise<boolean>;
  isDarkMode(): Promise<boolean>;
}
export interface NavigationBar {
  setBackground(colour: string, hasDarkButtons: boolean): Promise<unknown> | void;
}
export interface StatusBar {
  setBackground(colour: string): Promise<unknown> | void;
  setContent(content: 'light' | 'default'): Promise<unknown> | void;
}

export async function adjustSystemBarsBackground(
  theme: SystemBars,
  navigationBar: NavigationBar,
  statusBar: StatusBar,
): Promise<void> {
  try {
    // Without support for dark mode the bars stay as they are.
    if (!(await theme.isDarkModeAvailable())) return;
    const isDark = await theme.isDarkMode();
    const colour = isDark ? 'black' : 'white';
    // The buttons contrast with the bar: dark ones on white, light ones on black. The steps run
    // one after another, so a failure here leaves the status bar untouched.
    await navigationBar.setBackground(colour, !isDark);
    await statusBar.setBackground(colour);
    await statusBar.setContent(isDark ? 'light' : 'default');
  } catch (error) {
    console.error('adjustSystemBarsBackground error: ', error);
  }
}

/** Whether the user has yet to decide on one of the five kinds of notice. */
export function checkNotificationStorageValues(customStorageProvider: ValueStore): boolean {
  // Only null and undefined count as undecided; a stored false or 0 is a decision. One open key
  // among the five is enough for true.
  return [
    STORAGE_KEY_HIDE_NOTIFICATION_0,
    STORAGE_KEY_HIDE_NOTIFICATION_1,
    STORAGE_KEY_HIDE_NOTIFICATION_2,
    STORAGE_KEY_HIDE_NOTIFICATION_3,
    STORAGE_KEY_HIDE_NOTIFICATION_4,
  ].some((key) => !isNotNullAndDefined(customStorageProvider.get(key)));
}

async function isInstalled(packageId: string, apps?: AppAvailability): Promise<boolean> {
  // Without a checker the whole chain yields undefined, which becomes false. A rejected check also
  // counts as not installed.
  return (await apps?.check(packageId).catch(() => false)) ?? false;
}

/*
 * Answers which surroundings the app runs in; the native-shell check decides both whether the
 * shell's video player may be used and whose version number is reported.
 */
import { IS_WINDOWS } from '#app/util/constants/run-time-values';
import { VERSION } from '#app/util/constants/server-values';
import { STORAGE_KEY_VIDEO_TIPSTER } from '#app/util/constants/storage-keys';
import type { PlatformFacts, ValueStore } from './service-types';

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
  // Without a shell the stored setting is never read; on Windows it counts only if the caller
  // passes `isSupportWin`.
  const isPossible = isApp(platform) && (isSupportWin || !isWindows());
  return isPossible && !!customStorageProvider.get(STORAGE_KEY_VIDEO_TIPSTER);
}

export async function getClientVersion(
  platform: PlatformFacts,
  device: { readonly appVersion: string },
): Promise<string> {
  return isApp(platform) ? device.appVersion : VERSION;
}

/** Major version: 14 of "14.1-update1". */
export function parseAndroidVersion(version: string): number {
  // "14" without dot or hyphen still gives 14; text that doesn't start with a number gives NaN.
  return parseInt(version.split('-')[0]!.split('.')[0]!, 10);
}

import { versionParts } from '#app/util/helpers/versions';

export interface UpdateStatus {
  showPrompt: boolean;
  /** The app no longer serves: the prompt stays until it is updated. */
  isForced: boolean;
}

/** 1 for an app that is newer than the server's version, -1 for an older one. A part that is missing decides nothing. */
export function compareVersions(appVersion: string, serverConfigVersion: string): -1 | 0 | 1 {
  const serverParts = versionParts(serverConfigVersion);
  for (const [i, part] of versionParts(appVersion).entries()) {
    const serverPart = serverParts[i] ?? NaN;
    if (part > serverPart) return 1;
    if (part < serverPart) return -1;
  }
  return 0;
}

/** What "minimal-recommended-latest", or a text with "all" in it, means for an app. */
export function updateStatusOf(configuration: string, appVersion: string): UpdateStatus {
  if (configuration.includes('all')) return { showPrompt: true, isForced: true };
  const [minimal = '', recommended = ''] = configuration.split('-');
  if (compareVersions(appVersion, minimal) < 0) return { showPrompt: true, isForced: true };
  return { showPrompt: compareVersions(appVersion, recommended) <= 0, isForced: false };
}

export type UpgradeStatus = 'pending' | 'major' | 'minor' | 'latest';

/** The numbers of "7.4.0"; NaN for a part that is none. */
export function versionParts(version: string): number[] {
  return version.split('.').map((part) => parseInt(part, 10));
}

/** Whether a version comes after another one. Three parts count, up to the first that either of them lacks. */
export function isNewerVersion(version: string, other: string): boolean {
  const [ours, theirs] = [versionParts(version), versionParts(other)];
  const place = [0, 1, 2].find((i) => ours[i] !== theirs[i]);
  return place !== undefined && ours[place] > theirs[place];
}

/** A version as one number, so that versions compare as numbers do. */
export function getNormalizedVersion(version: string): number {
  return threeParts(version).reduce((number, part) => number * 10_000 + part, 0);
}

/** What the server's version means for the app: "pending" is an app that is ahead of it. */
export function getUpgradeStatus(serverVersion: string, appVersion: string): UpgradeStatus {
  const [server, app] = [getNormalizedVersion(serverVersion), getNormalizedVersion(appVersion)];
  if (app > server) return 'pending';
  if (app === server) return 'latest';
  const [[major, minor], [ownMajor, ownMinor]] = [threeParts(serverVersion), threeParts(appVersion)];
  return major > ownMajor || minor > ownMinor ? 'major' : 'minor';
}

/** What is missing counts as nought. */
function threeParts(version: string): [number, number, number] {
  const [major, minor, patch] = versionParts(version);
  return [major || 0, minor || 0, patch || 0];
}

/** Tells whether an app is installed; a browser cannot know. */
export interface AppAvailability {
  check(packageId: string): Promise<boolean>;
}

/**
 * The store is looked for by its Android package name.
 */
export function canAccessGooglePlayStore(_http?: unknown, apps?: AppAvailability): Promise<boolean> {
  return isInstalled('com.android.vending', apps);
}

export function canAccessHuaweiAppGallery(_http?: unknown, apps?: AppAvailability): Promise<boolean> {
  return isInstalled('com.huawei.appmarket', apps);
}

export function canAccessAmazonAppStore(_http?: unknown, apps?: AppAvailability): Promise<boolean> {
  return isInstalled('com.amazon.venezia', apps);
}

async function isInstalled(packageId: string, apps?: AppAvailability): Promise<boolean> {
  // Without `apps` the whole chain gives undefined, which becomes false, and a rejected check
  // counts as not installed. Callers thus get a plain false and need not handle a failed check.
  return (await apps?.check(packageId).catch(() => false)) ?? false;
}

/*
 * Sends the user to where a newer app can be had. A browser session just starts again; an
 * installed app has an address worked out from its platform and manufacturer, which is then opened
 * outside the app.
 */
import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { InstalledApps } from '#app/platform/device/installed-apps';
import { StartAgain } from '#app/providers/base/start-again/start-again';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { OutsideOpenerProvider } from '#app/providers/navigation/outside-opener/outside-opener';

/** Leads to the newest version of the app, wherever this device gets its apps from. */
@Injectable({ providedIn: 'root' })
export class AppStoreProvider {
  private readonly facts = inject(DeviceFacts);
  private readonly apps = inject(InstalledApps);
  private readonly startAgain = inject(StartAgain);
  private readonly opener = inject(OutsideOpenerProvider);

  async goToAppStore(): Promise<void> {
    // In a browser the app comes from its own server, whose newest version is one reload away.
    if (!this.facts.isApp) return this.startAgain.start();
    this.opener.open(await this.address());
  }

  private async address(): Promise<string> {
    const { platform, manufacturer } = this.facts;
    // Windows and iOS each have a single store, so nothing is asked of the device.
    if (platform === 'windows') return `https://www.microsoft.com/store/apps/${Constants.WINDOWS_PRODUCT_ID}`;
    if (platform === 'ios') return `https://apps.apple.com/app/id${Constants.IOS_APP_ID}`;
    const isAmazon = manufacturer.toLowerCase() === 'amazon';
    // Only the function is picked here. It is called without its object, so neither of the two may
    // rely on `this`.
    const hasStore = isAmazon ? Util.canAccessAmazonAppStore : Util.canAccessGooglePlayStore;
    // A device without the matching store gets the download address, since a store link would lead
    // nowhere there.
    if (!(await hasStore(undefined, this.apps))) return Constants.APP_DOWNLOAD_URL;
    return isAmazon
      ? `https://www.amazon.com/gp/mas/dl/android?asin=${Constants.AMAZON_ASIN}`
      : `https://play.google.com/store/apps/details?id=${Constants.ANDROID_APP_ID}`;
  }
}

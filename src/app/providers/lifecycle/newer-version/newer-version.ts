import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { LiveUpdates } from '#app/platform/updates/live-updates';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';
import { FbConfig } from '#app/util/constants/build-settings';

/** Inside a native shell, leads to a newer version of the app when there is one. */
@Injectable({ providedIn: 'root' })
export class NewerVersion {
  private readonly device = inject(DeviceFacts);
  private readonly updates = inject(LiveUpdates);
  private readonly navParams = inject(CustomNavParamService);
  private hasLed = false;

  /** Once for each start: who goes back to the race wants to see the race. */
  async performManualUpdate(): Promise<void> {
    if (!this.device.isApp || this.hasLed) return;
    try {
      const isThere = await this.updates.isNewerThere(FbConfig.DEBUG ? 'Beta' : 'Production');
      if (!isThere || this.hasLed) return;
      this.hasLed = true;
      await this.navParams.navigate(['/update-app']);
    } catch (error) {
      console.warn('[NewerVersion]', error);
    }
  }
}

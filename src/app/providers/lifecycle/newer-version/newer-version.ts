import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { LiveUpdates } from '#app/platform/updates/live-updates';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { FbConfig } from '#app/util/constants/build-settings';
import { StacksRoute } from '#app/util/enums/index';

/** Inside a native shell, leads from the race card to a newer version of the app when there is one. */
@Injectable({ providedIn: 'root' })
export class NewerVersion {
  private readonly device = inject(DeviceFacts);
  private readonly updates = inject(LiveUpdates);
  private readonly navParams = inject(CustomNavParamService);
  private readonly events = inject(TempCustomEventService);
  /** Until the first look for new data has ended, a start decides alone where it leads. */
  private readonly hasStarted = new Promise<void>((resolve) =>
    this.events.subscribe('db:completed', () => resolve()),
  );
  private hasLed = false;

  /** Once for each start: who goes back to the race wants to see the race. */
  async performManualUpdate(): Promise<void> {
    if (!this.device.isApp) return;
    await this.hasStarted;
    if (this.hasLed) return;
    try {
      const isThere = await this.updates.isNewerThere(FbConfig.DEBUG ? 'Beta' : 'Production');
      // Elsewhere the user may be in the middle of something.
      const isAtRaces = this.navParams.currentStack()?.route === StacksRoute.RaceCards;
      if (!isThere || !isAtRaces || this.hasLed) return;
      this.hasLed = true;
      await this.navParams.navigate(['/update-app']);
    } catch (error) {
      console.warn('[NewerVersion]', error);
    }
  }
}

import { inject, Injectable } from '@angular/core';
import { WakeLock } from '#app/platform/device/wake-lock';

/** Keeps the screen on, and lets it go dark again. */
@Injectable({ providedIn: 'root' })
export class AmbientSettingsProvider {
  private readonly wakeLock = inject(WakeLock);

  async preventSleep(): Promise<void> {
    const isHeld = await this.wakeLock.hold();
    console.log('[AmbientSettingsProvider] screen kept on:', isHeld);
  }

  async allowSleep(): Promise<void> {
    await this.wakeLock.release();
  }
}

import { DOCUMENT, inject, Injectable } from '@angular/core';
import { AppLifecycle } from '#app/platform/device/app-lifecycle';
import { DeviceFacts } from '#app/platform/device/device-facts';

/** Where the app runs, how big its window is, and when it goes to the background and comes back. */
@Injectable({ providedIn: 'root' })
export class CustomPlatformService {
  private readonly facts = inject(DeviceFacts);
  private readonly lifecycle = inject(AppLifecycle);
  private readonly window = inject(DOCUMENT).defaultView!;

  readonly pause = this.lifecycle.pause;
  readonly resume = this.lifecycle.resume;
  readonly closing = this.lifecycle.closing;

  /** "android", "ios", "windows", "browser", or "app" for any native shell. */
  is(name: string): boolean {
    return name === 'app' ? this.facts.isApp : this.facts.platform === name;
  }

  width(): number {
    return this.window.innerWidth;
  }

  height(): number {
    return this.window.innerHeight;
  }
}

import { inject, Injectable } from '@angular/core';
import { AppUpdates } from './app-updates';

export type UpdateChannel = 'Production' | 'Beta';

/**
 * Newer versions of what a native shell shows, which it fetches by itself, past the app store; it brings its own answer.
 * A browser's page has no shell to ask: see `AppUpdates`.
 */
@Injectable({ providedIn: 'root' })
export class LiveUpdates {
  private readonly updates = inject(AppUpdates);

  async isNewerThere(_channel: UpdateChannel): Promise<boolean> {
    return false;
  }

  /** Starts the app again in the newest version. */
  use(): Promise<void> {
    return this.updates.useNewest();
  }
}

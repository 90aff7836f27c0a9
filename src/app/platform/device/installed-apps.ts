import { Injectable } from '@angular/core';

/** Which other apps the device has. A browser does not tell; a native shell brings its own answer. */
@Injectable({ providedIn: 'root' })
export class InstalledApps {
  async check(_packageId: string): Promise<boolean> {
    return false;
  }
}

import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from './device-facts';

/**
 * Notices of the operating system, for a user who looks at another window. A phone has one window, and a page in the
 * background hears nothing: pushes to a closed app need a native shell.
 */
@Injectable({ providedIn: 'root' })
export class SystemNotices {
  readonly isAvailable = 'Notification' in window && inject(DeviceFacts).platform === 'browser';

  /** The user can take it back in the browser at any time. */
  get isAllowed(): boolean {
    return this.isAvailable && Notification.permission === 'granted';
  }

  /** Must follow a tap of the user. */
  async requestPermission(): Promise<boolean> {
    return this.isAvailable && (await Notification.requestPermission()) === 'granted';
  }

  /** False when the user is looking at the app, or has not allowed notices. */
  show(title: string, body?: string): boolean {
    if (!this.isAllowed || document.hasFocus()) return false;
    new Notification(title, { body, icon: 'assets/img/icon-192.png' });
    return true;
  }
}

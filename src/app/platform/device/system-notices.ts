import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from './device-facts';

/**
 * Notices of the operating system, for a user who looks at another window. A phone has one window, and a page in the
 * background hears nothing: pushes to a closed app need a native shell.
 */
@Injectable({ providedIn: 'root' })
export class SystemNotices {
  readonly isAvailable = 'Notification' in window && inject(DeviceFacts).platform === 'browser';

  /** Must follow a tap of the user. */
  async requestPermission(): Promise<boolean> {
    return this.isAvailable && (await Notification.requestPermission()) === 'granted';
  }

  /** False when the user is looking at the app, or has not allowed notices. */
  show(title: string, body?: string): boolean {
    if (!this.isAvailable || document.hasFocus() || Notification.permission !== 'granted') return false;
    new Notification(title, { body, icon: 'assets/img/icon-192.png' });
    return true;
  }
}

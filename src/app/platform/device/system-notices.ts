import { Injectable } from '@angular/core';

/** Notices of the operating system, while the app runs. Pushes to a closed app need a native shell. */
@Injectable({ providedIn: 'root' })
export class SystemNotices {
  readonly isAvailable = 'Notification' in window;

  /** Must follow a tap of the user. */
  async requestPermission(): Promise<boolean> {
    return this.isAvailable && (await Notification.requestPermission()) === 'granted';
  }

  /** False when the user has not allowed notices, or the browser shows none from a page. */
  show(title: string, body?: string): boolean {
    if (!this.isAvailable || Notification.permission !== 'granted') return false;
    try {
      new Notification(title, { body, icon: 'assets/img/icon.svg' });
      return true;
    } catch {
      return false;
    }
  }
}

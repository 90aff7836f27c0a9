import { inject, Injectable } from '@angular/core';
import { AppLifecycle } from './app-lifecycle';

/** Keeps the screen awake. */
@Injectable({ providedIn: 'root' })
export class WakeLock {
  readonly isAvailable = 'wakeLock' in navigator;
  private isWanted = false;
  private lock?: WakeLockSentinel;

  constructor() {
    // The browser drops the lock whenever the page is hidden.
    inject(AppLifecycle).resume.subscribe(() => this.take());
  }

  /** Until `release`, across visits to other apps. False when the device cannot or will not do it now. */
  hold(): Promise<boolean> {
    this.isWanted = true;
    return this.take();
  }

  async release(): Promise<void> {
    this.isWanted = false;
    await this.lock?.release();
  }

  private async take(): Promise<boolean> {
    if (!this.isWanted || !this.isAvailable) return false;
    if (this.lock && !this.lock.released) return true;
    try {
      const lock = await navigator.wakeLock.request('screen');
      if (this.lock && !this.lock.released) await lock.release();
      else this.lock = lock;
      if (!this.isWanted) await this.lock.release();
      return this.isWanted;
    } catch {
      // Refused on a low battery, or because the page has just been hidden.
      return false;
    }
  }
}

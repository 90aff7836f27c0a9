import { Injectable } from '@angular/core';

/** Makes a phone vibrate. Not every browser can. */
@Injectable({ providedIn: 'root' })
export class Vibration {
  readonly isAvailable = 'vibrate' in navigator;

  /** Milliseconds on, off, on … False when the device did not vibrate. */
  vibrate(...pattern: number[]): boolean {
    return this.isAvailable && navigator.vibrate(pattern);
  }
}

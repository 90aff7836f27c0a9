import { Injectable } from '@angular/core';

/** Alert sounds: kept ready after the first time, so that they follow their cause at once. */
@Injectable({ providedIn: 'root' })
export class ShortSounds {
  private readonly sounds = new Map<string, HTMLAudioElement>();

  /** `address` as "assets/audio/notification.wav". False when the browser stays silent until a first tap. */
  async play(address: string): Promise<boolean> {
    let sound = this.sounds.get(address);
    if (!sound) this.sounds.set(address, (sound = new Audio(address)));
    sound.currentTime = 0;
    try {
      await sound.play();
      return true;
    } catch {
      return false;
    }
  }
}

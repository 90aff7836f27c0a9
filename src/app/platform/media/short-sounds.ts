import { Injectable } from '@angular/core';
import { allowedAudio } from './allowed-audio';

/** Alert sounds. One is heard at a time, and stays at hand, so that it follows its cause at once. */
@Injectable({ providedIn: 'root' })
export class ShortSounds {
  private readonly audio = allowedAudio();

  /** `address` as "assets/audio/notification.wav". False when the browser stays silent until a first tap. */
  async play(address: string): Promise<boolean> {
    const { audio } = this;
    audio.muted = false;
    if (audio.getAttribute('src') === address) audio.currentTime = 0;
    else audio.src = address;
    try {
      await audio.play();
      return true;
    } catch {
      return false;
    }
  }
}

import { inject, Injectable } from '@angular/core';
import { Util } from '#app/util/util';
import { embedAddressOf } from '#app/providers/media/media-opener/embed-address';
import { isFilmFile, MediaOpenerProvider } from '#app/providers/media/media-opener/media-opener';
import { VideoPopupPage } from '#app/providers/media/media-opener/video-popup.page';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';

type Address = string | null | undefined;

/** The one road to the films of tipsters and programmes: a file in the app's own player, a film of the public video site in that site's. */
@Injectable({ providedIn: 'root' })
export class FilmsProvider {
  private readonly media = inject(MediaOpenerProvider);
  private readonly modals = inject(NavModalController);
  private isOpening = false;

  /** Whether there is anything to play: a control that plays nothing is not shown. */
  canPlay(address: Address): boolean {
    return !!embedAddressOf(address) || isFilmFile(fullAddressOf(address));
  }

  /** False when nothing opened. `title` stands under the film. */
  async play(address: Address, title: string): Promise<boolean> {
    if (!this.canPlay(address) || this.isOpening) return false;
    this.isOpening = true;
    try {
      if (!embedAddressOf(address)) return await this.media.open({ address: fullAddressOf(address), title });
      const options = { cssClass: 'modal-fullscreen', backdropDismiss: false };
      await (await this.modals.create(VideoPopupPage, { videoUrl: address, title }, options)).present();
      return true;
    } finally {
      this.isOpening = false;
    }
  }
}

/** Films on our own servers stand without the host. */
function fullAddressOf(address: Address): string {
  try {
    return Util.getFullMediaUrl(address);
  } catch {
    return '';
  }
}

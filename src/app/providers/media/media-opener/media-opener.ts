import { inject, Injectable } from '@angular/core';
import { Util } from '#app/util/util';
import {
  COPYRIGHT_TYPE,
  CopyrightManagerProvider,
} from '#app/providers/media/copyright-manager/copyright-manager';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { OutsideOpenerProvider } from '#app/providers/navigation/outside-opener/outside-opener';
import { MediaPlayerPage } from './media-player.page';

export interface Media {
  /** The kind whose notice the user must have agreed to; our tipsters' own films have none. */
  type?: COPYRIGHT_TYPE;
  address: string;
  /** Stands under the film or photo. */
  title: string;
  /** Asked after consent, right before the media open: false keeps them closed. */
  notice?: () => Promise<boolean>;
}

const PHOTOS: readonly COPYRIGHT_TYPE[] = [COPYRIGHT_TYPE.RACE_IMAGE, COPYRIGHT_TYPE.RACE_FINISH_PHOTO];

const FILM_FILE = /\.(mp4|m4v|webm|m3u8)$/i;

/** Whether the app's own player can show it. */
export const isFilmFile = (address: string) =>
  Util.isWebAddress(address) && FILM_FILE.test(new URL(address).pathname);

/** The one road to films and photos of others: consent first, then the player, or a browser tab for a page. */
@Injectable({ providedIn: 'root' })
export class MediaOpenerProvider {
  private readonly copyright = inject(CopyrightManagerProvider);
  private readonly modals = inject(NavModalController);
  private readonly outside = inject(OutsideOpenerProvider);
  private isOpening = false;

  /** False when nothing was opened: the user declined, there is no address, or a second tap came too soon. */
  async open({ type, address, title, notice }: Media): Promise<boolean> {
    if (this.isOpening || !Util.isWebAddress(address)) return false;
    this.isOpening = true;
    const isPhoto = type !== undefined && PHOTOS.includes(type);
    const isPage = !isPhoto && !isFilmFile(address);
    let isPageOpen: boolean | undefined;
    const openPage = () => (isPageOpen = this.outside.open(address));
    try {
      // Phones open a tab in a tap alone, so the page doesn't wait until the last question has gone.
      const inTheTap = isPage && !notice ? openPage : undefined;
      if (type !== undefined && !(await this.copyright.agreeCopyright(type, inTheTap))) return false;
      if (notice && !(await notice())) return false;
      if (isPage) return isPageOpen ?? openPage();
      const params = { address, title, isPhoto };
      const options = isPhoto ? {} : { cssClass: 'modal-fullscreen', backdropDismiss: false };
      await (await this.modals.create(MediaPlayerPage, params, options)).present();
      return true;
    } finally {
      this.isOpening = false;
    }
  }
}

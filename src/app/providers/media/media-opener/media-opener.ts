import { inject, Injectable } from '@angular/core';
import { Util } from '#app/util/util';
import {
  COPYRIGHT_TYPE,
  CopyrightManagerProvider,
} from '#app/providers/media/copyright-manager/copyright-manager';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { MediaPlayerPage } from './media-player.page';

export interface Media {
  /** The kind whose notice the user must have agreed to. */
  type: COPYRIGHT_TYPE;
  address: string;
  /** Stands under the film or photo. */
  title: string;
}

const PHOTOS: readonly COPYRIGHT_TYPE[] = [COPYRIGHT_TYPE.RACE_IMAGE, COPYRIGHT_TYPE.RACE_FINISH_PHOTO];

/** The one road to films and photos of others: consent first, then the player. */
@Injectable({ providedIn: 'root' })
export class MediaOpenerProvider {
  private readonly copyright = inject(CopyrightManagerProvider);
  private readonly modals = inject(NavModalController);
  private isOpening = false;

  /** False when nothing was opened: the user declined, there is no address, or a second tap came too soon. */
  async open({ type, address, title }: Media): Promise<boolean> {
    if (this.isOpening || !Util.isWebAddress(address)) return false;
    this.isOpening = true;
    try {
      if (!(await this.copyright.agreeCopyright(type))) return false;
      const params = { address, title, isPhoto: PHOTOS.includes(type) };
      await (await this.modals.create(MediaPlayerPage, params)).present();
      return true;
    } finally {
      this.isOpening = false;
    }
  }
}

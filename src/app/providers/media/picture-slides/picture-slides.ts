import { inject, Injectable } from '@angular/core';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { ImageModalPage } from './image-modal.page';

export interface Pictures {
  /** What an <img> can load, in order. Those that are still on their way have their place already. */
  imageSrcs: readonly Promise<string>[];
  /** The one to begin with. */
  slideIndex?: number;
  /** Says whose pictures they are. */
  title?: string;
}

/** Pictures on the whole screen, to leaf through. */
@Injectable({ providedIn: 'root' })
export class PictureSlides {
  private readonly modals = inject(NavModalController);
  private isOpening = false;

  /** A second tap, before the first has led anywhere, does nothing. */
  async open(pictures: Pictures): Promise<void> {
    if (this.isOpening || !pictures.imageSrcs.length) return;
    this.isOpening = true;
    try {
      const options = { cssClass: 'modal-fullscreen' };
      await (await this.modals.create(ImageModalPage, { ...pictures }, options)).present();
    } finally {
      this.isOpening = false;
    }
  }
}

import { inject, Injectable } from '@angular/core';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { SpeedArticleComponent } from './speed-map.component';

/** The one way to a race's speed article, over whatever one is reading. */
@Injectable({ providedIn: 'root' })
export class SpeedMapOpener {
  private readonly modals = inject(NavModalController);
  private isOpening = false;

  /** A second tap, before the first has led anywhere, does nothing. */
  async open(raceId: number): Promise<void> {
    if (this.isOpening) return;
    this.isOpening = true;
    try {
      await (await this.modals.create(SpeedArticleComponent, { raceId })).present();
    } finally {
      this.isOpening = false;
    }
  }
}

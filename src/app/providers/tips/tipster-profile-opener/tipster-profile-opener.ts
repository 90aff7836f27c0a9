import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { fetchPage } from '#app/providers/navigation/page-files/page-files';

export interface TipsterProfileParams {
  tipsterId: number;
  /** The race whose film the profile offers first. */
  raceId?: number;
}

/** The one way to who a tipster is, and to following or hiding them: that is told by the topic `dataChanged:tipster`. */
@Injectable({ providedIn: 'root' })
export class TipsterProfileOpener {
  private readonly modals = inject(NavModalController);
  private readonly router = inject(Router);
  private isOpening = false;

  /** A second tap, before the first has led anywhere, does nothing. */
  async open(params: TipsterProfileParams): Promise<void> {
    if (this.isOpening) return;
    this.isOpening = true;
    try {
      const page = await fetchPage(this.router, 'tipster-profile');
      const options = { cssClass: 'raceCardTipsterProfile', backdropDismiss: false };
      const modal = await this.modals.create(page, { ...params }, options);
      await modal.present();
    } finally {
      this.isOpening = false;
    }
  }
}

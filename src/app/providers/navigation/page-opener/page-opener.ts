import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { fetchPage } from '#app/providers/navigation/page-files/page-files';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';

/**
 * Opens a page over what one is reading: over a dialog as a dialog, else as a page. Back finds all as it was. Its route
 * is `name/:time`, for each visit is a page of its own: from a horse of one race one may open another race.
 */
@Injectable({ providedIn: 'root' })
export class PageOpener {
  private readonly navParams = inject(CustomNavParamService);
  private readonly modals = inject(NavModalController);
  private readonly router = inject(Router);
  private isOpening = false;

  /** A second tap, before the first has led anywhere, does nothing. */
  async open(name: string, params: object): Promise<void> {
    if (this.isOpening) return;
    this.isOpening = true;
    await this.show(name, params).finally(() => (this.isOpening = false));
  }

  private async show(name: string, params: object): Promise<void> {
    if (this.modals.isShowingModal()) {
      const page = await fetchPage(this.router, name);
      const modal = await this.modals.create(page, { ...params, isModal: true }, { backdropDismiss: false });
      await modal.present();
    } else {
      await this.navParams.navigate([`${name}/${Date.now()}`], { state: params });
    }
  }
}

import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { type NavModal, NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { fetchPage } from '#app/providers/navigation/page-files/page-files';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';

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

  open(name: string, params: object): Promise<void> {
    return this.once(() => this.show(name, params));
  }

  /**
   * Over everything, in a dialog that closes by its own button. Resolves with the open dialog, for whoever waits for
   * what it is closed with.
   */
  openDialog(name: string, params: object, cssClass?: string): Promise<NavModal | undefined> {
    return this.once(() => this.showDialog(name, params, cssClass));
  }

  /** A second tap, before the first has led anywhere, does nothing. */
  private async once<T>(show: () => Promise<T>): Promise<T | undefined> {
    if (this.isOpening) return undefined;
    this.isOpening = true;
    return show().finally(() => (this.isOpening = false));
  }

  private async show(name: string, params: object): Promise<void> {
    if (this.modals.isShowingModal()) {
      await this.showDialog(name, params);
    } else {
      await this.navParams.navigate([`${name}/${Date.now()}`], { state: params });
    }
  }

  private async showDialog(name: string, params: object, cssClass?: string): Promise<NavModal> {
    const options = { cssClass, backdropDismiss: false };
    const modal = await this.modals.create(fetchPage(this.router, name), { ...params }, options);
    await modal.present();
    return modal;
  }
}

import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { fetchPage } from '#app/providers/navigation/page-files/page-files';

/** A tipster's day text or description, or what a group of tipsters is. */
export interface TipsterText {
  /** In the user's language. */
  title: string;
  text: string;
  /** Whose portrait stands beside the title; a group has none. */
  tipsterId?: number;
}

/** Shows a short text in a dialog of its own, over whatever one is reading. */
@Injectable({ providedIn: 'root' })
export class TipsterTextOpener {
  private readonly modals = inject(NavModalController);
  private readonly router = inject(Router);
  private isOpening = false;

  /** A second tap, before the first has led anywhere, does nothing. */
  async open(text: TipsterText): Promise<void> {
    if (this.isOpening) return;
    this.isOpening = true;
    try {
      const page = await fetchPage(this.router, 'tipster-text');
      const options = { cssClass: 'tipster-text-dialog', backdropDismiss: false };
      await (await this.modals.create(page, { ...text }, options)).present();
    } finally {
      this.isOpening = false;
    }
  }
}

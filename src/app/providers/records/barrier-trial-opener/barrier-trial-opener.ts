import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { fetchPage } from '#app/providers/navigation/page-files/page-files';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';

/** What the page of a barrier trial is opened with. */
export interface BarrierTrialParams {
  /** The batch to show first. */
  barrierTrialID: number;
  /** Whose records one came from: the page marks that horse. */
  selectedHorseId?: number;
}

const ROUTE = 'barrier-trial';

/**
 * The one way to the page of a barrier trial. Over a dialog it opens as a dialog, else as a page; Back returns to what
 * was there.
 */
@Injectable({ providedIn: 'root' })
export class BarrierTrialOpener {
  private readonly navParams = inject(CustomNavParamService);
  private readonly modals = inject(NavModalController);
  private readonly router = inject(Router);
  private isOpening = false;

  /** A second tap, before the first has led anywhere, does nothing. */
  async open(params: BarrierTrialParams): Promise<void> {
    if (this.isOpening) return;
    this.isOpening = true;
    await this.show(params).finally(() => (this.isOpening = false));
  }

  private async show(params: BarrierTrialParams): Promise<void> {
    if (this.modals.isShowingModal()) {
      const page = await fetchPage(this.router, ROUTE);
      const modal = await this.modals.create(page, { ...params, isModal: true }, { backdropDismiss: false });
      await modal.present();
    } else {
      // Each visit is a page of its own: from a horse of this trial one may open another trial.
      await this.navParams.navigate([`${ROUTE}/${Date.now()}`], { state: params });
    }
  }
}

import { inject, Injectable } from '@angular/core';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';

/** What the page of a barrier trial is opened with. */
export interface BarrierTrialParams {
  /** The batch to show first. */
  barrierTrialID: number;
  /** Whose records one came from: the page marks that horse. */
  selectedHorseId?: number;
}

/** The one way to the page of a barrier trial. */
@Injectable({ providedIn: 'root' })
export class BarrierTrialOpener {
  private readonly pages = inject(PageOpener);

  open(params: BarrierTrialParams): Promise<void> {
    return this.pages.open('barrier-trial', params);
  }
}

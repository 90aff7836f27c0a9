import { inject, Injectable } from '@angular/core';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';

export interface TipsterProfileParams {
  tipsterId: number;
  /** The race whose film the profile offers first. */
  raceId?: number;
}

/** The one way to who a tipster is, and to following or hiding them: that is told by the topic `dataChanged:tipster`. */
@Injectable({ providedIn: 'root' })
export class TipsterProfileOpener {
  private readonly pages = inject(PageOpener);

  async open(params: TipsterProfileParams): Promise<void> {
    await this.pages.openDialog('tipster-profile', params, 'raceCardTipsterProfile');
  }
}

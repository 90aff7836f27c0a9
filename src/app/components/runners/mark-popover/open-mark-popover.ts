import { inject, Injectable } from '@angular/core';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { Constants } from '#app/util/constants';
import { type HorseToMark, RaceCardFavPopoverPage } from './mark-popover.page';

/** Opens the colours to mark a horse with, for every view of the race card that shows horses. */
@Injectable({ providedIn: 'root' })
export class MarkPopover {
  private readonly navModalCtrl = inject(NavModalController);

  /**
   * Takes the view's own row, which shows the mark at once; the store of the marks tells the other views. True when the
   * user asks for the horse's page.
   */
  async open(horse: HorseToMark): Promise<boolean> {
    const cssClass = `raceCardFavPopover${Constants.isEnglish() ? ' raceCardFavPopoverEng' : ''}`;
    const options = { cssClass, backdropDismiss: true };
    const modal = await this.navModalCtrl.create(RaceCardFavPopoverPage, { horse }, options);
    await modal.present();
    const { data } = await modal.onDidDismiss();
    return !!data;
  }
}

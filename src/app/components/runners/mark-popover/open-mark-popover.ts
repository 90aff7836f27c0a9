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
   * user asks for the horse's page, which offers no way to itself.
   */
  async open(horse: HorseToMark, { isOnItsPage = false } = {}): Promise<boolean> {
    const cssClass = ['raceCardFavPopover'];
    if (Constants.isEnglish()) cssClass.push('raceCardFavPopoverEng');
    if (isOnItsPage) cssClass.push('without-details');
    const options = { cssClass: cssClass.join(' '), backdropDismiss: true };
    const modal = await this.navModalCtrl.create(RaceCardFavPopoverPage, { horse, isOnItsPage }, options);
    await modal.present();
    const { data } = await modal.onDidDismiss();
    return !!data;
  }
}

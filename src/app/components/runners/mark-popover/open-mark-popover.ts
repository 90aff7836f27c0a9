import { inject, Injectable } from '@angular/core';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { HorseOpener, type HorsePageParams } from '#app/providers/horses/horse-opener/horse-opener';
import { Constants } from '#app/util/constants';
import { type HorseToMark, RaceCardFavPopoverPage } from './mark-popover.page';

/** Opens the colours to mark a horse with, for every view of the race card that shows horses. */
@Injectable({ providedIn: 'root' })
export class MarkPopover {
  private readonly navModalCtrl = inject(NavModalController);
  private readonly opener = inject(HorseOpener);

  /**
   * Takes the view's own row, which shows the mark at once; the store of the marks tells the other views. From here the
   * user may go on to the horse's page, which is opened with what the view adds. The page itself passes null: it offers
   * no way to itself.
   */
  async open(horse: HorseToMark, page: Partial<HorsePageParams> | null = {}): Promise<void> {
    const cssClass = ['raceCardFavPopover'];
    if (Constants.isEnglish()) cssClass.push('raceCardFavPopoverEng');
    if (!page) cssClass.push('without-details');
    const params = { horse, hasDetails: !!page };
    const options = { cssClass: cssClass.join(' '), backdropDismiss: true };
    const modal = await this.navModalCtrl.create(RaceCardFavPopoverPage, params, options);
    await modal.present();
    const { data } = await modal.onDidDismiss();
    const { RaceID: raceId, HorseID: horseId } = horse;
    if (data) await this.opener.open({ raceId, horseId, isInRace: true, ...page });
  }
}

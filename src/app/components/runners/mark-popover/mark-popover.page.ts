import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { HorseMarksProvider, type MarkedHorse, markOf } from '#app/providers/runners/horse-marks/horse-marks';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { Constants } from '#app/util/constants';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { MarkColoursComponent } from '#app/components/runners/mark-colours/mark-colours.component';

/** A row with what names its horse. */
export interface HorseToMark extends MarkedHorse, Pick<RaceCardHorse, 'HorseNum' | 'HorseName'> {
  DisplayHorseNum?: string;
}

/**
 * Marks one horse of the race card: a colour, none, or hidden. It works on the opener's own row, which therefore
 * shows the mark at once.
 */
@Component({
  selector: 'page-race-card-fav-popover',
  imports: [MarkColoursComponent, TranslatePipe],
  templateUrl: './mark-popover.page.html',
  styleUrl: './mark-popover.page.scss',
})
export class RaceCardFavPopoverPage {
  private readonly marks = inject(HorseMarksProvider);
  private readonly dialog = inject(OpenModal);
  private readonly navParams = inject(CustomNavParamService);

  horse?: HorseToMark;
  protected readonly markOf = markOf;
  protected readonly hasDetails: boolean;

  constructor() {
    this.navParams.init();
    this.hasDetails = !!this.navParams.get<boolean>('hasDetails');
    this.horse = this.navParams.get<HorseToMark>('horse') ?? undefined;
  }

  /** The colour that a favourite has, or -1, takes the mark away. Rejects when the mark cannot be stored. */
  async setColor(color: number): Promise<void> {
    const mark = markOf(this.horse!);
    const isFavourite = mark.type === HORSE_FAV_TYPE.FAV;
    if (color >= 0 && !(isFavourite && color === mark.color)) await this.setFav(HORSE_FAV_TYPE.FAV, color);
    else if (isFavourite) await this.setFav(HORSE_FAV_TYPE.NORMAL, -1);
  }

  /** A hidden horse comes back without a mark. */
  async toggleHide(color = -1): Promise<void> {
    const isHidden = markOf(this.horse!).type === HORSE_FAV_TYPE.HIDE;
    await this.setFav(isHidden ? HORSE_FAV_TYPE.NORMAL : HORSE_FAV_TYPE.HIDE, color);
  }

  async setFav(favType: HORSE_FAV_TYPE, color = -1): Promise<void> {
    await this.marks.set([this.horse!], favType, color, this.uploadTag);
  }

  /** The horse's own page has one for each language. */
  private get uploadTag(): string {
    if (this.hasDetails) return 'raceCardsCloseFavPopover';
    return Constants.isEnglish() ? 'horseDetailsCloseFavPopover3' : 'horseDetailsCloseFavPopover4';
  }

  /** One tap marks the horse and is all there is to do. */
  protected async choose(change: Promise<void>): Promise<void> {
    void this.dialog.close();
    // The user has been told, and the row shows what is stored.
    await change.catch((error) => console.error('[RaceCardFavPopoverPage]', error));
  }

  protected showDetails(): void {
    void this.dialog.close(true);
  }
}

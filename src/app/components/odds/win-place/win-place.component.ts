import { Component, Input, type OnChanges } from '@angular/core';
import { type Odd } from '#app/model/odd';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { Util } from '#app/util/util';

interface Extra {
  ColourCode?: number | null;
}

/** The runner itself, for the strips below the boxes. */
interface Runner {
  FavType?: number;
  WinExtra?: Extra | null;
  PlaceExtra?: Extra | null;
}

/** A runner's win and place odds as two boxes, with a strip below each where the host wants one. */
@Component({
  selector: 'win-place',
  templateUrl: './win-place.component.html',
  styleUrl: './win-place.component.scss',
})
export class WinPlaceComponent implements OnChanges {
  @Input() win: Odd | null = null;
  @Input() place: Odd | null = null;
  @Input() winExtra: Extra | null = null;
  @Input() placeExtra: Extra | null = null;
  @Input() favType?: number;
  @Input() horse?: Runner;
  @Input() isInRaceHorseDetailHeader = false;
  @Input() isShowGrayBottom = false;
  @Input() showForEnglishTabletOnly = false;
  @Input() horseNum: number | null = null;
  @Input() raceID: number | null = null;
  @Input() overseasOddsAllCopy: Parameters<typeof Util.getFlareIcons>[2] = null;

  protected winImg = 'assets/imgs/win.svg';
  protected placeImg = 'assets/imgs/place.svg';
  protected readonly oddsTextOf = Util.oddsTextOf;

  ngOnChanges(): void {
    this.getOddsImage();
  }

  /** The overseas market's ranking of the runner takes the place of the plain labels when there is one. */
  getOddsImage(): void {
    const { wImage, pImage } = Util.getFlareIcons(this.raceID, this.horseNum, this.overseasOddsAllCopy);
    this.winImg = wImage ?? 'assets/imgs/win.svg';
    this.placeImg = pImage ?? 'assets/imgs/place.svg';
  }

  protected get isHidden(): boolean {
    return this.favType === HORSE_FAV_TYPE.HIDE;
  }

  protected markOf(extra: Extra | null): string {
    return this.isHidden ? '' : Util.oddsMarkOf(extra);
  }

  /** Null for a strip without a dot. */
  protected dotOf(extra: Extra | null | undefined): string | null {
    if (this.horse?.FavType === HORSE_FAV_TYPE.HIDE) return '';
    return extra ? Util.oddsMarkOf(extra) : null;
  }
}

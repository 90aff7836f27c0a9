import { Component, type DoCheck, inject, Input } from '@angular/core';
import { type Odd } from '#app/model/odd';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { type OddsExtra, type RunnerWithOdds } from '../runner-odds/tinted-odds';

interface Runner extends RunnerWithOdds {
  RaceID?: number;
  HorseNum?: number;
}

/** A runner's win and place odds as two boxes, with a strip below each where the host wants one. */
@Component({
  selector: 'win-place',
  templateUrl: './win-place.component.html',
  styleUrl: './win-place.component.scss',
})
export class WinPlaceComponent implements DoCheck {
  private readonly isFrequentUser = Util.isCloudDataFrequentUser(
    inject(CustomStorageProvider).get<string>(Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER),
  );

  /** The runner itself. The boxes show what is its own where the host gives them nothing else. */
  @Input() horse?: Runner;
  @Input() win?: Odd | null;
  @Input() place?: Odd | null;
  @Input() winExtra?: OddsExtra | null;
  @Input() placeExtra?: OddsExtra | null;
  @Input() favType?: number;
  @Input() horseNum?: number | null;
  @Input() raceID?: number | null;
  @Input() isInRaceHorseDetailHeader = false;
  @Input() isShowGrayBottom = false;
  @Input() showForEnglishTabletOnly = false;
  @Input() overseasOddsAllCopy: Parameters<typeof Util.getFlareIcons>[2] = null;

  protected winImg = 'assets/imgs/win.svg';
  protected placeImg = 'assets/imgs/place.svg';
  protected readonly oddsTextOf = Util.oddsTextOf;

  /** The odds engine fills its lists in place. */
  ngDoCheck(): void {
    this.getOddsImage();
  }

  /** For some users, how the markets abroad see the runner at this moment takes the place of the plain labels. */
  getOddsImage(): void {
    const { horse, raceID = horse?.RaceID ?? null, horseNum = horse?.HorseNum ?? null } = this;
    const { wImage, pImage } = Util.getFlareIcons(
      raceID,
      horseNum,
      this.isFrequentUser ? this.overseasOddsAllCopy : null,
      true,
    );
    this.winImg = wImage ?? 'assets/imgs/win.svg';
    this.placeImg = pImage ?? 'assets/imgs/place.svg';
  }

  protected get isHidden(): boolean {
    return (this.favType ?? this.horse?.FavType) === HORSE_FAV_TYPE.HIDE;
  }

  protected markOf(extra: OddsExtra | null | undefined): string {
    return this.isHidden ? '' : Util.oddsMarkOf(extra);
  }

  /** Null for a strip without a dot. */
  protected dotOf(extra: OddsExtra | null | undefined): string | null {
    if (this.horse?.FavType === HORSE_FAV_TYPE.HIDE) return '';
    return extra ? Util.oddsMarkOf(extra) : null;
  }
}

import { type Odd } from '#app/model/odd';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** Milliseconds that a change stays in sight: long enough for eyes that were on the track. */
const GLOW = 8000;

export interface OddsExtra {
  ColourCode?: number | null;
}

/** What is read of a runner's record. */
export interface RunnerWithOdds {
  FavType?: number;
  Win?: Odd | null;
  WinExtra?: OddsExtra | null;
  Place?: Odd | null;
  PlaceExtra?: OddsExtra | null;
}

/**
 * One runner's odds in one pool as they are drawn. A change is tinted for a while, green when the odds got shorter,
 * and what the odds engine calls a sharp move keeps its mark.
 */
export class TintedOdds {
  text = '';
  /** Style class of `_odds-marks.scss`. */
  mark = '';

  private change: '' | 'shorter' | 'longer' = '';
  private value?: number;
  private changedAt = 0;

  /** Takes the odds as they are now. While odds come in, this also ends a tint in time. */
  follow(runner: RunnerWithOdds, pool: 'Win' | 'Place'): void {
    const odd = runner[pool];
    const value = odd?.OddValue;
    if (value !== this.value) {
      this.change = !value || !this.value ? '' : value < this.value ? 'shorter' : 'longer';
      this.value = value;
      this.changedAt = performance.now();
    } else if (this.change && performance.now() - this.changedAt > GLOW) {
      this.change = '';
    }
    const isHidden = runner.FavType === HORSE_FAV_TYPE.HIDE;
    this.text = Util.oddsTextOf(odd);
    this.mark = (!isHidden && Util.oddsMarkOf(runner[`${pool}Extra`])) || this.change;
  }
}

import { Component, Input } from '@angular/core';
import { OddsChangeType } from '#app/util/enums/odds';
import { Util } from '#app/util/util';

/** By the kind of move: the sharper it is, the darker the arrow. Red is for hot odds alone. */
const ARROWS: Partial<Record<number, string>> = {
  [OddsChangeType.Hot]: 'odds_down_arrow_red',
  [OddsChangeType.DecreasingDouble]: 'odds_down_arrow_black',
  [OddsChangeType.Decreasing]: 'odds_down_arrow_green',
  [OddsChangeType.Increasing]: 'odds_up_arrow_purple',
  [OddsChangeType.IncreasingDouble]: 'odds_up_arrow',
};

/**
 * Whose odds have moved, a runner or a pair, and which way, in the colours of the odds beside it. Without a name the
 * number stands alone.
 */
@Component({
  selector: 'odds-trend-horse-name',
  template: `
    @if (currentOdd !== null && currentOdd !== undefined) {
      @if (arrow) {
        <img [src]="arrow" alt="" />
      }
      <div class="runners {{ mark }}">
        <span
          ><b>{{ horseNum1 }}</b> {{ horseName1 }}</span
        >
        @if (horseNum2) {
          <span
            >{{ isInOrder ? '→' : '+' }} <b>{{ horseNum2 }}</b> {{ horseName2 }}</span
          >
        }
      </div>
    }
  `,
  styleUrl: './name-with-move.component.scss',
})
export class OddsTrendHorseNameComponent {
  /** Tenths. */
  @Input({ required: true }) currentOdd?: number | null;
  @Input({ required: true }) horseNum1?: number | string;
  @Input() horseName1?: string = '';
  /** Missing for a runner alone. */
  @Input() horseNum2?: number | string;
  @Input() horseName2?: string = '';
  /** The first must come in before the second. */
  @Input() isInOrder = false;
  /** An `OddsChangeType`. */
  @Input() set color(type: number | null | undefined) {
    const arrow = ARROWS[type ?? OddsChangeType.Normal];
    this.arrow = arrow ? `assets/imgs/${arrow}.svg` : '';
    this.mark = Util.oddsMoveMarkOf(type);
  }

  protected arrow = '';
  /** Style class of `_odds-marks.scss`. */
  protected mark = '';
}

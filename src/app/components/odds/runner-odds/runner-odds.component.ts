import {
  ChangeDetectionStrategy,
  Component,
  Input,
  type OnChanges,
  signal,
  type SimpleChanges,
} from '@angular/core';
import { type Odd } from '#app/model/odd';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** Milliseconds that a change stays in sight: long enough for eyes that were on the track. */
const GLOW = 8000;

interface Extra {
  ColourCode?: number | null;
}

/** What the cell reads of a runner's record. */
export interface RunnerWithOdds {
  FavType?: number;
  Win?: Odd | null;
  WinExtra?: Extra | null;
  Place?: Odd | null;
  PlaceExtra?: Extra | null;
}

/**
 * One runner's live odds in one pool. A change is tinted for a while, green when the odds got shorter, and what the
 * odds engine calls a sharp move keeps its mark.
 */
@Component({
  selector: 'runner-odds',
  template: `<div>
    <span [class]="tint()">{{ text() }}</span>
  </div>`,
  styleUrl: './runner-odds.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RunnerOddsComponent implements OnChanges {
  /** The host's own record. Its odds change in place: the host is a `LiveRunner`, which has them followed. */
  @Input({ required: true }) runner!: RunnerWithOdds;
  @Input({ required: true }) pool!: 'Win' | 'Place';

  protected readonly text = signal('');
  protected readonly tint = signal('');
  private change: '' | 'shorter' | 'longer' = '';
  private value?: number;
  private changedAt = 0;

  ngOnChanges({ runner }: SimpleChanges): void {
    // Another runner's odds are no change.
    if (runner) this.value = undefined;
    this.follow();
  }

  /** Shows the odds as they are now. While odds come in, this also ends a tint in time. */
  follow(): void {
    const { runner, pool } = this;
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
    this.text.set(Util.oddsTextOf(odd));
    this.tint.set((!isHidden && Util.oddsMarkOf(runner[`${pool}Extra`])) || this.change);
  }
}

import { Component, type DoCheck, Input } from '@angular/core';
import { type Odd } from '#app/model/odd';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** Milliseconds that a change stays in sight: long enough for eyes that were on the track. */
const GLOW = 8000;

/**
 * One runner's live odds in one pool. A change is tinted for a while, green when the odds got shorter, and what the
 * odds engine calls a sharp move keeps its mark.
 */
@Component({
  selector: 'runner-odds',
  template: `<span [class]="mark || change">{{ text }}</span>`,
  styleUrl: './runner-odds.component.scss',
})
export class RunnerOddsComponent implements DoCheck {
  @Input() odd?: Odd | null;
  @Input() extra?: { ColourCode?: number | null } | null;
  @Input() favType?: number;

  protected text = '';
  protected mark = '';
  protected change: '' | 'shorter' | 'longer' = '';
  private value?: number;
  private changedAt = 0;

  /** Rows get new odds in place, so nothing announces them. While odds come in, this also ends a tint in time. */
  ngDoCheck(): void {
    this.text = Util.oddsTextOf(this.odd);
    this.mark = this.favType === HORSE_FAV_TYPE.HIDE ? '' : Util.oddsMarkOf(this.extra);
    const value = this.odd?.OddValue;
    if (value !== this.value) {
      this.change = !value || !this.value ? '' : value < this.value ? 'shorter' : 'longer';
      this.value = value;
      this.changedAt = performance.now();
    } else if (this.change && performance.now() - this.changedAt > GLOW) {
      this.change = '';
    }
  }
}

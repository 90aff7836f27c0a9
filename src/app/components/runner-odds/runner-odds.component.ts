import { Component, type DoCheck, ElementRef, inject, Input } from '@angular/core';
import { type Odd } from '../../model/odd';
import { HORSE_FAV_TYPE } from '../../util/enums';
import { oddsMarkOf, oddsTextOf } from './odds-look';

/** How long a change stays in sight: long enough for an eye that was elsewhere. */
const GLOW = 2500;

/**
 * One runner's live odds in one pool. A change glows for a moment, green when the odds got shorter, and what the
 * odds engine calls a sharp move keeps its mark.
 */
@Component({
  selector: 'runner-odds',
  template: `<span [class]="mark">{{ text }}</span>`,
  styleUrl: './runner-odds.component.scss',
})
export class RunnerOddsComponent implements DoCheck {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  @Input() odd?: Odd | null;
  @Input() extra?: { ColourCode?: number | null } | null;
  @Input() favType?: number;

  protected text = '';
  protected mark = '';
  private value?: number;

  /** Rows get new odds in place, so nothing announces them. */
  ngDoCheck(): void {
    this.text = oddsTextOf(this.odd);
    this.mark = this.favType === HORSE_FAV_TYPE.HIDE ? '' : oddsMarkOf(this.extra);
    const value = this.odd?.OddValue;
    if (value === this.value) return;
    if (value && this.value) this.glow(value < this.value);
    this.value = value;
  }

  private glow(isShorter: boolean): void {
    const colour = isShorter ? 'var(--good-tint)' : 'var(--warn-tint)';
    this.host.animate?.([{ background: colour }, { background: colour, offset: 0.4 }, {}], GLOW);
  }
}

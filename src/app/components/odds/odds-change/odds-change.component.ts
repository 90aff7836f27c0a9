/*
 * Turns two odds in tenths and a kind of move into the texts and style classes that the template
 * shows. `ngOnChanges` derives these fields together whenever an input changes, so they always
 * belong to the same pair of odds. The stack class and the test for equality are getters, read
 * while rendering.
 */
import { Component, inject, Input, type OnChanges } from '@angular/core';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

/** One move of odds: from, to, and what kind of move it is. */
@Component({
  selector: 'odds-change',
  templateUrl: './odds-change.component.html',
  styleUrl: './odds-change.component.scss',
})
export class OddsChangeComponent implements OnChanges {
  /** Tenths. */
  @Input() prevOdd: number | null = null;
  @Input() currentOdd: number | null = null;
  /** An `OddsChangeType`. */
  @Input() color?: number | null;
  @Input() showOdds = true;
  @Input() showPercentage = false;

  protected formattedPrevOdd = '';
  protected formattedCurrentOdd = '';
  protected percentage = '';
  protected mark = '';
  protected isFourDigits = false;
  /** On a phone the parts stand one above the other. */
  protected readonly isOddsChangeStack = inject(ResponsiveProvider).isMobile();

  ngOnChanges(): void {
    const { prevOdd, currentOdd } = this;
    this.formattedPrevOdd = prevOdd === null ? '--' : Util.convertOddsTruncate(prevOdd);
    this.formattedCurrentOdd = currentOdd === null ? '' : Util.convertOddsTruncate(currentOdd);
    // 10,000 tenths are odds of 1000, the first with four digits. Either side is enough, and
    // missing odds count as 0.
    this.isFourDigits = Math.max(prevOdd ?? 0, currentOdd ?? 0) >= 10_000;
    this.mark = Util.oddsMoveMarkOf(this.color);
    // Missing or zero odds on either side give 0, which also keeps the division valid. A change
    // that rounds to 0 shows no percentage.
    const change = prevOdd && currentOdd ? Math.round(((currentOdd - prevOdd) / prevOdd) * 100) : 0;
    this.percentage = change ? `${change > 0 ? '+' : ''}${change}%` : '';
  }

  protected get stackClass(): string {
    if (!this.isOddsChangeStack) return '';
    return Constants.isEnglish() ? 'oddsChangeContainerStack-eng' : 'oddsChangeContainerStack';
  }

  protected get isUnchanged(): boolean {
    // Without the null check, two missing odds would count as unchanged.
    return this.currentOdd !== null && this.prevOdd === this.currentOdd;
  }
}

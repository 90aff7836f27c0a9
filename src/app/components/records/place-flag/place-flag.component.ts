/*
 * Draws a badge with an English ordinal for the places one to three. The place may come as a
 * number or as text, and the getter turns it into an index into the labels.
 */
import { Component, Input } from '@angular/core';

const LABELS = ['1st', '2nd', '3rd'];

/** Marks the horse itself among the first three. */
@Component({
  selector: 'place-flag',
  template: `<span class="rank-badge"
    ><span class="rank-text">{{ placeText }}</span></span
  >`,
  styles: `
    .rank-badge {
      display: inline-flex;
      align-items: center;
      height: 1.3em;
      padding: 0 0.9em 0 0.25em;
      background: var(--info);
      clip-path: polygon(0 0, 100% 0, calc(100% - 0.5em) 50%, 100% 100%, 0 100%);
      color: var(--ink-on-brand);
      font-size: 0.95em;
      font-weight: var(--bold);
      line-height: 1;
    }

    .rank-text {
      white-space: nowrap;
    }
  `,
})
export class PlaceFlagComponent {
  @Input() place: number | string | null = 1;

  /** The same in every language. */
  protected get placeText(): string {
    // Place '2' gives index 1 and so '2nd'. Null counts as 0 and looks up index -1; like 4 or a
    // text that is no number, it finds no label and gives an empty text.
    return LABELS[Number(this.place) - 1] ?? '';
  }
}

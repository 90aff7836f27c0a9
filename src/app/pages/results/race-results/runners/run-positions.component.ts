import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

const CALLS_IN_LINE = 4;

/** Where a horse lay at each call: in the longest races, four above the others. */
@Component({
  selector: 'run-positions',
  template: `
    <span data-fits="always">{{ order.slice(0, inLine).join(' ') || '--' }}</span>
    @if (order.length > inLine) {
      <span data-fits="always">{{ order.slice(inLine).join(' ') }}</span>
    }
  `,
  styles: `
    :host {
      display: inline-grid;
      white-space: nowrap;
      /* 11 and 3 must not read as 113 */
      word-spacing: 0.1em;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RunPositionsComponent {
  @Input({ required: true }) order!: readonly string[];
  protected readonly inLine = CALLS_IN_LINE;
}

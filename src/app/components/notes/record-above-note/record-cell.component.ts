import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** One fact of a record, with its label where it needs one. */
@Component({
  selector: 'record-cell',
  imports: [TranslatePipe],
  template: `
    @if (label) {
      <small>{{ label | translate }}</small>
    }
    <ng-content />
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: baseline;
      gap: 0.3em;
      white-space: nowrap;
    }

    /* Whole sentences. */
    :host(.words) {
      flex-basis: 100%;
      white-space: normal;
    }

    small {
      font-size: var(--text-xs);
      white-space: nowrap;
    }
  `,
  host: { 'data-fits': 'always' },
})
export class RecordCellComponent {
  /** Translation key. */
  @Input() label?: string;
}

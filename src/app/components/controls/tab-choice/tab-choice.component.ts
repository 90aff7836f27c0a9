import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** A few words side by side, one of them chosen, each by its place among them: what stands below is about that one. */
@Component({
  selector: 'tab-choice',
  imports: [TranslatePipe],
  template: `
    @for (label of labels; track label) {
      <button
        type="button"
        role="tab"
        [attr.aria-selected]="$index === chosen"
        (click)="choose.emit($any($index))"
      >
        @if (icons[$index]; as icon) {
          <img src="./assets/imgs/ico-{{ icon }}-{{ $index === chosen ? 'blue' : 'white' }}.svg" alt="" />
        }
        <span data-fits="always">{{ label | translate }}</span>
      </button>
    }
  `,
  styles: `
    :host > button {
      min-width: 0;
      padding: 0 var(--space-1);
      line-height: var(--lead-tight);
      white-space: normal;
      text-wrap: balance;
    }

    img {
      flex: none;
      width: 1.25rem;
      margin-inline-end: var(--space-1);
    }
  `,
  host: { class: 'ui-choice', role: 'tablist', 'data-fits-row': '' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabChoiceComponent<Place extends number> {
  /** Keys of their texts. */
  @Input({ required: true }) labels!: readonly string[];
  /** Drawings before them, blue on the chosen one and white on the others: their host gives these a dark ground. */
  @Input() icons: readonly string[] = [];
  @Input({ required: true }) chosen!: Place;
  @Output() readonly choose = new EventEmitter<Place>();
}

import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** What there is to read about a race, each by its place among them. */
@Component({
  selector: 'race-history-category-tabs',
  imports: [TranslatePipe],
  template: `
    <div class="ui-choice" role="tablist" data-fits-row [attr.aria-label]="'pastResults' | translate">
      @for (label of LABELS; track label) {
        <button
          type="button"
          role="tab"
          [attr.aria-selected]="$index === selectedCategory"
          (click)="selectedCategoryChange.emit($index)"
        >
          <span data-fits="always">{{ label | translate }}</span>
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-2);
    }

    .ui-choice {
      display: flex;
      max-width: 40rem;

      > button {
        min-width: 0;
        padding: 0 var(--space-1);
        font-size: var(--text-s);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RaceHistoryCategoryTabsComponent {
  @Input({ required: true }) selectedCategory!: number;
  @Output() readonly selectedCategoryChange = new EventEmitter<number>();

  protected readonly LABELS = ['resultsTab', 'sectionalTimesTab', 'runCommentsTab', 'incidentReportTab'];
}

/*
 * Offers four fixed tabs and passes the number of the tapped one to the parent, which holds the
 * choice and hands it back as selectedCategory.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TabChoiceComponent } from '#app/components/controls/tab-choice/tab-choice.component';

/** What there is to read about a race, each by its place among them. */
@Component({
  selector: 'race-history-category-tabs',
  imports: [TabChoiceComponent, TranslatePipe],
  template: `
    <tab-choice
      [attr.aria-label]="'pastResults' | translate"
      [labels]="LABELS"
      [chosen]="selectedCategory"
      (choose)="selectedCategoryChange.emit($event)"
    />
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-2);
    }

    tab-choice {
      display: flex;
      max-width: 40rem;
      font-size: var(--text-s);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RaceHistoryCategoryTabsComponent {
  @Input({ required: true }) selectedCategory!: number;
  /**
   * Named like the input with Change added, which lets a parent bind both at once as
   * [(selectedCategory)].
   */
  @Output() readonly selectedCategoryChange = new EventEmitter<number>();

  /**
   * The order matters to the parent: 0 means the results and 3 the incident report, so moving a
   * label changes what its number selects.
   */
  protected readonly LABELS = ['resultsTab', 'sectionalTimesTab', 'runCommentsTab', 'incidentReportTab'];
}

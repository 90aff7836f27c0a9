import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FINESSE_CATEGORIES, type FinesseCategory } from '#app/util/constants/pros-and-cons-categories';

/** Which categories count: those of which the user has left nothing in do not. */
export type CategoryStatus = Record<FinesseCategory['name'], boolean>;

/** The categories of finesse alerts, to choose one. A red line goes through those that do not count. */
@Component({
  selector: 'finesse-settings-tabs',
  imports: [TranslatePipe],
  template: `
    <div role="tablist" data-fits-row>
      @for (category of categories; track category.name) {
        @let isSelected = category === selected;
        <button
          type="button"
          role="tab"
          [attr.aria-selected]="isSelected"
          (click)="selectedChange.emit(category)"
        >
          <img
            src="assets/imgs/finesse/ico-finesse-{{ category.name }}-{{ isSelected ? 'white' : 'blue' }}.svg"
            alt=""
          />
          <span data-fits="always" [class.categoryLabelSlash]="!status[category.name]">
            {{ category.title | translate }}
          </span>
          @if (!status[category.name]) {
            <span class="ui-hidden">{{ 'finesseLeftOut' | translate }}</span>
          }
        </button>
      }
    </div>
  `,
  styleUrl: './weights-tabs.component.scss',
})
export class FinesseSettingsTabsComponent {
  @Input({ required: true }) selected!: FinesseCategory;
  @Input({ required: true }) status!: CategoryStatus;
  @Output() readonly selectedChange = new EventEmitter<FinesseCategory>();

  protected readonly categories = FINESSE_CATEGORIES;
}

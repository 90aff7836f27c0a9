/*
 * Draws a menu with one row per weight, each showing the alert as it would look with that weight,
 * and tells the host which row was tapped. The position of a row is the weight itself: it picks
 * the words in MEANINGS, is compared with AlertWeight to mark the current row, and goes out
 * through closePopup. The choice is only reported here, not stored.
 */
import { Component, EventEmitter, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FinesseWeightDropdownComponent, type WeighedAlert } from './weight-dropdown.component';

/** What was chosen for an alert. */
export interface ChosenWeight {
  alertID: number;
  alertType: WeighedAlert['AlertType'];
  weightValue: number;
}

/** By weight. */
const MEANINGS = ['finesseLeftOut', 'finesseCountsOnce', 'finesseCountsDouble'];

/** The weights that an alert can have, to choose one. */
@Component({
  selector: 'finesse-weight-selection',
  imports: [FinesseWeightDropdownComponent, TranslatePipe],
  template: `
    <div role="menu">
      @for (choice of choices; track $index) {
        <button
          type="button"
          role="menuitemradio"
          data-fits-row
          [attr.aria-checked]="$index === finesse.AlertWeight"
          [attr.cdkFocusInitial]="$index === finesse.AlertWeight || null"
          (click)="onSelectedWeight($index)"
        >
          <finesse-weight-dropdown data-fits="always" [finesse]="choice" />
          <span data-fits="always">{{ MEANINGS[$index] | translate }}</span>
        </button>
      }
    </div>
  `,
  styleUrl: './weight-selection.component.scss',
})
export class FinesseWeightSelectionComponent implements OnChanges {
  @Input({ required: true }) finesse!: WeighedAlert;
  @Output() readonly closePopup = new EventEmitter<ChosenWeight>();

  protected readonly MEANINGS = MEANINGS;
  protected choices: WeighedAlert[] = [];

  ngOnChanges(): void {
    // Each row gets a shallow copy, so the alert handed in keeps its own weight. The three
    // meanings give copies with AlertWeight 0, 1 and 2.
    this.choices = MEANINGS.map((_, AlertWeight) => ({ ...this.finesse, AlertWeight }));
  }

  onSelectedWeight(weightValue: number): void {
    const { AlertID: alertID, AlertType: alertType } = this.finesse;
    this.closePopup.emit({ alertID, alertType, weightValue });
  }
}

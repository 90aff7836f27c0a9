/*
 * Offers one limit as a select whose options are written in the given unit. On a change of inputs
 * ngOnChanges rebuilds the option list, and textOf words the numbers for both the visible label
 * and the options. The component keeps no choice of its own: a pick goes out through valueChange,
 * and the label follows once the parent passes the new value back in.
 */
import { Component, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TranslateService } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { Constants } from '#app/util/constants';

/** Percent, whole odds, or ten-thousands of dollars. */
type Unit = 'percent' | 'odds' | 'money';

const CHOICES: Record<Unit, readonly number[]> = {
  percent: [5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 60, 70, 80, 90, 100],
  odds: [0, 5, 10, 15, 20, 30, 40, 50, 99],
  money: [0, 1, 2, 3, 5, 10, 20, 30, 50, 100, 200],
};

/** One limit, picked from a list: quicker than typing, and none of it can be wrong. */
@Component({
  selector: 'limit-choice',
  imports: [FormsModule, IconComponent],
  template: `
    <label class="ui-select" data-fits>
      <span>{{ textOf(value) }}</span>
      <app-icon name="down" />
      <select [attr.aria-label]="label" [ngModel]="value" (ngModelChange)="valueChange.emit($event)">
        @for (choice of values; track choice) {
          <option [ngValue]="choice">{{ textOf(choice) }}</option>
        }
      </select>
    </label>
  `,
  styleUrl: './limit-choice.component.scss',
})
export class LimitChoiceComponent implements OnChanges {
  private readonly translate = inject(TranslateService);

  @Input({ required: true }) unit: Unit = 'percent';
  @Input({ required: true }) value = 0;
  @Input({ required: true }) label = '';
  /** Others than usual for the unit. */
  @Input() choices?: readonly number[];
  @Output() readonly valueChange = new EventEmitter<number>();

  protected values: number[] = [];

  ngOnChanges(): void {
    // What was chosen elsewhere stays a choice.
    const values = new Set([...(this.choices ?? CHOICES[this.unit]), this.value]);
    // The comparator is needed because the default sort compares as text and would put 100 before
    // 15. With percent and a value of 12 the list runs 5, 10, 12, 15 and on; a value already
    // listed appears once, thanks to the Set.
    this.values = [...values].sort((a, b) => a - b);
  }

  protected textOf(value: number): string {
    if (this.unit === 'percent') return `${value}%`;
    // For odds and money zero means no limit. Percent has returned by now, so there it would read
    // "0%".
    if (value === 0)
      return this.translate.instant(this.unit === 'odds' ? 'oddUnlimited' : 'anyAmount') as string;
    if (this.unit === 'odds') return `${value}${this.translate.instant('times')}`;
    if (!Constants.isEnglish()) return `${value}${this.translate.instant('oddsChangeUnit')}`;
    // Amounts count ten-thousands: 3 reads $30K, 50 reads $500K, and from 100 on it is millions,
    // so 200 reads $2M.
    return value < 100 ? `$${value * 10}K` : `$${value / 100}M`;
  }
}

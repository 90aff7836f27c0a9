import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Figure } from './horse-figures';

/** A figure with its unit and what became of it since the last race. */
@Component({
  selector: 'horse-figure',
  imports: [TranslatePipe],
  template: `{{ figure.value }}
    @if (figure.unit && hasUnit && !isUnitLast) {
      <i>{{ figure.unit | translate }}</i>
    }
    <small>{{ figure.word ? (figure.word | translate) : figure.change }}</small>
    @if (figure.unit && hasUnit && isUnitLast) {
      <i>{{ figure.unit | translate }}</i>
    }`,
  styleUrl: './horse-figure.component.scss',
})
export class HorseFigureComponent {
  @Input({ required: true }) figure!: Figure;
  @Input() hasUnit = true;
  /** Behind the change. */
  @Input() isUnitLast = false;
}

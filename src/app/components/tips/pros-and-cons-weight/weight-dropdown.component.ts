import { Component, Input } from '@angular/core';
import { type FinesseAlert } from '#app/model/pros-and-cons';
import { type FinesseSetting } from '#app/providers/data/user-data/queries/pros-and-cons-weights';

/** A kind of alert, as far as weighing it goes. */
export type WeighedAlert = Pick<FinesseSetting, 'AlertID' | 'AlertType' | 'AlertWeight'>;

/** How much an alert counts: a number, and a picture around the one that counts double. */
@Component({
  selector: 'finesse-weight-dropdown',
  template: `
    @if (finesse.AlertWeight > 1) {
      ×<b class="double {{ finesse.AlertType }}">{{ finesse.AlertWeight }}</b>
    } @else {
      <span [class.off]="!finesse.AlertWeight">{{ finesse.AlertWeight }}</span>
    }
  `,
  styleUrl: './weight-dropdown.component.scss',
})
export class FinesseWeightDropdownComponent {
  @Input({ required: true }) finesse!: Pick<FinesseAlert, 'AlertType' | 'AlertWeight'>;
}

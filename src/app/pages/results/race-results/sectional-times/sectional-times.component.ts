import { Component, Input } from '@angular/core';

/** Where each horse lay at the calls, and how fast it ran each section. */
@Component({
  selector: 'sectional-time',
  template: '',
})
export class SectionalTimeComponent {
  @Input({ required: true }) raceID = -1;
  /** The horse to mark; -1 for none. */
  @Input() horseID = -1;
}

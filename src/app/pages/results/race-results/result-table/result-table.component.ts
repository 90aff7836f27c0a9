import { Component, Input } from '@angular/core';

/** Who finished where: places, times, margins, odds, and how each horse ran. */
@Component({
  selector: 'race-history-result',
  template: '',
})
export class RaceHistoryResultComponent {
  @Input({ required: true }) raceID = -1;
  /** The horse to mark; -1 for none. */
  @Input() horseID = -1;
}

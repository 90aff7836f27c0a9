import { Component, Input } from '@angular/core';

/** What the stewards wrote about the race. */
@Component({
  selector: 'race-incident-report',
  template: '',
})
export class RaceIncidentReportComponent {
  @Input({ required: true }) raceID = -1;
  /** The horse to mark; -1 for none. */
  @Input() horseID = -1;
}

import { Component, Input } from '@angular/core';
import { type RaceHistoryInfo } from '#app/providers/data/racing-data/queries/race-history';

/** How fast the race was run, section by section, with its photo and films. */
@Component({
  selector: 'race-history-info',
  template: '',
})
export class RaceHistoryInfoComponent {
  @Input({ required: true }) raceHistoryInfo!: RaceHistoryInfo;
}

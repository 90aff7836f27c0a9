import { Component, Input } from '@angular/core';
import { type HorseHeader } from '#app/model/horse-header';

/** All that a horse has done, newest first: races here and abroad, trials, and the days between. */
@Component({ selector: 'horse-form-records', template: '' })
export class HorseFormRecordsComponent {
  @Input({ required: true }) horse!: HorseHeader;
  /** The race that the page is about. */
  @Input({ required: true }) selectedRaceId!: number;
  @Input({ required: true }) raceDate!: string;
}

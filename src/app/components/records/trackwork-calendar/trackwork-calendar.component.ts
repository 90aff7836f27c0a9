import { Component, Input } from '@angular/core';
import { type HorseHeader } from '#app/model/horse-header';

/** A horse's work, week by week into the past. */
@Component({ selector: 'trackwork-calendar', template: '' })
export class TrackworkCalendarComponent {
  @Input({ required: true }) horse!: HorseHeader;
}

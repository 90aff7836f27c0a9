import { Component, Input } from '@angular/core';
import { type HorseHeader } from '#app/model/horse-header';

/** A horse's races before it came here, with what they paid. */
@Component({ selector: 'overseas-record', template: '' })
export class OverseasRecordComponent {
  @Input({ required: true }) horse!: HorseHeader;
}

import { Component, Input } from '@angular/core';
import { type HorseHeader } from '#app/model/horse-header';

/** What a horse's vets found, newest first. */
@Component({ selector: 'horse-injury-records', template: '' })
export class HorseInjuryRecordsComponent {
  @Input({ required: true }) horse!: HorseHeader;
}

import { Component, Input } from '@angular/core';
import { type HorseHeader } from '#app/model/horse-header';

/** A horse's family. */
@Component({ selector: 'pedigree', template: '' })
export class PedigreeComponent {
  @Input({ required: true }) horse!: HorseHeader;
  /** "YYYY-MM-DD" of the race that the page is about. */
  @Input({ required: true }) raceDate!: string;
}

import { Component, Input } from '@angular/core';
import { type HorseHeader } from '#app/model/horse-header';

/** A horse's record by season and course, with all of its races. */
@Component({ selector: 'horse-stat', template: '' })
export class HorseStatComponent {
  @Input({ required: true }) horse!: HorseHeader;
}

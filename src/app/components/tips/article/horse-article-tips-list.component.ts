import { Component, EventEmitter, Input, Output } from '@angular/core';

/** One tipster's picks race by race, the key races apart. It reads them by itself. */
@Component({
  selector: 'horse-article-tips-list',
  template: '',
})
export class HorseArticleTipsListComponent {
  @Input({ required: true }) tipsterId!: number;
  /** "YYYY-MM-DD" */
  @Input({ required: true }) raceDate!: string;
  /** The race whose words are being read is marked. */
  @Input() raceId = -1;
  /** The id of the race that was tapped. */
  @Output() readonly raceChosen = new EventEmitter<number>();
}

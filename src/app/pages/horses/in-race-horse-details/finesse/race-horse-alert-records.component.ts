import { Component, Input } from '@angular/core';
import { FinesseCollectionProvider } from '#app/providers/tips/finesse-collection/finesse-collection';

/** What is said of a runner: the tipsters' words, then each alert that speaks for or against it. */
@Component({
  selector: 'race-horse-alert-records',
  templateUrl: './race-horse-alert-records.component.html',
  styleUrl: './race-horse-alert-records.component.scss',
  providers: [FinesseCollectionProvider],
})
export class RaceHorseAlertRecordsComponent {
  @Input({ required: true }) raceId = 0;
  @Input({ required: true }) horseId = 0;
}

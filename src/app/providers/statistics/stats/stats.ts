import { Injectable } from '@angular/core';
import { type RaceCardHorse } from '#app/model/race-card-horse';

/** The horse that the statistics screens are looking at, and those it runs against. */
@Injectable({ providedIn: 'root' })
export class StatsProvider {
  selectedHorse: RaceCardHorse | null = null;
  raceHorses: RaceCardHorse[] = [];
}

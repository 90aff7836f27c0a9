import { Injectable } from '@angular/core';
import { type Row } from '#app/platform/sqlite/sqlite.types';

/** The horse that the statistics screens are looking at, and those it runs against. */
@Injectable({ providedIn: 'root' })
export class StatsProvider {
  selectedHorse: Row | null = null;
  raceHorses: Row[] = [];
}

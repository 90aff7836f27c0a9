import { inject, Injectable } from '@angular/core';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';

/** What the page of a past race is opened with. */
export interface RaceResultsParams {
  raceID: number;
  /** Whose records one came from: the page marks that horse. */
  horseID?: number;
}

/** The one way to the result of a past race. */
@Injectable({ providedIn: 'root' })
export class ResultsOpener {
  private readonly pages = inject(PageOpener);

  open(params: RaceResultsParams): Promise<void> {
    return this.pages.open('race-history-n-dividend', params);
  }
}

import { inject, Injectable } from '@angular/core';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';

/** The runner whose jockey and draw one asks about. */
export interface JockeyDrawRecordsParams {
  raceID: number;
  horseID: number;
}

/** How often two came in together. */
export interface PairFigure {
  /** Translation keys of the seasons that count. */
  seasons: readonly string[];
  QCount: number;
  QpCount: number;
}

/** Two jockeys or two trainers with runners in a race. Only what was run before it counts. */
export interface PairRecordsParams {
  raceID: number;
  isJockey: boolean;
  id1: number;
  id2: number;
  nameLeft: string;
  nameRight: string;
  /** What was tapped, which may count fewer seasons than the page lists. */
  tapped: PairFigure;
}

/** The ways to the past races behind a figure of the statistics tables. */
@Injectable({ providedIn: 'root' })
export class StatRecordsOpener {
  private readonly pages = inject(PageOpener);

  /** What the runner's jockey has done from its draw. */
  openJockeyDraw(params: JockeyDrawRecordsParams): Promise<void> {
    return this.pages.open('stat-jockey-draw-popup', params);
  }

  /** The races in which both came in among the first three. */
  openPair(params: PairRecordsParams): Promise<void> {
    return this.pages.open('stat-quinella-combo-records', params);
  }
}

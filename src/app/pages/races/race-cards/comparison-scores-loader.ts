import { inject, Injectable } from '@angular/core';
import { DbProvider } from '#app/providers/data/db';
import { type FinesseScoreTable } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { LatestRequest } from '#app/util/latest-request';
import { RaceLoadingMessage } from './race-loading-message';
import { ToLoadSections } from './sections-to-load';

/** Reads the finesse scores of the race that is being compared. */
@Injectable()
export class ComparisonScoresLoader {
  private readonly db = inject(DbProvider);
  private readonly loadingMessage = inject(RaceLoadingMessage);
  private readonly request = new LatestRequest();
  private raceId?: number;

  /** Those of the race on screen: the former one's go before the next are read. */
  scores: FinesseScoreTable | null = null;

  /** There is an answer, be it a failure. */
  get isReady(): boolean {
    return !!this.scores || this.hasFailed;
  }

  get hasFailed(): boolean {
    return !!this.request.error;
  }

  async load(raceId = this.raceId!): Promise<void> {
    if (raceId !== this.raceId) this.scores = null;
    this.raceId = raceId;
    await this.request.run(
      () => this.db.getRaceCardFinesseScores(raceId),
      (scores) => (this.scores = scores),
    );
    if (!this.request.isLoading)
      this.loadingMessage.sectionLoadingComplete(ToLoadSections.CompareFinesseSetting);
  }
}

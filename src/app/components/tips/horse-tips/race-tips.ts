import { ChangeDetectorRef, inject, Injectable } from '@angular/core';
import { type HorsePredictionArticlePopover } from '#app/model/race-analyses';
import { DbProvider } from '#app/providers/data/db';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { LatestRequest } from '#app/util/latest-request';

/** What the tipsters say of one race, for the component that provides it. */
@Injectable()
export class RaceTips {
  private readonly db = inject(DbProvider);
  private readonly changes = inject(ChangeDetectorRef);
  readonly reading = new LatestRequest();
  private raceId = -1;
  private tips?: HorsePredictionArticlePopover[];

  constructor() {
    const shown = whileShown();
    for (const topic of ['db:updated', 'dataChanged:tipster', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.read());
  }

  /** Those of a former race go at once. */
  open(raceId: number): void {
    if (raceId === this.raceId) return;
    this.raceId = raceId;
    this.tips = undefined;
    void this.read();
  }

  async read(): Promise<void> {
    const { raceId } = this;
    if (raceId <= 0) return this.reading.drop();
    await this.reading.run(
      () => this.db.getRaceArticles(raceId),
      (tips) => (this.tips = tips),
    );
    // Picks are drawn only when they have changed.
    this.changes.markForCheck();
  }

  /** How many have picks on the race; undefined until it is known. */
  get count(): number | undefined {
    return this.tips?.filter(({ horses }) => horses.length).length;
  }

  /** Of those who pick the horse. */
  of(horseId?: number): HorsePredictionArticlePopover[] {
    return this.tips?.filter(({ horses }) => horses.some(({ HorseID }) => HorseID === horseId)) ?? [];
  }
}

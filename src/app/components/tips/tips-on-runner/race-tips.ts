import { ChangeDetectorRef, inject, Injectable } from '@angular/core';
import { type HorsePredictionArticlePopover } from '#app/model/race-analyses';
import { DbProvider } from '#app/providers/data/db';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { ArticlesAndLikes } from '#app/providers/tips/articles-and-likes/articles-and-likes';
import { Constants } from '#app/util/constants';
import { LatestRequest } from '#app/util/latest-request';

interface TipInWords extends HorsePredictionArticlePopover {
  /** In the user's language; empty where there are none in it. */
  words: string;
}

/** What the tipsters say of one race, for the component that provides it. */
@Injectable()
export class RaceTips {
  private readonly db = inject(DbProvider);
  private readonly articles = inject(ArticlesAndLikes);
  private readonly changes = inject(ChangeDetectorRef);
  readonly reading = new LatestRequest();
  private raceId = -1;
  private tips?: TipInWords[];

  constructor() {
    const shown = whileShown();
    for (const topic of ['db:updated', 'dataChanged:tipster', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.read());
    shown.follow(this.articles.haveCome, () => this.read());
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
      () => this.withWords(raceId),
      (tips) => (this.tips = tips),
    );
    // Picks are drawn only when they have changed.
    this.changes.markForCheck();
  }

  /** How many have picks on the race; undefined until it is known. */
  get count(): number | undefined {
    return this.tips?.filter(({ horses }) => horses.length).length;
  }

  /** Of those who pick the horse, the given tipster first. */
  of(horseId?: number, first?: number): TipInWords[] {
    const tips = this.tips?.filter(({ horses }) => horses.some(({ HorseID }) => HorseID === horseId)) ?? [];
    return tips.sort((a, b) => Number(b.tipsterId === first) - Number(a.tipsterId === first));
  }

  /** The racing file has them in Chinese alone; in English they are there once the articles have come. */
  private async withWords(raceId: number): Promise<TipInWords[]> {
    const tips = await this.db.getRaceArticles(raceId);
    if (!Constants.isEnglish()) return tips.map((tip) => ({ ...tip, words: tip.raceDesc }));
    const raceDate = (await this.db.getRaceDateByRaceID(raceId)) ?? '';
    const tipsterIds = tips.map(({ tipsterId }) => tipsterId);
    const articles = await this.articles.readRace({ raceDate, raceId }, tipsterIds);
    return tips.map((tip, i) => ({ ...tip, dayText: '', words: articles[i]?.text ?? '' }));
  }
}

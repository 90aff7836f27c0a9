import { inject, Injectable } from '@angular/core';
import { type TipsterTip } from '#app/model/tipster-tips';
import { DbProvider } from '#app/providers/data/db';
import { byHorse } from '#app/providers/data/racing-data/queries/races';
import { LatestRequest } from '#app/util/latest-request';
import { painted } from '#app/util/painted';
import { RaceLoadingMessage } from './race-loading-message';
import { type LoadedCard } from './runners-and-reserves';
import { ToLoadSections } from './sections-to-load';

/** Reads whom the tipsters pick in the race on screen. */
@Injectable()
export class TipsLoader {
  private readonly db = inject(DbProvider);
  private readonly loadingMessage = inject(RaceLoadingMessage);
  private readonly request = new LatestRequest();

  /** Null until the first ones are there. */
  tips: readonly TipsterTip[] | null = null;
  /** The race that they are of. */
  raceId?: number;

  get hasFailed(): boolean {
    return !!this.request.error;
  }

  /** The runners are painted first. The picks are their very rows, and show odds and marks with them. */
  async load({ race, runners, reservedHorseList }: LoadedCard): Promise<void> {
    await this.request.run(
      async () => {
        await painted();
        return this.db.getRaceCardTipsterTips(race.RaceID);
      },
      (tips) => {
        const rows = byHorse([...runners, ...reservedHorseList]);
        for (const tip of tips) tip.horses = tip.horses.map((pick) => rows.get(pick.HorseID) ?? pick);
        this.tips = tips;
        this.raceId = race.RaceID;
      },
    );
    if (!this.request.isLoading) this.report();
  }

  /** The page waits no longer for the tips: they are there, or not wanted. */
  report(): void {
    this.loadingMessage.sectionLoadingComplete(ToLoadSections.Tips);
  }
}

import { inject, Injectable } from '@angular/core';
import { DbProvider } from '#app/providers/data/db';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';
import { IN_RACE_HORSE_MENU, StacksRoute } from '#app/util/enums/index';

/** What a horse's page is opened with. */
export interface HorsePageParams {
  raceId: number;
  /** Without one, the runner looked at last if it runs there, else number 1. */
  horseId?: number;
  /** A screen about the current meeting opens it. */
  isInRace?: boolean;
  raceDate?: string;
  /** The race is one of the next meeting. */
  isEntryCard?: boolean;
  /** Without one, the section that the user chose last. */
  selectedCategory?: IN_RACE_HORSE_MENU;
  /** The block of the finesse section to scroll to. */
  selectedFinesseTab?: number;
  isHideFinesse?: boolean;
  /** Opened from a table of relatives: its form records show in detail. */
  isPedigreePopup?: boolean;
}

/** The one way to a horse's page. One horse can lead to another. */
@Injectable({ providedIn: 'root' })
export class HorseOpener {
  private readonly pages = inject(PageOpener);
  private readonly db = inject(DbProvider);

  open(params: HorsePageParams): Promise<void> {
    return this.pages.open(StacksRoute.HorseDetails, params);
  }

  /**
   * A horse that is not of this race: its past races, at the race in which it runs next or ran last. Nothing opens
   * when it has none, or was withdrawn from it.
   */
  async openLatest(horseId: number, more?: Partial<HorsePageParams>): Promise<void> {
    const race = await this.db.getHorseRecentRaceDate(horseId);
    if (!race || race.Scratched) return;
    await this.open({
      raceId: race.RaceID,
      horseId,
      raceDate: race.RecentRaceDate.slice(0, 10),
      selectedCategory: IN_RACE_HORSE_MENU.SUMMARY_N_PAST_RESULT,
      ...more,
    });
  }
}

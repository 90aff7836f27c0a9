import { inject, Injectable } from '@angular/core';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { DbProvider } from '#app/providers/data/db';
import { type FinesseSetting } from '#app/providers/data/user-data/queries/pros-and-cons-weights';
import { FINESSE_CATEGORIES, type FinesseCategory } from '#app/util/constants/pros-and-cons-categories';

/** The kinds of alerts of a category, for and against. */
export interface FinesseSettingCollection {
  pros: FinesseSetting[];
  cons: FinesseSetting[];
}

export type ProsAndConsWeights = Record<FinesseCategory['name'], FinesseSettingCollection>;

/** How much each kind of finesse alert counts for the user, in all scores of the app. */
@Injectable({ providedIn: 'root' })
export class FinesseSettingsProvider {
  private readonly db = inject(DbProvider);
  private readonly events = inject(TempCustomEventService);

  /** Records of the caller's own. Null before the first racing data are there. */
  async loadFinesseSettings(): Promise<ProsAndConsWeights | null> {
    const all = await this.db.getFinesseSettings();
    if (!all.length) return null;
    const entries = FINESSE_CATEGORIES.map(({ name, groups }) => {
      const own = all.filter(({ AlertGroup }) => (groups as readonly number[]).includes(AlertGroup));
      const ofType = (type: FinesseSetting['AlertType']) => own.filter(({ AlertType }) => AlertType === type);
      return [name, { pros: ofType('Pro'), cons: ofType('Con') }];
    });
    return Object.fromEntries(entries) as ProsAndConsWeights;
  }

  /** All or none. Then every score on screen follows, and the other devices after their next sync. */
  async saveFinesseSettings(settings: readonly FinesseSetting[]): Promise<void> {
    await this.db.storeFinesseSettings(settings);
    this.events.publish('dataChanged:finesse');
  }
}

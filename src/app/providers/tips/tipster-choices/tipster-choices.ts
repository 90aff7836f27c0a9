import { inject, Injectable } from '@angular/core';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { DbProvider } from '#app/providers/data/db';

/** A view's own record of a tipster. */
export interface ChosenTipster {
  tipsterId: number;
  favType: TIPSTER_FAV_TYPE;
}

/** Quick taps count as one change: every screen that hears of it reads its tips again. */
const ANNOUNCE_AFTER = 400;

/**
 * The one road by which a tipster is followed or hidden. The record that a screen gives shows the choice at once, the
 * store follows in the order of the taps, and "dataChanged:tipster" tells all others.
 */
@Injectable({ providedIn: 'root' })
export class TipsterChoices {
  private readonly db = inject(DbProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly notice = inject(BriefNotice);

  private storing: Promise<void> = Promise.resolve();
  private announcement?: ReturnType<typeof setTimeout>;

  /** A hidden tipster becomes a favourite at once. */
  toggleFav(tipster: ChosenTipster): Promise<void> {
    const { FAV, NORMAL } = TIPSTER_FAV_TYPE;
    return this.setFav(tipster, tipster.favType === FAV ? NORMAL : FAV);
  }

  toggleHide(tipster: ChosenTipster): Promise<void> {
    const { HIDE, NORMAL } = TIPSTER_FAV_TYPE;
    return this.setFav(tipster, tipster.favType === HIDE ? NORMAL : HIDE);
  }

  /** What is stored, once all that the user tapped until then is. */
  async read(tipsterId: number): Promise<TIPSTER_FAV_TYPE> {
    for (;;) {
      const { storing } = this;
      await storing;
      const type = await this.db.getTipsterPreference(tipsterId);
      if (storing === this.storing) return type;
    }
  }

  /** Never rejects: what cannot be stored goes back on screen to what is, and the user is told. */
  private async setFav(tipster: ChosenTipster, type: TIPSTER_FAV_TYPE): Promise<void> {
    const former = tipster.favType;
    tipster.favType = type;
    const store = this.storing.then(() => this.db.storeTipsterPreference(tipster.tipsterId, type));
    this.storing = store.catch(() => {});
    try {
      await store;
    } catch (error) {
      console.error('[TipsterChoices]', error);
      tipster.favType = await this.read(tipster.tipsterId).catch(() => former);
      return this.notice.say('tipsterNotStored');
    }
    clearTimeout(this.announcement);
    this.announcement = setTimeout(() => this.events.publish('dataChanged:tipster'), ANNOUNCE_AFTER);
  }
}

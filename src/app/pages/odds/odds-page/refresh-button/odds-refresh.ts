import { inject, Injectable } from '@angular/core';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { OddsHotTrendTabs } from '#app/util/enums/index';
import { PassingWord } from '#app/util/passing-word';

/** Fetches newer odds because the user wants them now. */
@Injectable()
export class OddsRefresh {
  private readonly odds = inject(OddsChangeProvider);
  private readonly sync = inject(SyncDbManagerProvider);
  private readonly events = inject(TempCustomEventService);

  isRunning = false;
  private readonly failure = new PassingWord();

  /** What there is to say of it, in place of the age of the odds: a translation key. */
  get word(): string {
    return this.failure.text || (this.isRunning && this.odds.isLive ? 'updating' : '');
  }

  /** What the view on screen shows of the race. */
  async refreshData(tab: OddsHotTrendTabs, raceId: number, raceNum: number): Promise<void> {
    // Without a network the answer may take until there is one.
    if (!this.odds.isLive) this.failure.say('noInternet1');
    if (this.isRunning) return;
    this.isRunning = true;
    try {
      if (tab === OddsHotTrendTabs.overseasOdds) void this.sync.sync('refreshData');
      const isReached = await this.odds.refreshOddsChange('OddsHotTrendHeaderOnChange');
      this.failure.say(isReached ? '' : 'noInternet1');
      if (tab === OddsHotTrendTabs.oddsHistory) await this.odds.getOddsSharpMovesByRace(raceId, raceNum);
      this.events.publish('odds:updated');
    } catch (error) {
      console.warn('[OddsRefresh]', error);
    } finally {
      this.isRunning = false;
    }
  }
}

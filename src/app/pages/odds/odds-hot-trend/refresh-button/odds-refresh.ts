import { inject, Injectable } from '@angular/core';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { OddsHotTrendTabs } from '#app/util/enums/index';

/** Fetches newer odds because the user wants them now. */
@Injectable()
export class OddsRefresh {
  private readonly odds = inject(OddsChangeProvider);
  private readonly sync = inject(SyncDbManagerProvider);
  private readonly events = inject(TempCustomEventService);

  isRunning = false;

  /** What the view on screen shows of the race. When it fails, the age of the odds tells. */
  async refreshData(tab: OddsHotTrendTabs, raceId: number, raceNum: number): Promise<void> {
    if (this.isRunning) return;
    this.isRunning = true;
    try {
      if (tab === OddsHotTrendTabs.overseasOdds) void this.sync.sync('refreshData');
      await this.odds.refreshOddsChange('OddsHotTrendHeaderOnChange');
      if (tab === OddsHotTrendTabs.oddsHistory) await this.odds.getOddsSharpMovesByRace(raceId, raceNum);
      this.events.publish('odds:updated');
    } catch (error) {
      console.warn('[OddsRefresh]', error);
    } finally {
      this.isRunning = false;
    }
  }
}

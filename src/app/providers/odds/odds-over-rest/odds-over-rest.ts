import { inject } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { type Topic } from '#app/providers/base/event-bus/topics';
import { RepeatingJob } from '#app/providers/base/repeating-job/repeating-job';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { type RaceCardState } from '#app/providers/races/race-card-manager/race-card-state';
import { WebSocketService } from '#app/services/web-socket.service';
import { Util } from '#app/util/util';

/** Milliseconds between two looks at the odds: while the socket brings them, and over REST at each time of day. */
const NON_RACE_TIME_INTERVAL = 60_000;
export const RACE_TIME_INTERVAL_REST = 15_000;
export const NON_RACE_TIME_INTERVAL_REST = 60_000;

/** Fetches the odds again and again while no socket brings them. */
export class OddsOverRest {
  private readonly db = inject(DbAtStart);
  private readonly server = inject(WebSocketService);
  private readonly odds = inject(OddsChangeProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);

  /** False while the racing data changes: odds would then meet the wrong race. */
  isDataWhole = true;
  interval = NON_RACE_TIME_INTERVAL;

  readonly job = new RepeatingJob(
    () => this.updateOdds(),
    () => this.interval,
  );
  private readonly reactions: readonly [Topic, () => void][] = [
    // Over REST the odds come from here alone: the first ones are due at once.
    ['connectionService:change', () => this.isStarted && this.job.start()],
    ['db:changeDb', () => (this.isDataWhole = false)],
    ['db:updating', () => (this.isDataWhole = false)],
    ['db:changeDbCompleted', () => (this.isDataWhole = true)],
    ['db:updated', () => (this.isDataWhole = true)],
    ['db:completed', () => (this.isDataWhole = true)],
  ];

  constructor(private readonly raceCard: Pick<RaceCardState, 'hasNewRaceCard'>) {}

  get isStarted(): boolean {
    return this.job.isStarted;
  }

  /** While no socket brings the odds: when they are fetched next, in milliseconds; 0 while they are. */
  get nextTime(): number | null {
    return this.server.isConnectedToWebSocket ? null : (this.job.dueAt ?? 0);
  }

  start(): void {
    this.reactions.forEach(([topic, react]) => this.events.subscribe(topic, react));
    // The old meeting stays on screen: it must not get the odds of the new one.
    const staysOnOldCard = this.raceCard.hasNewRaceCard && !this.db.newRaceCardUpdate;
    if (this.isStarted || (Util.isDbSyncPaused(this.storage) && staysOnOldCard)) return;
    this.job.start();
  }

  stop(): void {
    if (this.isStarted && !this.server.isConnectedToWebSocket)
      this.reactions.forEach(([topic, react]) => this.events.unsubscribe(topic, react));
    this.job.stop();
  }

  /** Fetches the odds that the socket does not bring. */
  async updateOdds(): Promise<void> {
    this.interval = this.nextInterval();
    if (this.server.isConnectedToWebSocket || !this.isDataWhole) return;
    await this.odds.refreshOddsChange('updateOdds');
    this.events.publish('odds:updated');
  }

  private nextInterval(): number {
    if (this.server.isConnectedToWebSocket) return NON_RACE_TIME_INTERVAL;
    return this.isRaceTime() ? RACE_TIME_INTERVAL_REST : NON_RACE_TIME_INTERVAL_REST;
  }

  /** From the first start to the last one that is still to come. */
  private isRaceTime(): boolean {
    const now = Util.raceNow();
    const { races } = this.odds;
    const isAhead = races.some(({ RaceDateTime, IsOver }) => !IsOver && now <= RaceDateTime);
    return isAhead && races.some(({ RaceDateTime }) => RaceDateTime <= now);
  }
}

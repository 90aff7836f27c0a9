import { inject } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { type Topic } from '#app/providers/base/event-bus/topics';
import { RepeatingJob } from '#app/providers/base/repeating-job/repeating-job';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { RaceCardState } from '#app/providers/races/race-card-manager/race-card-state';
import { WebSocketService } from '#app/services/web-socket.service';
import { Util } from '#app/util/util';

/** Milliseconds between two looks at the odds: while the socket brings them, and over REST at each time of day. */
const NON_RACE_TIME_INTERVAL = 60_000;
const RACE_TIME_INTERVAL_REST = 15_000;
const NON_RACE_TIME_INTERVAL_REST = 60_000;

/** Fetches the odds again and again while no socket brings them. The shared race card tells when races are run. */
export abstract class OddsOverRest extends RaceCardState {
  protected readonly db = inject(DbAtStart);
  protected readonly server = inject(WebSocketService);
  private readonly odds = inject(OddsChangeProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);

  readonly RACE_INTERVAL = RACE_TIME_INTERVAL_REST;
  readonly NON_RACE_INTERVAL = NON_RACE_TIME_INTERVAL_REST;

  /** The server has a newer race card than the device. */
  hasNewRaceCard = false;
  /** False while the racing data changes: odds would then meet the wrong race. */
  changeDbComplete = true;
  intervalTime = NON_RACE_TIME_INTERVAL;

  private readonly updateOddsInterval = new RepeatingJob(
    () => this.updateOdds(),
    () => this.intervalTime,
  );
  private readonly reactions: readonly [Topic, () => void][] = [
    // Over REST the odds come from here alone: the first ones are due at once.
    ['connectionService:change', () => this.isStarted && this.updateOddsInterval.start()],
    ['db:changeDb', () => (this.changeDbComplete = false)],
    ['db:updating', () => (this.changeDbComplete = false)],
    ['db:changeDbCompleted', () => (this.changeDbComplete = true)],
    ['db:updated', () => (this.changeDbComplete = true)],
    ['db:completed', () => (this.changeDbComplete = true)],
  ];

  get isStarted(): boolean {
    return this.updateOddsInterval.isStarted;
  }

  /** While no socket brings the odds: when they are fetched next, in milliseconds; 0 while they are. */
  get nextOddsTime(): number | null {
    return this.server.isConnectedToWebSocket ? null : (this.updateOddsInterval.dueAt ?? 0);
  }

  startUpdateOddsJob(): void {
    this.reactions.forEach(([topic, react]) => this.events.subscribe(topic, react));
    // The old meeting stays on screen: it must not get the odds of the new one.
    const staysOnOldCard = this.hasNewRaceCard && !this.db.newRaceCardUpdate;
    if (this.isStarted || (Util.isDbSyncPaused(this.storage) && staysOnOldCard)) return;
    this.updateOddsInterval.start();
  }

  stopUpdateOddsJob(): void {
    if (this.isStarted && !this.server.isConnectedToWebSocket)
      this.reactions.forEach(([topic, react]) => this.events.unsubscribe(topic, react));
    this.updateOddsInterval.stop();
  }

  /** Fetches the odds that the socket does not bring. */
  async updateOdds(): Promise<void> {
    this.intervalTime = this.nextInterval();
    if (this.server.isConnectedToWebSocket || !this.changeDbComplete) return;
    await this.odds.refreshOddsChange('updateOdds');
    this.events.publish('odds:updated');
  }

  private nextInterval(): number {
    if (this.server.isConnectedToWebSocket) return NON_RACE_TIME_INTERVAL;
    return this.isRaceTime() ? this.RACE_INTERVAL : this.NON_RACE_INTERVAL;
  }

  private isRaceTime(): boolean {
    const now = Util.raceNow();
    const [first, last] = [this.races[0], this.races.at(-1)];
    return !!first && first.RaceDateTime <= now && now <= last!.RaceDateTime;
  }
}

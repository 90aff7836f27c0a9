import { inject, Injectable } from '@angular/core';
import { WebSocketService } from '../../services/web-socket.service';
import { RaceCardManagerProvider } from '../race-card-manager/race-card-manager';
import { RaceHorseAlertManager } from '../race-horse-alert-manager/race-horse-alert-manager';
import { SyncDbManagerProvider } from '../sync-db-manager/sync-db-manager';

/** The jobs that run while a user is signed in and the app is on screen. */
@Injectable({ providedIn: 'root' })
export class BackgroundJobsProvider {
  private readonly syncDbManager = inject(SyncDbManagerProvider);
  private readonly raceHorseAlertManager = inject(RaceHorseAlertManager);
  private readonly raceCardManager = inject(RaceCardManagerProvider);
  private readonly server = inject(WebSocketService);

  /** Starts every job, or starts it again. `isOnConnect` tells that the server was reached just before. */
  async startJobs(isOnConnect = false): Promise<void> {
    this.syncDbManager.stopSyncDbJob();
    await this.syncDbManager.startSyncDbJob('startJob', true, !isOnConnect, isOnConnect);
    this.raceHorseAlertManager.startGetRaceHorseAlertJob('startJobs', true, false);
    this.raceCardManager.startUpdateOddsJob();
    await this.server.startWSConnectionCheckJob();
  }

  stopJobs(): void {
    this.raceCardManager.stopUpdateOddsJob();
    this.syncDbManager.stopSyncDbJob();
    this.raceHorseAlertManager.stopGetRaceHorseAlertJob();
    this.server.stopWSConnectionCheckJob();
  }
}

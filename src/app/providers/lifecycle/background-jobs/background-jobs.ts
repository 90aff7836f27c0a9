import { inject, Injectable } from '@angular/core';
import { AppLifecycle } from '#app/platform/device/app-lifecycle';
import { WebSocketService } from '#app/services/web-socket.service';
import { ClientDbProvider } from '#app/providers/data/user-data/user-file/user-file';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { RaceHorseAlertManager } from '#app/providers/data/racing-data/pros-and-cons/pros-and-cons-job';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';

/** The jobs that run while a user is signed in and the app is on screen. */
@Injectable({ providedIn: 'root' })
export class BackgroundJobsProvider {
  private readonly lifecycle = inject(AppLifecycle);
  private readonly syncDbManager = inject(SyncDbManagerProvider);
  private readonly raceHorseAlertManager = inject(RaceHorseAlertManager);
  private readonly raceCardManager = inject(RaceCardManagerProvider);
  private readonly clientDb = inject(ClientDbProvider);
  private readonly server = inject(WebSocketService);
  /** A member is signed in, and at the races. */
  isWanted = false;

  /**
   * Starts every job, or starts it again; while the app is in the background, as soon as it comes back.
   * `isOnConnect` tells that the server was reached just before.
   */
  async startJobs(isOnConnect = false): Promise<void> {
    this.isWanted = true;
    if (!this.lifecycle.isShown) return;
    this.syncDbManager.stopSyncDbJob();
    await this.syncDbManager.startSyncDbJob('startJob', true, !isOnConnect, isOnConnect);
    this.raceHorseAlertManager.startGetRaceHorseAlertJob('startJobs', true, false);
    this.raceCardManager.startUpdateOddsJob();
    this.clientDb.startSendRecordsJob();
    await this.server.startWSConnectionCheckJob();
  }

  pause(): void {
    this.raceCardManager.stopUpdateOddsJob();
    this.syncDbManager.stopSyncDbJob();
    this.raceHorseAlertManager.stopGetRaceHorseAlertJob();
    this.clientDb.stopSendRecordsJob();
    this.server.stopWSConnectionCheckJob();
  }

  /** After a pause. Without a member at the races there is nothing to go on with. */
  async resume(isOnConnect: boolean): Promise<void> {
    if (this.isWanted) await this.startJobs(isOnConnect);
  }

  stopJobs(): void {
    this.isWanted = false;
    this.pause();
  }
}

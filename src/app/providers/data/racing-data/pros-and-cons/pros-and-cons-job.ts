/*
 * Repeats the alert fetch through DbAtStart and holds one job at a time, so that a new start
 * replaces the running one.
 */
import { inject, Injectable } from '@angular/core';
import { Constants } from '#app/util/constants';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { RepeatingJob } from '#app/providers/base/repeating-job/repeating-job';

/** Fetches the finesse alerts again and again while the app is in use. */
@Injectable({ providedIn: 'root' })
export class RaceHorseAlertManager {
  private readonly db = inject(DbAtStart);
  private job?: RepeatingJob;

  startGetRaceHorseAlertJob(loginProvider: unknown, isAllRaces: boolean, isShowLoading: boolean): void {
    // Only the latest job is held, so an earlier one has to stop here or nothing could stop it
    // later.
    this.stopGetRaceHorseAlertJob();
    const pass = () => this.db.getRaceHorseAlertFromServer(loginProvider, isAllRaces, -9999, isShowLoading);
    this.job = new RepeatingJob(pass, () => Constants.THREE_MINUTES);
    this.job.start();
  }

  stopGetRaceHorseAlertJob(): void {
    this.job?.stop();
  }
}

import { inject } from '@angular/core';
import { raceNowDate } from '#app/util/helpers/clock';
import { DbAtStart } from '#app/providers/data/db-at-start';

export const SEND_RECORDS_JOB_RACE_TIME_INTERVAL = 60_000;
export const SEND_RECORDS_JOB_NON_RACE_TIME_INTERVAL = 300_000;

/** Sends what the uploads after each edit have left behind, more often while the day's races are run. */
export abstract class SendRecordsJob {
  protected readonly db = inject(DbAtStart);

  isSendRecordsJobStarted = false;
  sendClientRecordIntervalTime = SEND_RECORDS_JOB_NON_RACE_TIME_INTERVAL;
  private timer?: ReturnType<typeof setInterval>;

  /** What has its turn once the server has all records. */
  abstract clientDbUpload(): Promise<void>;

  startSendRecordsJob(isAtOnce = true): void {
    if (this.isSendRecordsJobStarted) return;
    this.isSendRecordsJobStarted = true;
    const pass = () => void this.pass().catch((error) => console.error('[SendRecordsJob]', error));
    this.timer = setInterval(pass, this.sendClientRecordIntervalTime);
    if (isAtOnce) pass();
  }

  stopSendRecordsJob(): void {
    clearInterval(this.timer);
    this.isSendRecordsJobStarted = false;
  }

  /** Both starts belong to the race time. */
  updateIntervalIfRequired(firstRaceDateTime: Date, lastRaceDateTime: Date): void {
    const now = raceNowDate();
    const isRaceTime = now >= firstRaceDateTime && now <= lastRaceDateTime;
    const wanted = isRaceTime ? SEND_RECORDS_JOB_RACE_TIME_INTERVAL : SEND_RECORDS_JOB_NON_RACE_TIME_INTERVAL;
    if (wanted === this.sendClientRecordIntervalTime) return;
    this.sendClientRecordIntervalTime = wanted;
    this.stopSendRecordsJob();
    this.startSendRecordsJob(false);
  }

  private async pass(): Promise<void> {
    await this.db.updateClientDb2Server('sendRecordsJob');
    // Stopped meanwhile: setting the period would start it again.
    const races = await this.db.getFirstAndLastRaceDateTime();
    if (races && this.isSendRecordsJobStarted)
      this.updateIntervalIfRequired(races.firstRaceDateTime, races.lastRaceDateTime);
    if (this.db.isSyncClientDb) await this.clientDbUpload();
  }
}

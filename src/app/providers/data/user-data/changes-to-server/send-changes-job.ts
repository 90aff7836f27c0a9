import { inject } from '@angular/core';
import { raceNowDate } from '#app/util/helpers/clock';
import { DbAtStart } from '#app/providers/data/db-at-start';

export const SEND_RECORDS_JOB_RACE_TIME_INTERVAL = 60_000;
export const SEND_RECORDS_JOB_NON_RACE_TIME_INTERVAL = 300_000;

/** Sends what the uploads after each edit have left behind, more often while the day's races are run. */
export class SendRecordsJob {
  private readonly db = inject(DbAtStart);

  isStarted = false;
  interval = SEND_RECORDS_JOB_NON_RACE_TIME_INTERVAL;
  private timer?: ReturnType<typeof setInterval>;

  constructor(
    /** What has its turn once the server has all records. */
    private readonly uploadFile: () => Promise<void>,
  ) {}

  start(isAtOnce = true): void {
    if (this.isStarted) return;
    this.isStarted = true;
    const pass = () => void this.pass().catch((error) => console.error('[SendRecordsJob]', error));
    this.timer = setInterval(pass, this.interval);
    if (isAtOnce) pass();
  }

  stop(): void {
    clearInterval(this.timer);
    this.isStarted = false;
  }

  /** Both starts belong to the race time. */
  updateInterval(firstRaceDateTime: Date, lastRaceDateTime: Date): void {
    const now = raceNowDate();
    const isRaceTime = now >= firstRaceDateTime && now <= lastRaceDateTime;
    const wanted = isRaceTime ? SEND_RECORDS_JOB_RACE_TIME_INTERVAL : SEND_RECORDS_JOB_NON_RACE_TIME_INTERVAL;
    if (wanted === this.interval) return;
    this.interval = wanted;
    this.stop();
    this.start(false);
  }

  private async pass(): Promise<void> {
    await this.db.updateClientDb2Server('sendRecordsJob');
    // Stopped meanwhile: setting the period would start it again.
    const races = await this.db.getFirstAndLastRaceDateTime();
    if (races && this.isStarted) this.updateInterval(races.firstRaceDateTime, races.lastRaceDateTime);
    if (this.db.isSyncClientDb) await this.uploadFile();
  }
}

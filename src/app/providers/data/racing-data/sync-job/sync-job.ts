import { inject, Injectable } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { filter, merge } from 'rxjs';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { LoginStatus } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import {
  type ReplayEnd,
  type ReplayProgress,
} from '#app/providers/data/racing-data/change-log/fetch-change-log';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { markOf } from '#app/providers/data/racing-data/racing-file/replace-racing-file';
import { makeCancelableSleep, RepeatingJob } from '#app/providers/base/repeating-job/repeating-job';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { BroadcastTopic } from '#app/providers/base/event-bus/topics';

const OFFLINE_RETRY = 10_000;
/** A connection that comes and goes makes no more passes than one in so many milliseconds. */
const RECENT = 30_000;

/**
 * Keeps the racing data current while a user is signed in: a pass at once, then one three minutes after the end
 * of each. The event bus tells how far a pass has come and what it has changed.
 */
@Injectable({ providedIn: 'root' })
export class SyncDbManagerProvider {
  private readonly db = inject(DbAtStart);
  private readonly server = inject(WebSocketService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);

  readonly INTERVAL_TIME = Constants.THREE_MINUTES;
  loginStatus: LoginStatus = LoginStatus.Inprogress;

  /** Change-log entries of the present pass; -1 when there are none. */
  startRowId = -1;
  endRowId = -1;
  currentRowId = -1;
  percentage = 0;

  readonly offlineRetryLimit = 5;
  /** Retries made since the app was last online. */
  offlineRetryTracker = 0;

  readonly makeCancelableSleep = makeCancelableSleep;
  private readonly job = new RepeatingJob(
    () => this.sync('job'),
    () => this.pause(),
  );
  private pass?: Promise<void>;
  /** The pass under way takes in a new race card that the user, and not the job, has asked for. */
  private isChangingCard = false;
  /** The next pass may fail in the same way before the user has read the alert. */
  private isFailureShown = false;
  /** When a pass last brought all that the server had, in milliseconds; 0 after one that did not. */
  private currentAt = 0;
  private catchingUp?: ReturnType<typeof setTimeout>;

  constructor() {
    this.events.subscribe('db:updateProgress', (progress) => this.showProgress(progress));
    // A pass that is under way may have asked before the news was out: another one follows it.
    const startAnew = () => this.isJobStarted && this.job.start();
    this.events.subscribe('dividend:broadcastReceived', startAnew);
    this.events.subscribe('odds:runnerWithdrawn', startAnew);
    this.events.subscribe(BroadcastTopic.RunnersChanged, startAnew);
    // Out of the tunnel, nobody waits three minutes for the results.
    const { isOffline, connectionStatusSubject } = this.server;
    merge(isOffline.pipe(filter((is) => !is)), connectionStatusSubject.pipe(filter(Boolean))).subscribe(() =>
      this.catchUp(),
    );
  }

  get working(): boolean {
    return this.pass !== undefined;
  }

  get isJobStarted(): boolean {
    return this.job.isStarted;
  }

  /** Resolves once the first pass is under way: the app opens with the data that it has. */
  async startSyncDbJob(
    caller: string,
    isOnline = true,
    _isRestart?: boolean,
    _isOnConnect?: boolean,
  ): Promise<void> {
    console.log('[startSyncDbJob]', caller, isOnline);
    this.offlineRetryTracker = 0;
    this.job.start();
  }

  /** A pass that is running comes to its end; no other one follows. */
  stopSyncDbJob(): void {
    this.job.stop();
  }

  /** One pass now, or the one that is running already. */
  sync(caller: string): Promise<void> {
    this.pass ??= this.run(caller).finally(() => (this.pass = undefined));
    return this.pass;
  }

  setLoginStatus(status: LoginStatus): void {
    this.loginStatus = status;
  }

  // new race cards

  /**
   * Takes in the newest race card although the user has switched that off: at once when the user asks for it,
   * else after asking, at most once a day.
   */
  async loadNewRaceCards(isUserAction: boolean): Promise<void> {
    if (this.isChangingCard || (!isUserAction && !(await this.offerNewRaceCard()))) return;
    this.isChangingCard = true;
    this.events.publish('db:changeDb', { percentage: 0 });
    try {
      await this.pass;
      await this.sync('loadNewRaceCards');
    } finally {
      this.isChangingCard = false;
      this.events.publish('db:changeDbCompleted');
    }
    if (!this.currentAt && isUserAction) await this.tell('newRaceCardFailed');
  }

  canShowNewRaceCardPrompt(): boolean {
    const lastShown = this.storage.get<string>(Constants.STORAGE_KEY_LAST_NEW_RACE_CARD_PROMPT_SHOWN);
    if (!lastShown) {
      this.setLastNewRaceCardPromptShown();
      return true;
    }
    const now = Util.createDateFromString(Util.getCurrentDateTime());
    const { seconds } = Util.getDifferenceBetweenTwoDates(Util.createDateFromString(lastShown), now);
    return seconds >= Util.convertHoursToSeconds(Constants.LAST_NEW_RACE_CARD_PROMPT_SHOWN_INTERVAL_HOURS);
  }

  setLastNewRaceCardPromptShown(dateTime = ''): void {
    const key = Constants.STORAGE_KEY_LAST_NEW_RACE_CARD_PROMPT_SHOWN;
    this.storage.set(key, dateTime || Util.getCurrentDateTime());
  }

  /** At once, or when the last pass is no longer a recent one: a result may have come out since. */
  private catchUp(): void {
    clearTimeout(this.catchingUp);
    const start = () => this.isJobStarted && !this.working && this.job.start();
    const wait = this.currentAt + RECENT - Date.now();
    if (wait > 0) this.catchingUp = setTimeout(start, wait);
    else start();
  }

  private async run(caller: string): Promise<void> {
    this.currentAt = 0;
    if (this.server.isOffline.value) return;
    this.showProgress({ percentage: 0, startRowId: -1, endRowId: -1, currentRowId: -1 });
    try {
      // Without a racing file, the replay fetches one.
      const raceDate = await this.db.getLastRaceDate().catch(() => null);
      if (await this.hasToWait(raceDate)) {
        this.db.showNewRaceCardIcon = true;
        this.currentAt = Date.now();
      } else await this.replay(caller, raceDate);
    } catch (error) {
      console.error('[sync]', caller, error);
      await this.showFailure(error);
    } finally {
      this.events.publish('db:completed');
    }
  }

  /** The user stays with the present meeting until the next one is asked for. */
  private async hasToWait(raceDate: string | null): Promise<boolean> {
    if (raceDate === null || this.isChangingCard || !Util.isDbSyncPaused(this.storage)) return false;
    return (await this.server.hasNewRaceCard(raceDate)).returnInfo === 'Y';
  }

  private async replay(caller: string, formerDate: string | null): Promise<void> {
    let end: ReplayEnd | undefined;
    try {
      await this.db.loadDbLog(caller, true, (outcome) => (end = outcome));
    } finally {
      // What was applied before a failure is there to be shown.
      if (end?.hasUpdate) await this.announce(end, formerDate);
    }
    if (!end?.isCurrent) return;
    this.currentAt = Date.now();
    this.storage.set(Constants.STORAGE_KEY_LAST_UPDATE_TIME, Util.getCurrentDateTimeFormat2());
  }

  private async announce({ fullDbUpdate }: ReplayEnd, formerDate: string | null): Promise<void> {
    if (formerDate !== null && (await this.db.getLastRaceDate()) !== formerDate) {
      this.db.newRaceCardUpdate = this.isChangingCard;
      this.events.publish('db:raceDateChanged');
    }
    this.events.publish('db:updated');
    if (fullDbUpdate) this.events.publish('db:fullUpdateFinished');
  }

  private showProgress({ percentage, startRowId, endRowId, currentRowId }: ReplayProgress): void {
    Object.assign(this, { percentage, startRowId, endRowId, currentRowId });
    if (this.isChangingCard) this.events.publish('db:changeDb', { percentage });
  }

  private pause(): number {
    if (!this.server.isOffline.value) this.offlineRetryTracker = 0;
    else if (this.offlineRetryTracker < this.offlineRetryLimit) {
      this.offlineRetryTracker++;
      return OFFLINE_RETRY;
    }
    return this.INTERVAL_TIME;
  }

  private async offerNewRaceCard(): Promise<boolean> {
    if (!this.canShowNewRaceCardPrompt()) return false;
    const alert = await this.alertCtrl.create({
      header: this.translate.instant('newRaceCardTitle'),
      message: this.translate.instant('newRaceCardMsg'),
      buttons: [
        { text: this.translate.instant('cancel'), role: 'cancel' },
        { text: this.translate.instant('ok'), role: 'confirm' },
      ],
    });
    await alert.present();
    this.setLastNewRaceCardPromptShown();
    return (await alert.onDidDismiss()).role === 'confirm';
  }

  /** Other failures mend themselves with the next pass. */
  private async showFailure(error: unknown): Promise<void> {
    const mark = markOf(error);
    if (mark) await this.tell(mark);
  }

  private async tell(key: string): Promise<void> {
    if (this.isFailureShown) return;
    this.isFailureShown = true;
    const alert = await this.alertCtrl.create({
      header: this.translate.instant(key),
      buttons: [this.translate.instant('ok')],
    });
    void alert.onDidDismiss().then(() => (this.isFailureShown = false));
    await alert.present();
  }
}

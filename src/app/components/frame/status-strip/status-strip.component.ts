import { ChangeDetectorRef, Component, inject, Injector, type OnDestroy } from '@angular/core';
import { AlertController, LoadingController } from '#app/providers/base/dialogs/dialogs';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { debounceTime, distinctUntilChanged, filter, map, merge, skip } from 'rxjs';
import {
  ClientDbOperationProvider,
  HANDLING_USER_PROFILE_STATUS,
} from '#app/providers/data/user-data/user-file/preparation-steps';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { DayOnScreen } from '#app/providers/races/day-on-screen/day-on-screen';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { type TrackworkFileProvider } from '#app/providers/data/racing-data/trackwork/older-trackwork-file';
import { BroadcastTopic, type RunningNotice } from '#app/providers/base/event-bus/topics';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { LoggingService } from '#app/services/log-file.service';
import { RestServiceV2 } from '#app/services/commands-over-rest.service';
import { SystemNotices } from '#app/platform/device/system-notices';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { ClientDbError } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { DataUpdatePopup } from './data-update-popup';

/** How often a repeated notice runs. */
const RUNS = 10;
/** A link that is back so soon was never lost to the user. */
const SHORT_BREAK = 3000;

/**
 * The strip at the foot of the app through which its background work speaks: steps and a lost connection, the
 * server's notices, and popups over everything while the data changes. It stands once, in the app's frame.
 */
@Component({
  selector: 'floating-bar',
  imports: [TranslatePipe],
  templateUrl: './status-strip.component.html',
  styleUrl: './status-strip.component.scss',
})
export class FloatingBarComponent implements OnDestroy {
  protected readonly Util = Util;
  protected readonly preparation = inject(ClientDbOperationProvider);
  private readonly db = inject(DbAtStart);
  private readonly server = inject(WebSocketService);
  private readonly logging = inject(LoggingService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly injector = inject(Injector);
  private readonly view = inject(ChangeDetectorRef);
  private readonly translate = inject(TranslateService);
  private readonly alerts = inject(AlertController);
  private readonly loadings = inject(LoadingController);
  private readonly isWindows = inject(CustomPlatformService).is('windows');
  private readonly systemNotices = inject(SystemNotices);
  private readonly shown = whileShown();

  private readonly progress = new DataUpdatePopup(this.loadings, this.isWindows);
  private readonly repair = new DataUpdatePopup(this.loadings, this.isWindows);

  protected isChangeDb = false;
  protected updateDbProgressPercentage: number | string = 0;
  protected isDisconnected = false;
  protected lastUpdateTime = this.storage.get<string>(Constants.STORAGE_KEY_LAST_UPDATE_TIME);

  /** Which races have changes, and on which day. */
  protected floatingTexts: string[] = [];
  private changesDay: string | null = null;
  private readonly onScreen = inject(DayOnScreen);
  private readonly changes = new LatestRequest();

  protected serverNotification: string | null = null;
  /** Came while another one ran. */
  private waitingNotices: RunningNotice[] = [];
  private isNoticeRepeated = false;
  private noticeRun = 1;

  constructor() {
    this.followDatabaseWork();
    this.followUserData();
    this.shown.on('db:logErrorOccured', (failure) => this.tellUnreadable(failure));
    this.shown.on('db:executeLogErrorOccured', (text) => this.report(text));
    this.shown.on(BroadcastTopic.Notice, (notice) => this.takeNotice(notice));
    const { connectionStatusSubject, isOffline, isSilent } = this.server;
    // Each answer over REST says anew that it works.
    const rest$ = inject(RestServiceV2).connectionStatusRestSubject.pipe(distinctUntilChanged());
    const roads$ = merge(connectionStatusSubject, isSilent, rest$);
    this.shown.follow(merge(roads$, isOffline).pipe(debounceTime(SHORT_BREAK)), () => this.checkConnection());
    this.shown.follow(roads$.pipe(filter(() => this.server.isReachable())), () => this.checkConnection());
    // Without any network there is nothing to wait for.
    this.shown.follow(isOffline.pipe(filter(Boolean)), () => this.checkConnection());
    // A small tablet is a phone until it is turned on its side.
    const isMobile$ = this.responsive.currentScreenWidth.pipe(map(() => this.responsive.isMobile()));
    this.shown.follow(isMobile$.pipe(distinctUntilChanged(), skip(1)), () => this.loadRaceChanges());
  }

  ngOnDestroy(): void {
    this.dismissPopup();
  }

  /**
   * On a phone the strip tells that there is no connection; the rest is for whoever looks for a fault. Elsewhere it
   * stays, so that no page jumps when there is news.
   */
  protected get hasStatus(): boolean {
    const hasNews = this.isDisconnected || this.logging.enableLogging;
    return Constants.IS_LOGGED_IN && (hasNews || !this.responsive.isMobile());
  }

  /** On a page about another day, the numbers would name other races. */
  protected get areChangesShown(): boolean {
    return this.onScreen.day === this.changesDay;
  }

  dismissPopup(): void {
    void this.progress.close();
    void this.repair.close();
  }

  /** A run of the notice has left the screen. */
  protected onMarqueeEnd(message: string): void {
    this.noticeRun++;
    this.serverNotification = null;
    // Gone for a moment, so that the next way begins anew. The pass that follows by itself may come after that moment.
    this.view.detectChanges();
    if (this.waitingNotices.length) {
      setTimeout(() => {
        const next = this.waitingNotices.shift();
        if (next) this.runNotice(next);
      });
    } else if (this.isNoticeRepeated && this.noticeRun <= RUNS) {
      setTimeout(() => this.isNoticeRepeated && (this.serverNotification ??= message));
    } else {
      this.noticeRun = 0;
      this.isNoticeRepeated = false;
    }
  }

  private followDatabaseWork(): void {
    this.shown.on('db:changeDb', ({ percentage }) => {
      this.isChangeDb = true;
      this.showProgress('changingDb', percentage);
    });
    this.shown.on('db:changeDbCompleted', () => {
      this.isChangeDb = false;
      this.progress.closeSoon();
    });
    this.shown.on('db:completed', () => {
      this.lastUpdateTime = this.storage.get(Constants.STORAGE_KEY_LAST_UPDATE_TIME);
      this.closeWhenReady();
      void this.loadRaceChanges();
      // The first sign-in brings the racing file alone, and an earlier download may have failed.
      void this.fetchTrackwork((trackwork) => trackwork.downloadMissing());
    });
    this.shown.on('userSettings:changeLanguage', () => this.loadRaceChanges());
    this.shown.on('db:fullUpdateFinished', () =>
      this.fetchTrackwork((trackwork) => trackwork.downloadTrackwork()),
    );
    this.shown.on('finesse:updateProgress', ({ percentage }) => {
      if (this.showProgressUnlessDone('updatingFinesse', percentage)) this.closeWhenReady();
    });
    this.shown.on('finesse:completed', () => this.closeWhenReady());
  }

  /** It comes once the app is open, and so does the code for it. */
  private async fetchTrackwork(fetch: (trackwork: TrackworkFileProvider) => Promise<void>): Promise<void> {
    try {
      const { TrackworkFileProvider } =
        await import('#app/providers/data/racing-data/trackwork/older-trackwork-file');
      await fetch(this.injector.get(TrackworkFileProvider));
    } catch (error) {
      // After the next pass of the change log it is tried again.
      console.warn('[fetchTrackwork]', error);
    }
  }

  private async loadRaceChanges(): Promise<void> {
    if (!this.hasStatus) return;
    await this.changes.run(
      () => Promise.all([this.db.getRaceChangeRecords().catch(() => ''), this.db.getLatestRaceDate()]),
      ([text, day]) => {
        // Without a number there are none.
        this.floatingTexts = /\d/.test(text) ? [text] : [];
        this.changesDay = day;
      },
    );
  }

  private followUserData(): void {
    this.shown.on('clientDb:completed', () => this.progress.closeSoon());
    this.shown.on('clientDbRepair:repairClientDb', () =>
      this.repair.say(this.translate.instant('repairingClientDb')),
    );
    this.shown.on('clientDbRepair:completed', () => {
      this.progress.closeSoon();
      this.repair.closeSoon();
    });
    this.shown.on('recoverFromLocalDb:updateProgress', ({ percentage }) => {
      if (this.showProgressUnlessDone('recoverUserProfile', percentage)) this.progress.closeSoon();
    });
    this.shown.on('recoverFromLocalDb:completed', () => this.progress.closeSoon());
    this.shown.on('ws:forceLogoutHandler', () => this.dismissPopup());
  }

  private showProgress(label: string, percentage: number | string): void {
    this.updateDbProgressPercentage = percentage;
    const separator = this.progress.isOpen ? ': ' : ' ';
    const message = `${this.translate.instant(label)}${separator}${percentage}%`;
    // The races can be read without the alerts, which take their time on a weak link.
    void this.progress.say(message, label === 'updatingFinesse');
  }

  /** True when the work of an open popup is done. Work that is done at once opens none. */
  private showProgressUnlessDone(label: string, percentage: number | string): boolean {
    const isDone = Number(percentage) >= 100;
    if (!isDone || this.progress.isOpen) this.showProgress(label, percentage);
    else this.updateDbProgressPercentage = percentage;
    return isDone;
  }

  /** While the user's data is made ready, one piece of work follows the other under the same popup. */
  private closeWhenReady(): void {
    if (this.preparation.status === HANDLING_USER_PROFILE_STATUS.COMPLETED) this.progress.closeSoon();
  }

  private checkConnection(): void {
    this.isDisconnected = !this.server.isReachable();
    this.lastUpdateTime = this.storage.get(Constants.STORAGE_KEY_LAST_UPDATE_TIME);
  }

  /** Each one is read to its end, however soon the next one comes. One without a text takes all of them away. */
  private takeNotice(notice: RunningNotice): void {
    const text = this.textOf(notice);
    if (!text) this.waitingNotices = [];
    if (text && (this.serverNotification || this.waitingNotices.length)) this.waitingNotices.push(notice);
    else this.runNotice(notice);
    const isWantedOutside = this.storage.get(Constants.STORAGE_KEY_ALLOW_NOTIFICATION);
    if (text && isWantedOutside) this.systemNotices.show(text);
  }

  private runNotice(notice: RunningNotice): void {
    this.isNoticeRepeated = notice.recursive === true;
    this.serverNotification = this.textOf(notice);
  }

  private textOf(notice: RunningNotice): string | null {
    const language = this.storage.get<string>(Constants.STORAGE_KEY_LANG);
    const translated = language === Constants.LANG_EN ? undefined : notice[`text_${language}`];
    return translated || notice.text || null;
  }

  private async tellUnreadable({ rowID, err }: { rowID: number; err?: Error }): Promise<void> {
    const message = `Error to parsing log on log id = ${rowID} error:${JSON.stringify(err)}:${err?.message ?? ''}`;
    this.report(message);
    const alert = await this.alerts.create({ message, buttons: [this.translate.instant('ok')] });
    await alert.present();
  }

  private report(message: string): void {
    const user = String(this.storage.get(Constants.STORAGE_KEY_USER_ID));
    if (!Util.getAllowedUsersForReporting().includes(user)) return;
    this.server
      .systemLog(Constants.RELEASE_DEBUG_ERROR_CODE, message, ClientDbError.DebugInfo)
      .catch((error) => console.error('[FloatingBarComponent.report]', error));
  }
}

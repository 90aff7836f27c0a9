import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AppUpdates } from '#app/platform/updates/app-updates';
import { RestService } from '#app/services/account-calls.service';
import { storedSignIn } from '#app/services/link/sign-in-headers';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { LoginStatus } from '#app/util/enums/index';
import { inTime } from '#app/util/in-time';
import { BackgroundJobsProvider } from '#app/providers/lifecycle/background-jobs/background-jobs';
import {
  ClientDbOperationProvider,
  HANDLING_USER_PROFILE_STATUS,
} from '#app/providers/data/user-data/user-file/preparation-steps';
import { ClosedAccount } from '#app/providers/data/user-data/closed-account/closed-account';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbConnection } from '#app/providers/data/connection/open-files';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { RacingFileProvider } from '#app/providers/data/racing-data/racing-file/download-racing-file';
import { SessionProvider } from '#app/providers/base/session/session';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { SyncLocalDbManagerProvider } from '#app/providers/data/user-data/user-file/prepare-user-data';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';

/** Milliseconds. */
const LAST_UPLOAD_WAIT = 3000;

/** What goes with a sign-in: the databases, the jobs that keep them current, and what is known of the meeting. */
@Injectable({ providedIn: 'root' })
export class SignedInData {
  private readonly userData = inject(SyncLocalDbManagerProvider);
  private readonly db = inject(DbAtStart);
  private readonly connection = inject(DbConnection);
  private readonly racingFile = inject(RacingFileProvider);
  private readonly jobs = inject(BackgroundJobsProvider);
  private readonly syncDbManager = inject(SyncDbManagerProvider);
  private readonly odds = inject(OddsChangeProvider);
  private readonly raceCards = inject(RaceCardManagerProvider);
  private readonly server = inject(WebSocketService);
  private readonly rest = inject(RestService);
  private readonly session = inject(SessionProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly translate = inject(TranslateService);
  private readonly preparation = inject(ClientDbOperationProvider);
  private readonly updates = inject(AppUpdates);
  private readonly events = inject(TempCustomEventService);
  private readonly closedAccount = inject(ClosedAccount);

  private isUnchecked = false;

  /** A device that cannot say counts as one without the file. */
  exists(): Promise<boolean> {
    return this.racingFile.exists().catch(() => false);
  }

  /** Opens the racing file, and fetches it first where there is none. `tell` gets what is being waited for. */
  async open(isOpenLocalDb: boolean, tell: (text: string) => void): Promise<void> {
    await this.connection.admit();
    await this.closedAccount.clear();
    if (await this.openAgain()) return;
    const { PREP_USER_DATABASE } = HANDLING_USER_PROFILE_STATUS;
    const show = (key: string) =>
      this.preparation.setHandlingUSerProfileStatus(PREP_USER_DATABASE, this.translate.instant(key));
    show('AttachingClientDB');
    await this.userData.prepare();
    if (!(await this.openRacingFile())) {
      tell(this.translate.instant('downloading'));
      await this.db.download((percentage) => {
        if (percentage === 100) tell(this.translate.instant('preparingData'));
      });
      tell(this.translate.instant('AttachingClientDB'));
    } else if (isOpenLocalDb) {
      const local = this.db.openDatabase(this.db.sLocalDbFileName, true);
      await local.catch((error) => console.error('[SignedInData.open]', error));
    }
    await this.userData.complete();
    show('AttachingClientDBComplete');
    this.storage.set(Constants.STORAGE_KEY_USER_DATA_READY, this.mark);
  }

  /** A restart finds everything as it was left: what is still to be looked through can wait for the first page. */
  async openAgain(): Promise<boolean> {
    this.isUnchecked = false;
    if (!this.isReady) return false;
    try {
      await this.db.fixNullDb('openAgain');
      this.isUnchecked = this.connection.open().attached.includes(Constants.CLIENT_DB_NAME);
      return this.isUnchecked;
    } catch (error) {
      console.warn('[SignedInData.openAgain]', error);
      return false;
    }
  }

  /** All that the member needs was on the device when it was last looked for. */
  get isReady(): boolean {
    return this.storage.get(Constants.STORAGE_KEY_USER_DATA_READY) === this.mark;
  }

  /** A new version of the app may bring new tables, and each user has a file of their own. */
  private get mark(): string {
    return `${this.storage.get(Constants.STORAGE_KEY_USER_ID)} ${Constants.VERSION}`;
  }

  /** What `openAgain` has put off. */
  async lookThrough(): Promise<void> {
    if (!this.isUnchecked) return;
    this.isUnchecked = false;
    const openLocal = this.db.openDatabase(this.db.sLocalDbFileName, true);
    await openLocal.catch((error) => console.error('[SignedInData.open]', error));
    await this.userData.lookThrough();
  }

  async startFloatingBar(): Promise<void> {
    this.setLoginStatus(LoginStatus.Inprogress);
    const text: string = this.translate.instant('StartDBSync');
    this.preparation.setHandlingUSerProfileStatus(HANDLING_USER_PROFILE_STATUS.SETUP_DATABASES, text);
    await this.jobs.startJobs();
  }

  async finish(): Promise<void> {
    this.preparation.setHandlingUSerProfileStatus(HANDLING_USER_PROFILE_STATUS.COMPLETED, '');
    // What told of its progress until now waited for this to go away.
    this.events.publish('clientDb:completed');
    this.setLoginStatus(LoginStatus.Completed);
    Constants.setIsLoggedIn(true);
    void this.odds.applyOddSettings();
    this.odds.takeMissedMoves();
    this.updates.inUse();
  }

  /** Leaves nothing of the user on the device but their own files, which open for nobody else. */
  async close(): Promise<void> {
    this.jobs.stopJobs();
    await this.sendLastChanges();
    await this.db.syncLocalDb();
    Constants.setIsLoggedIn(false);
    // Else it would copy the odds when the link goes, into a database that is closed by then.
    this.odds.unSubscribeOddsEvent();
    const closing = this.connection.dispose().catch((error) => console.error('[SignedInData.close]', error));
    if (this.isKnownToServer) this.endSignIn(closing);
    this.server.destroy('logout');
    this.setLoginStatus(LoginStatus.Inprogress);
    this.forget();
    // The sign-in page need not wait for the end of it. Whoever signs in does.
    if (this.closedAccount.userId === null) return;
    await closing;
    await this.closedAccount.clear();
  }

  /** What was left to do when the app was killed in `close`. */
  finishClosing(): void {
    if (this.storage.get(Constants.STORAGE_KEY_SIGNING_OUT)) this.forget();
    void this.closedAccount.clear();
  }

  /** Who was signed in, and what this device knew of them. */
  forget(): void {
    [
      Constants.STORAGE_KEY_USER_ID,
      Constants.STORAGE_KEY_WEB_SECRET,
      Constants.STORAGE_KEY_WEB_SOCKET_URL,
      Constants.STORAGE_KEY_REST_SERVICE_URL,
      Constants.STORAGE_KEY_USER_DATA_READY,
      Constants.STORAGE_KEY_NICKNAME,
      // How far this member's records had come.
      Constants.STORAGE_KEY_CLIENT_RECORDS_LAST_SEND_ID,
      Constants.STORAGE_KEY_CLIENTDB_LAST_UPLOAD_ID,
      Constants.STORAGE_KEY_SB_MAX_LOG_ID,
      Constants.STORAGE_KEY_LAST_RECORDS_SENT,
    ].forEach((key) => this.storage.remove(key));
    this.raceCards.clearRaceCardCacheData();
    // Whoever comes next begins at the next race.
    this.raceCards.selectedRaceId = -1;
    this.session.clearAll();
    this.storage.remove(Constants.STORAGE_KEY_SIGNING_OUT);
  }

  /** Neither when it is away, nor when it has ended the sign-in itself. */
  private get isKnownToServer(): boolean {
    return this.server.isConnected() && this.closedAccount.userId === null;
  }

  /** Not before all is over that speaks for the member: the server would refuse it. */
  private endSignIn(closing: Promise<void>): void {
    const signIn = storedSignIn(this.storage);
    const ending = closing.then(() => this.rest.signOut(signIn));
    ending.catch((error) => console.warn('[SignedInData.endSignIn]', error));
  }

  /** What the user did a moment ago would else wait on this device until they come back to it. */
  private async sendLastChanges(): Promise<void> {
    if (!this.db.db || !this.isKnownToServer) return;
    await inTime(this.db.updateClientDb2Server('signOut'), LAST_UPLOAD_WAIT);
  }

  /** False when there is no file to open, be it that a damaged one had to go. */
  private async openRacingFile(): Promise<boolean> {
    if (!(await this.exists())) return false;
    try {
      await this.db.fixNullDb('postLogin');
      await this.db.bringUpToDate();
      return true;
    } catch (error) {
      if (await this.exists()) throw error;
      return false;
    }
  }

  private setLoginStatus(status: LoginStatus): void {
    this.syncDbManager.setLoginStatus(status);
    this.odds.loginStatus = status;
  }
}

import { openTestDevice, type TestApp } from '#app/providers/data/testing/test-app';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { type LogonReply } from '#protocol/accounts';
import { DOWNLOADS, type UserFileInfo } from '#protocol/downloads';
import { RECORDED_TABLES, USER_SCHEMA } from '#protocol/schema/index';
import { type RunningServer } from '#server/start-server';
import { SecureStore } from '#app/platform/storage/secure-store';
import { Archives } from '#app/platform/transfer/archives';
import { AppUpdates } from '#app/platform/updates/app-updates';
import { RestService } from '#app/services/account-calls.service';
import { ServerFiles } from '#app/services/server-files.service';
import { Constants } from '#app/util/constants';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { getRows } from '#app/providers/data/connection/query';
import { type ChangeRecord } from '#app/providers/data/user-data/changes-to-server/change-records';
import { SessionProvider } from '#app/providers/base/session/session';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { BackgroundJobsProvider } from '#app/providers/lifecycle/background-jobs/background-jobs';
import { SignedInData } from '#app/providers/lifecycle/login/signed-in-data';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { UserNotesDataProvider } from '#app/providers/notes/user-notes-data/user-notes-data';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { ClosedAccount } from '#app/providers/data/user-data/closed-account/closed-account';
import { SyncLocalDbManagerProvider } from '#app/providers/data/user-data/user-file/prepare-user-data';
import { ClientDbProvider } from '#app/providers/data/user-data/user-file/user-file';
import { UserFileArchive } from '#app/providers/data/user-data/user-file/daily-backup';
import { UserFileRepair } from '#app/providers/data/user-data/user-file/repair-user-file';

/** The one race of the small season, and its runners. */
export const RACE = 71;
export const [FAST, SLOW] = [5, 6];

/** A device on which somebody marks horses, with all that looks after their data. */
export class UserDevice {
  /** Texts of the alerts shown. */
  readonly alerts: string[] = [];

  /**
   * Starting is asynchronous, so a device is only to be had from the static `open`, which hands it
   * out once its data is ready.
   */
  private constructor(readonly app: TestApp) {}

  static async open(running: RunningServer, user: LogonReply): Promise<UserDevice> {
    // `create` and the download info below refer to `device`, which is declared only after the app
    // is built. That works as long as neither is called during the building.
    const alerts = {
      create: async ({ subHeader }: { subHeader: string }) => {
        device.alerts.push(subHeader);
        // Dismissed at once and without a choice, so code that waits for an answer goes on instead
        // of hanging the test.
        return { present: async () => {}, onDidDismiss: async () => ({}) };
      },
    };
    const rest = {
      getClientDbDownloadInfo: () => device.app.get(ServerFiles).json<UserFileInfo>(DOWNLOADS.userFileInfo),
      signOut: async () => {},
    };
    // The services given as `{}` have no methods at all: a test that reaches one of them fails
    // with a TypeError.
    const app = openTestDevice(
      running,
      user,
      ClientDbProvider,
      UserFileArchive,
      UserFileRepair,
      SyncLocalDbManagerProvider,
      Archives,
      SignedInData,
      ClosedAccount,
      { provide: SecureStore, useValue: { remove: async () => {} } },
      SessionProvider,
      SyncDbManagerProvider,
      UserNotesDataProvider,
      { provide: BackgroundJobsProvider, useValue: { startJobs: async () => {}, stopJobs: () => {} } },
      { provide: OddsChangeProvider, useValue: { unSubscribeOddsEvent: () => {} } },
      { provide: RaceCardManagerProvider, useValue: { clearRaceCardCacheData: () => {} } },
      { provide: AppUpdates, useValue: {} },
      { provide: AlertController, useValue: alerts },
      { provide: RestService, useValue: rest },
      { provide: NavModalController, useValue: {} },
      { provide: CustomNavParamService, useValue: {} },
    );
    const device: UserDevice = new UserDevice(app);
    await device.open();
    return device;
  }

  /** The app starts again, after a reload or because it was killed. */
  async restart(): Promise<void> {
    this.app.restart();
    await this.open();
  }

  signOut(): Promise<void> {
    return this.app.get(SignedInData).close();
  }

  async signIn({ id, webSecret }: LogonReply): Promise<void> {
    // `open` is not told who the user is, so id and secret must be stored before it runs.
    this.app.stored.set(Constants.STORAGE_KEY_USER_ID, id);
    this.app.stored.set(Constants.STORAGE_KEY_WEB_SECRET, webSecret);
    await this.open();
  }

  async changeTo(user: LogonReply): Promise<void> {
    // Signing out has to finish before the new id and secret replace the old, or the closing would
    // run under the wrong user.
    await this.signOut();
    await this.signIn(user);
  }

  private async open(): Promise<void> {
    const data = this.app.get(SignedInData);
    // Each step is awaited before the next, and a failure in one rejects the whole start, so no
    // test goes on with a half-opened device.
    await data.open(true, () => {});
    await data.lookThrough();
    await data.startFloatingBar();
  }

  mark(horse: number, color: number): Promise<void> {
    return this.app.db.storeHorsePreferences([{ RaceID: RACE, HorseID: horse }], HORSE_FAV_TYPE.FAV, color);
  }

  /** Colours by horse. */
  async marks(): Promise<Record<number, number>> {
    const rows = await this.app.db.getEntryHorsePreferences(RACE);
    // With rows for horse 5 in colour 2 and horse 6 in colour 1 this gives { 5: 2, 6: 1 }. A horse
    // without a row is missing, not 0.
    return Object.fromEntries(rows.map(({ HorseID, Color }) => [HorseID, Color]));
  }

  /** Without a connection, until the function that it returns is called. */
  cutOff(): () => void {
    const { link } = this.app;
    const { ask, upload } = link;
    // Rejects with a plain string, not an Error. What was there before is kept and put back on the
    // same link, so nested cuts must be undone in reverse order: a second one keeps the rejecting
    // functions of the first.
    link.ask = link.upload = () => Promise.reject('response is null');
    return () => void Object.assign(link, { ask, upload });
  }

  sync(): Promise<void> {
    return this.app.db.updateClientDb2Server('test');
  }

  records() {
    // Oldest first, the opposite of the order in which `rollBackAction` takes them. The database
    // must be open.
    return getRows<ChangeRecord>(this.app.db.db!, 'SELECT * FROM ClientDbRecord ORDER BY ID');
  }

  /** All that the member keeps, by table. */
  async rows(): Promise<Record<string, unknown[]>> {
    // Sorted by the first column, so that two devices with the same rows compare as equal whatever
    // order the rows arrived in.
    const tables = RECORDED_TABLES.map(async ({ name }) => [
      name,
      await getRows(this.app.db.db!, `SELECT * FROM ${USER_SCHEMA}.${name} ORDER BY 1`),
    ]);
    return Object.fromEntries(await Promise.all(tables));
  }

  dispose(): Promise<void> {
    return this.app.dispose();
  }
}

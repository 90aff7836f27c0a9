import { inject, Injectable } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { USER_FILE, USER_SCHEMA, USER_TABLES } from '#protocol/schema/index';
import { isCorrupt } from '#app/platform/sqlite/sqlite-error';
import { SqliteBridge } from '#app/platform/sqlite/sqlite.types';
import { Files } from '#app/platform/storage/files';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { ClientDbError, StacksRoute } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { type MemberDb } from '#app/providers/data/connection/stop-at-sign-out';
import { getValue } from '#app/providers/data/connection/query';
import { lastUser } from '#app/providers/data/connection/local-file';
import { DbConnection } from '#app/providers/data/connection/open-files';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { storeParam } from '#app/providers/data/user-data/queries/parameters';
import { RECORDS_PER_UPLOAD } from '#app/providers/data/user-data/changes-to-server/upload-batch';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { SendRecordsJob } from '#app/providers/data/user-data/changes-to-server/send-changes-job';
import {
  findDamagedFile,
  INCOMPLETE_PARAM,
  markReplaced,
  placeUserFile,
  putEmptyFile,
  REPLACED_PARAM,
} from './whose-file';
import { UserFileArchive } from './daily-backup';
import { UserFileRepair } from './repair-user-file';
import { addMissingTables, countTables, moveUserTables } from './user-tables';

export {
  SEND_RECORDS_JOB_NON_RACE_TIME_INTERVAL,
  SEND_RECORDS_JOB_RACE_TIME_INTERVAL,
} from '#app/providers/data/user-data/changes-to-server/send-changes-job';

const WHOLE_FILE_TABLES = 17;
const TABLE_CHECKS = 100;
const HOUR = 3_600_000;
/** Rows of the user file's own `Param`: when it was last uploaded, and with which record as its last. */
const UPLOAD_TIME_PARAM = 'ArchiveTime';
const UPLOAD_ID_PARAM = 'ArchiveLastID';

/** Looks after the user's own file as a whole. What is in it is read and written through `DbProvider`. */
@Injectable({ providedIn: 'root' })
export class ClientDbProvider {
  private readonly db = inject(DbAtStart);
  private readonly bridge = inject(SqliteBridge);
  private readonly connection = inject(DbConnection);
  private readonly files = inject(Files);
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly server = inject(WebSocketService);
  private readonly repair = inject(UserFileRepair);
  private readonly archive = inject(UserFileArchive);
  private readonly navParams = inject(CustomNavParamService);
  private readonly navModalCtrl = inject(NavModalController);
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private readonly sendRecordsJob = new SendRecordsJob(() => this.clientDbUpload());

  readonly sClientDbFileName = USER_FILE;
  readonly THRESHOLD_LIMIT = RECORDS_PER_UPLOAD;
  readonly UPLOAD_HOURS_INTERVAL = 24;
  /** The prompt about records that are missing on the server is up. */
  clientDb404AlertShown = false;
  private isShortFileReported = false;
  private uploading?: Promise<void>;

  // the file in its place

  /**
   * Puts the signed-in user's file in its place, before anything is attached; a damaged one is mended or replaced.
   * Resolves with whether it may lack what the user has done: see `markComplete`.
   */
  async placeFile(): Promise<boolean> {
    const userId = this.userId();
    try {
      return await placeUserFile(this.bridge, userId);
    } catch (error) {
      if (!isCorrupt(error)) throw error;
    }
    this.events.publish('clientDbRepair:repairClientDb');
    try {
      let name: string | undefined;
      while ((name = await findDamagedFile(this.bridge, userId))) await this.mendOrReplace(name);
      return await placeUserFile(this.bridge, userId);
    } finally {
      this.events.publish('clientDbRepair:completed');
    }
  }

  /** Whether the attached file is sound, and has all that the user did. */
  async isWhole(): Promise<boolean> {
    const check = `PRAGMA ${USER_SCHEMA}.quick_check(1)`;
    if ((await getValue(this.connection, 'quick_check', check)) !== 'ok') return false;
    return (await this.readParam(INCOMPLETE_PARAM)) !== '1';
  }

  markComplete(): Promise<void> {
    return this.updateClientDbParam(INCOMPLETE_PARAM, '0');
  }

  /** After the loss of a file: without a second copy, what had not reached the server is lost as well. */
  async tellOfLoss(): Promise<void> {
    if ((await this.readParam(REPLACED_PARAM)) !== '1') return;
    if (this.connection.isLocalDbNew) await this.alert('unsentRecordsLost');
    await this.updateClientDbParam(REPLACED_PARAM, '0');
  }

  /** A device that cannot say counts as one without the file. */
  async isClientDbExist(): Promise<boolean> {
    return this.bridge.exists(USER_FILE).catch(() => false);
  }

  closeClientDb(): Promise<void> {
    return this.repair.close();
  }

  // its tables

  /**
   * Moves what an earlier version kept of the user in the racing file. It stays there when that fails, so that
   * nothing is lost.
   */
  async migrateTable(): Promise<void> {
    const tables = Object.keys(USER_TABLES);
    if (!(await this.db.checkIfHaveDuplicateTables(tables))) return;
    try {
      await moveUserTables(this.connection);
      await this.db.dropDuplicateTables(tables);
    } catch (error) {
      console.error('[migrateTable]', error);
    }
  }

  /** Makes sure that the attached file is whole, and gives up after some time. */
  async addMissingTable(pause = 100): Promise<void> {
    for (let retry = 0; retry <= TABLE_CHECKS; retry++) {
      const count = await countTables(this.connection, USER_SCHEMA);
      if (count >= WHOLE_FILE_TABLES) return;
      const text = `[AddMissingTable] Total number of tables in clientDb.db: ${count}`;
      if (!this.isShortFileReported) this.reportDebug(-4, text);
      this.isShortFileReported = true;
      if (retry === 30 || retry === TABLE_CHECKS)
        this.reportDebug(-5, `${text}, number of retry is ${retry}`);
      await this.addColumns('addMissingTable');
      if (retry) await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }

  /** The settings of the all-up alert, which older files lack. */
  allUpColumnSetup(callerTag: string): Promise<void> {
    return this.addColumns(callerTag);
  }

  async updateClientDbParam(name: string, value: string): Promise<void> {
    const statements = storeParam(`${USER_SCHEMA}.Param`, name, value);
    await this.connection.batch(statements).catch((error) => console.error('[updateParam]:error', error));
  }

  updateClientDbTempParam(name: string, value: string): Promise<void> {
    return this.repair.updateParam(name, value);
  }

  /** When the newest change was made; the present time when there is none. */
  async getRecordsLastDate(): Promise<Date> {
    const statement = Constants.SQL_LAST_CLIENT_RECORD_DATE();
    const date = await getValue<string>(this.connection, 'Date', statement).catch(() => null);
    return date ? Util.createDateFromString(date) : Util.raceNowDate();
  }

  // repair

  /** Resolves with whether a sound file has taken the place of the damaged one. */
  repairDB(name = USER_FILE): Promise<boolean> {
    return this.repair.repair(name);
  }

  copyTable(tableName: string, replaces: boolean): Promise<void> {
    return this.repair.copyTable(tableName, replaces);
  }

  private async mendOrReplace(name: string): Promise<void> {
    // What cannot be read today is kept, as nobody knows what it holds.
    await this.files.write(`damaged/${name}`, (await this.bridge.export(name)) as BufferSource);
    if (await this.repairDB(name)) return;
    // Right after a sign-in, the file in its place is still that of whoever was here before.
    const owner = (name === USER_FILE && (await lastUser(this.bridge))) || this.userId();
    if (name === USER_FILE && owner === this.userId()) await this.showMalformedDbPrompt();
    else await putEmptyFile(this.bridge, owner, name);
    await markReplaced(this.bridge, name);
  }

  /** For a file that cannot be mended: tells the user, and puts an empty one in its place. */
  async showMalformedDbPrompt(): Promise<void> {
    await this.alert('clientDb404ErrorPrompt');
    try {
      await this.clientDbDownload(null, Util.getClientDbTemplateDownloadUrl());
    } catch (error) {
      console.error('[showMalformedDbPrompt]', error);
      await putEmptyFile(this.bridge, this.userId());
    }
  }

  /** The server has no records of this user: says so once, then leads back to the sign-in. */
  async showErrorPrompt(code: unknown): Promise<void> {
    if (this.clientDb404AlertShown) return;
    this.clientDb404AlertShown = true;
    console.error('[showErrorPrompt]', code);
    try {
      await (await this.alert('clientDbMissing')).onDidDismiss();
      await this.clientDb404ForceLogout();
    } finally {
      this.clientDb404AlertShown = false;
    }
  }

  async clientDb404ForceLogout(): Promise<void> {
    await this.navModalCtrl.dismissAll();
    // The time makes it another address, so that the page starts anew also when it is open already.
    const page = `/${StacksRoute.StartUp}/${Date.now()}`;
    await this.navParams.navigateRoot(page, { replaceUrl: true, state: { logout: true } });
  }

  // the records to the server

  get isSendRecordsJobStarted(): boolean {
    return this.sendRecordsJob.isStarted;
  }

  get sendClientRecordIntervalTime(): number {
    return this.sendRecordsJob.interval;
  }

  startSendRecordsJob(isAtOnce?: boolean): void {
    this.sendRecordsJob.start(isAtOnce);
  }

  stopSendRecordsJob(): void {
    this.sendRecordsJob.stop();
  }

  updateIntervalIfRequired(firstRaceDateTime: Date, lastRaceDateTime: Date): void {
    this.sendRecordsJob.updateInterval(firstRaceDateTime, lastRaceDateTime);
  }

  // the whole file to the server and back

  /** Puts the file of an archive in place of the present one, once it has been looked through. */
  clientDbDownload(_caller: null, url: string, signal?: AbortSignal): Promise<void> {
    return this.archive.download(url, this.userId(), signal);
  }

  /** Once a day, and only when something was added. Never rejects. */
  clientDbUpload(): Promise<void> {
    this.uploading ??= this.connection
      .longWork((db) => this.upload(db))
      .catch((error) => console.error('[clientDbUpload]', error))
      .finally(() => (this.uploading = undefined));
    return this.uploading;
  }

  zipClientDb(from: string, to: string): Promise<boolean> {
    return this.archive.zip(from, to);
  }

  async finalizeClientDbFile(): Promise<void> {
    await this.clearWALCheckpoint().catch((error) => console.error('Prepare clientDb file error', error));
  }

  async clearWALCheckpoint(): Promise<void> {
    await this.connection.executeSql(`PRAGMA ${USER_SCHEMA}.wal_checkpoint(TRUNCATE)`);
  }

  async addClientZipLastId(value: number): Promise<void> {
    const isStored = await this.db.updateParam(Constants.PARAM_NAME_CLIENT_ZIP_LAST_ID, String(value));
    if (isStored) this.storage.set(Constants.STORAGE_KEY_SB_MAX_LOG_ID, value);
  }

  private async upload({ signal }: MemberDb): Promise<void> {
    const lastId = await this.db.getClientDBRecordLastID();
    const [lastTime, uploadedId] = [
      await this.readParam(UPLOAD_TIME_PARAM),
      await this.readParam(UPLOAD_ID_PARAM),
    ];
    // A device whose clock was ahead may have sent the last one "next year".
    const isDue = Math.abs(Date.now() - Number(lastTime)) >= this.UPLOAD_HOURS_INTERVAL * HOUR;
    if (!lastId || !isDue || uploadedId === String(lastId)) return;
    await this.finalizeClientDbFile();
    if (!(await this.archive.upload(lastId, signal))) return;
    await this.updateClientDbParam(UPLOAD_TIME_PARAM, String(Date.now()));
    await this.updateClientDbParam(UPLOAD_ID_PARAM, String(lastId));
    await this.addClientZipLastId(lastId);
    this.storage.set(Constants.STORAGE_KEY_CLIENTDB_LAST_UPLOAD_ID, lastId);
  }

  private readParam(name: string): Promise<string | null> {
    const statement = `SELECT Value FROM ${USER_SCHEMA}.Param WHERE Name = ?`;
    return getValue(this.connection, 'Value', statement, [name]);
  }

  private async addColumns(callerTag: string): Promise<void> {
    await addMissingTables(this.connection, USER_SCHEMA).catch((error) =>
      console.error(`[${callerTag}]`, error),
    );
  }

  private async alert(message: string) {
    const alert = await this.alertCtrl.create({
      header: this.translate.instant('error'),
      subHeader: this.translate.instant(message),
      buttons: [this.translate.instant('ok')],
    });
    await alert.present();
    return alert;
  }

  private reportDebug(id: number, text: string): void {
    console.log(text);
    this.server.systemLog(id, text, ClientDbError.DebugInfo).catch(console.error);
  }

  private userId(): string {
    return this.connection.userId;
  }
}

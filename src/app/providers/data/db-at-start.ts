import { inject, Injectable } from '@angular/core';
import { RACING_FILE, TRACKWORK_SCHEMA, USER_SCHEMA } from '#protocol/schema/index';
import { type DbLogEntry } from '#protocol/sync';
import {
  type Sql,
  type SqlConnection,
  type SqlResultSet,
  type SqlValue,
} from '#app/platform/sqlite/sqlite.types';
import { type OddsStore } from '#app/providers/odds/odds-engine/odds-on-device';
import { ChangeLog } from './racing-data/change-log/fetch-change-log';
import { prepare } from './racing-data/change-log/prepare-entry';
import { DbConnection, LOCAL_FILE } from './connection/open-files';
import { offering } from './connection/query-families';
import { FinesseFeed } from './racing-data/pros-and-cons/pros-and-cons-feed';
import { importedTrackwork } from './racing-data/queries/imported-trackwork';
import { numberedStatements, type NumberedStatement } from './racing-data/queries/numbered-statements';
import { odds } from './racing-data/queries/odds';
import { oddsStorage } from './racing-data/queries/odds-storage';
import { raceCards } from './racing-data/queries/race-cards';
import { raceDays } from './racing-data/queries/race-days';
import { raceNotices } from './racing-data/queries/race-notices';
import { races } from './racing-data/queries/races';
import { RacingDownload } from './racing-data/racing-file/replace-racing-file';
import { olderFile } from './racing-data/racing-file/update-older-file';
import { SecondCopy } from './user-data/changes-to-server/second-copy-of-changes';
import { changeKeys2Lower } from './user-data/changes-to-server/upload-batch';
import { UserRecords } from './user-data/changes-to-server/exchange-changes';
import { horsePreferences } from './user-data/queries/horse-preferences';
import { oddsSettings } from './user-data/queries/odds-settings';
import { parameters } from './user-data/queries/parameters';
import { racingAlerts } from './user-data/queries/racing-alerts';
import { rollBackAction, userRecords } from './user-data/queries/user-records';

const FAMILIES = [
  raceDays,
  raceCards,
  races,
  raceNotices,
  importedTrackwork,
  odds,
  oddsStorage,
  horsePreferences,
  oddsSettings,
  racingAlerts,
  userRecords,
  parameters,
  numberedStatements,
  olderFile,
];

/** What the app asks of its databases before its first page and around all pages, and what the services beside them do. */
@Injectable({ providedIn: 'root' })
export class DbAtStart extends offering(FAMILIES) implements OddsStore {
  private readonly sql = inject(DbConnection);
  private readonly racingDownload = inject(RacingDownload);
  private readonly changeLog = inject(ChangeLog);
  private readonly finesseFeed = inject(FinesseFeed);
  private readonly userRecords = inject(UserRecords);
  private readonly secondCopy = inject(SecondCopy);

  readonly sDbFileName = RACING_FILE;
  readonly sLocalDbFileName = LOCAL_FILE;
  /** The bridge finds its files by name alone. */
  readonly sDownloadTargetDir = '';
  /** A newer race card than the one on screen waits to be loaded. */
  showNewRaceCardIcon = false;
  /** The new race card has been taken in. */
  newRaceCardUpdate = false;

  // files and connections
  get db(): SqlConnection | undefined {
    return this.sql.db;
  }
  get localDb(): SqlConnection | undefined {
    return this.sql.localDb;
  }
  readonly openDatabase = (name: string, isLocalDb = false) => this.sql.openDatabase(name, isLocalDb);
  readonly fixNullDb = (caller: string) => this.sql.fixNullDb(caller);
  readonly closeDb = () => this.sql.closeDb();
  readonly closeLocalDb = () => this.sql.closeLocalDb();
  readonly removeLocalDb = () => this.sql.removeLocalDb();
  readonly attachClientDBToStelbrune = () => this.sql.attachUserFile();
  readonly reAttachClientDB = () => this.sql.reattach(USER_SCHEMA, () => this.sql.attachUserFile());
  readonly detachClientDB = () => this.sql.detach(USER_SCHEMA);
  readonly reAttachTrackworkDB = (attachStatement: string) =>
    this.sql.reattach(TRACKWORK_SCHEMA, () => this.executeSql(attachStatement));
  readonly detachTrackworkDB = () => this.sql.detach(TRACKWORK_SCHEMA);
  readonly removeTrackworkOldFile = () => this.sql.removeTrackwork();
  /** Nothing to do: the bridge gives every file the journal that survives a kill. */
  readonly convertLocalDBJournalModeToWal = async () => {};
  readonly dispose = () => this.sql.dispose();

  // the racing file from the server
  get perc(): number {
    return this.racingDownload.perc;
  }
  get sDownloadStatus(): string {
    return this.racingDownload.sDownloadStatus;
  }
  readonly download = this.racingDownload.download.bind(this.racingDownload);

  // the server's change log
  readonly getDbLogIndex = () => this.changeLog.getDbLogIndex();
  readonly loadDbLog = this.changeLog.loadDbLog.bind(this.changeLog);
  readonly loadDbLogData = this.changeLog.loadDbLogData.bind(this.changeLog);
  readonly loadDbLogFile = this.changeLog.loadDbLogFile.bind(this.changeLog);
  readonly largeuint8ArrToString = this.changeLog.largeuint8ArrToString;
  readonly extractDateFromString = (text: string) => /\d{4}-\d{2}-\d{2}/.exec(text)?.[0] ?? null;
  readonly runSql = (tx: Sql, statement: string, params: readonly SqlValue[]) =>
    tx.executeSql(statement, params);
  readonly genDbLogQueryAndParam = (entry: DbLogEntry) => prepare(entry, this.changeLog.predefinedQueries);

  // the user's change records
  /** The server has all changes that the user made. */
  get isSyncClientDb(): boolean {
    return this.userRecords.isSynced;
  }
  /**
   * Sends the user's changes now and never rejects. Each of them also leaves by itself, soon after it was made: a call
   * spares it the wait, fetches the news of other devices even when there is nothing to send, and can be awaited.
   * "db:isSyncClientDb" tells the outcome when it `isAskedFor` by the user; all other uploads are silent.
   */
  readonly updateClientDb2Server = (
    callerTag: string,
    _navCtrl?: unknown,
    _viewCtrl?: unknown,
    _flag = true,
    isAskedFor = false,
  ): Promise<void> => {
    console.log('[updateClientDb2Server]', callerTag);
    return isAskedFor ? this.userRecords.syncAndTell() : this.userRecords.sync();
  };
  readonly getClientDbFromServer = () => this.userRecords.fetchAll();
  readonly updateClientDB2Server2 = () => void this.userRecords.resendAll();
  readonly changeKeys2Lower = changeKeys2Lower;
  readonly syncLocalDb = () => this.secondCopy.update();
  readonly recoverFromLocalDb = () => this.secondCopy.recover();
  readonly rollBackAction = (id: number) =>
    rollBackAction(this.sql, id, (...failure) =>
      this.secondCopy.report('ClientDbRecordRollBack', ...failure),
    );

  // numbered statements
  get predefinedQueries(): NumberedStatement[] {
    return this.changeLog.predefinedQueries;
  }
  readonly setDbLogsPredefinedQueries = () => this.changeLog.setDbLogsPredefinedQueries();

  // finesse alerts
  readonly getRaceHorseAlertFromServer = this.finesseFeed.getRaceHorseAlertFromServer.bind(this.finesseFeed);

  /** One statement on the racing file as it stands: it is not opened for it. */
  async executeSql(sql: string, params: readonly SqlValue[] = []): Promise<SqlResultSet> {
    this.sql.open();
    return this.sql.executeSql(sql, params);
  }

  async executeSql4LocalDb(sql: string): Promise<SqlResultSet> {
    return this.sql.openLocal().executeSql(sql);
  }

  parseInt(text: string, isEmptyNegative = false): number {
    if (text === '') return isEmptyNegative ? -1 : 0;
    return Number.parseInt(text, 10);
  }
}

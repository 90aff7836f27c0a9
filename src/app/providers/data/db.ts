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
import { FinesseFeed } from './racing-data/finesse/finesse-feed';
import { barrierTrials } from './racing-data/queries/barrier-trials';
import { diagnostics } from './racing-data/queries/diagnostics';
import { dividends } from './racing-data/queries/dividends';
import { finesseAlerts } from './racing-data/queries/finesse-alerts';
import { finesse } from './racing-data/queries/finesse-scores';
import { formRecords } from './racing-data/queries/form-records';
import { goingRecords } from './racing-data/queries/going-records';
import { horseDetails } from './racing-data/queries/horse-details';
import { horseSummaries } from './racing-data/queries/horse-summaries';
import { importedTrackwork } from './racing-data/queries/imported-trackwork';
import { jockeyStatistics } from './racing-data/queries/jockey-statistics';
import { jockeysTrainers } from './racing-data/queries/jockeys-trainers';
import { numberedStatements, type NumberedStatement } from './racing-data/queries/numbered-statements';
import { odds } from './racing-data/queries/odds';
import { oddsStorage } from './racing-data/queries/odds-storage';
import { pedigree } from './racing-data/queries/pedigree';
import { pastRaces } from './racing-data/queries/past-races';
import { quinellaPairs } from './racing-data/queries/quinella-pairs';
import { raceAnalyses } from './racing-data/queries/race-analyses';
import { raceCards } from './racing-data/queries/race-cards';
import { raceDays } from './racing-data/queries/race-days';
import { raceHistory } from './racing-data/queries/race-history';
import { raceMedia } from './racing-data/queries/race-media';
import { raceNotices } from './racing-data/queries/race-notices';
import { raceResults } from './racing-data/queries/race-results';
import { raceStatistics } from './racing-data/queries/race-statistics';
import { raceStatus } from './racing-data/queries/race-status';
import { races } from './racing-data/queries/races';
import { racesAbroad } from './racing-data/queries/races-abroad';
import { statRecords } from './racing-data/queries/stat-records';
import { speedMaps } from './racing-data/queries/speed-maps';
import { ridesAndEntries } from './racing-data/queries/rides-and-entries';
import { RacingDownload } from './racing-data/racing-file/replace-racing-file';
import { tipsterProfile } from './racing-data/queries/tipster-profile';
import { tipsterTips } from './racing-data/queries/tipster-tips';
import { tipsterWords } from './racing-data/queries/tipster-words';
import { tipstersOfDay } from './racing-data/queries/tipsters-of-day';
import { trainingDays } from './racing-data/queries/training-days';
import { olderFile } from './racing-data/racing-file/update-older-file';
import { SecondCopy } from './user-data/changes-to-server/second-copy-of-changes';
import { changeKeys2Lower } from './user-data/changes-to-server/upload-batch';
import { UserRecords } from './user-data/changes-to-server/exchange-changes';
import { earlierNotes } from './user-data/queries/earlier-notes';
import { finesseSettings } from './user-data/queries/finesse-settings';
import { horsePreferences } from './user-data/queries/horse-preferences';
import { oddsSettings } from './user-data/queries/odds-settings';
import { parameters } from './user-data/queries/parameters';
import { racingAlerts } from './user-data/queries/racing-alerts';
import { tipsterPreferences } from './user-data/queries/tipster-preferences';
import { userNotes } from './user-data/queries/user-notes';
import { rollBackAction, userRecords } from './user-data/queries/user-records';

export { DbLogIndex } from './racing-data/change-log/log-position';

/** The contents: each family is a file of queries, which opens with the list of what it offers. */
const FAMILIES = [
  // the meeting and its races
  raceDays,
  races,
  raceCards,
  raceStatus,
  raceNotices,
  raceAnalyses,
  raceStatistics,
  goingRecords,
  jockeyStatistics,
  quinellaPairs,
  statRecords,
  speedMaps,
  tipstersOfDay,

  // races that were run
  pastRaces,
  racesAbroad,
  raceHistory,
  raceResults,
  dividends,
  raceMedia,
  formRecords,
  barrierTrials,

  // horses and people
  horseDetails,
  horseSummaries,
  pedigree,
  finesse,
  finesseAlerts,
  trainingDays,
  importedTrackwork,
  jockeysTrainers,
  tipsterTips,
  tipsterWords,
  tipsterProfile,
  ridesAndEntries,

  // odds
  odds,
  oddsStorage,

  // the user's own
  horsePreferences,
  tipsterPreferences,
  oddsSettings,
  finesseSettings,
  userNotes,
  earlierNotes,
  racingAlerts,
  userRecords,

  // the files themselves
  parameters,
  numberedStatements,
  olderFile,
  diagnostics,
];

/** All that the app asks of its databases: the queries of all families, and what the services beside them do. */
@Injectable({ providedIn: 'root' })
export class DbProvider extends offering(FAMILIES) implements OddsStore {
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
   * Sends the user's changes now and never rejects. "db:isSyncClientDb" tells the outcome when it `isAskedFor` by the
   * user; all other uploads are silent.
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

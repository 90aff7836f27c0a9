import { inject, Injectable } from '@angular/core';
import { RACING_FILE, TRACKWORK_SCHEMA, USER_SCHEMA } from '#protocol/schema/index';
import { type DbLogEntry } from '#protocol/sync';
import {
  type Row,
  type Sql,
  type SqlConnection,
  type SqlResultSet,
  type SqlValue,
} from '#app/platform/sqlite/sqlite.types';
import { type OddsStore } from '#app/providers/odds/odds-engine/odds-on-device';
import { ChangeLog } from './racing-data/change-log/fetch-change-log';
import { prepare } from './racing-data/change-log/prepare-entry';
import { DbConnection, LOCAL_FILE } from './connection/open-files';
import { type Db } from './connection/db.types';
import { FinesseFeed } from './racing-data/finesse/finesse-feed';
import * as diagnostics from './racing-data/queries/diagnostics';
import * as extractedTrackwork from './racing-data/queries/imported-trackwork';
import * as finesse from './racing-data/queries/finesse';
import * as fixUps from './racing-data/racing-file/update-older-file';
import * as formRecords from './racing-data/queries/form-records';
import * as horsePreferences from './user-data/queries/horse-preferences';
import * as jockeysTrainers from './racing-data/queries/jockeys-trainers';
import * as statements from './racing-data/queries/numbered-statements';
import * as odds from './racing-data/queries/odds';
import * as oddsSettings from './user-data/queries/odds-settings';
import * as oddsStorage from './racing-data/queries/odds-storage';
import * as parameters from './user-data/queries/parameters';
import * as raceAnalyses from './racing-data/queries/race-analyses';
import * as raceCards from './racing-data/queries/race-cards';
import * as raceDays from './racing-data/queries/race-days';
import * as raceHistory from './racing-data/queries/race-history';
import * as raceMedia from './racing-data/queries/race-media';
import * as raceNotices from './racing-data/queries/race-notices';
import * as raceStatus from './racing-data/queries/race-status';
import * as races from './racing-data/queries/races';
import * as speedMaps from './racing-data/queries/speed-maps';
import * as records from './user-data/queries/user-records';
import { RacingDownload } from './racing-data/racing-file/replace-racing-file';
import { SecondCopy } from './user-data/changes-to-server/second-copy-of-changes';
import { changeKeys2Lower } from './user-data/changes-to-server/upload-batch';
import { UserRecords } from './user-data/changes-to-server/exchange-changes';

export { DbLogIndex } from './racing-data/change-log/log-position';

/**
 * All that the app asks of its databases. This is the contents page: each query family has its functions in
 * `racing-data/queries/<family>.ts` or `user-data/queries/<family>.ts`.
 */
@Injectable({ providedIn: 'root' })
export class DbProvider implements OddsStore {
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
  readonly checkDb = this.bind(diagnostics.checkDb);
  readonly listFile = () => diagnostics.listFile(this.sql.bridge);
  readonly dispose = () => this.sql.dispose();

  // parameters
  readonly getParam = this.bind(parameters.getParam);
  readonly updateParam = this.bind(parameters.updateParam);
  readonly getClientParam = this.bind(parameters.getClientParam);
  readonly updateClientParam = this.bind(parameters.updateClientParam);
  readonly getLocalParam = this.bindLocal(parameters.getLocalParam);
  readonly updateLocalParam = this.bindLocal(parameters.updateLocalParam);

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
  readonly getMaxClientDbRecordId = this.bind(records.getMaxClientDbRecordId);
  readonly getClientDbRecordMinDate = this.bind(records.getClientDbRecordMinDate);
  readonly getTrigAfterDeleteOnQueryTest = records.getTrigAfterDeleteOnQueryTest;
  readonly rollBackAction = (id: number) =>
    records.rollBackAction(this.sql, id, (...failure) =>
      this.secondCopy.report('ClientDbRecordRollBack', ...failure),
    );
  readonly updateEnableTrigger = this.bind(records.updateEnableTrigger);
  readonly getClientDBRecordLastID = this.bind(records.getClientDBRecordLastID);
  readonly checkSqliteSeq = this.bind(records.checkSqliteSeq);
  readonly updateSqliteSeqOri = this.bind(records.updateSqliteSeqOri);
  readonly updateRowSeq = this.bind(records.updateRowSeq);
  readonly resetClientDb = this.bind(records.resetClientDb);

  // numbered statements
  readonly getDbLogsPredefinedQueries = this.bind(statements.getDbLogsPredefinedQueries);
  readonly getDbLogsPredefinedMaxID = this.bind(statements.getDbLogsPredefinedMaxID);
  readonly getClientDbLogsPredefinedQueries = this.bind(statements.getClientDbLogsPredefinedQueries);
  readonly createDbLogsPredefinedSQLsTable = this.bind(statements.createDbLogsPredefinedSQLsTable);
  readonly createClientDbLogsPredefinedSQLsTable = this.bind(
    statements.createClientDbLogsPredefinedSQLsTable,
  );
  get predefinedQueries(): Row[] {
    return this.changeLog.predefinedQueries;
  }
  readonly setDbLogsPredefinedQueries = () => this.changeLog.setDbLogsPredefinedQueries();

  // finesse alerts
  readonly getRaceHorseAlertFromServer = this.finesseFeed.getRaceHorseAlertFromServer.bind(this.finesseFeed);

  // older files
  readonly bringUpToDate = this.bind(fixUps.bringUpToDate);
  readonly lastOddsAddRaceIdColumn = this.bind(fixUps.lastOddsAddRaceIdColumn);
  readonly createSireDamTable = this.bind(fixUps.createSireDamTable);
  readonly checkIfHaveDuplicateTables = this.bind(fixUps.checkIfHaveDuplicateTables);
  readonly dropDuplicateTables = this.bind(fixUps.dropDuplicateTables);
  readonly migrateTableOverseasBroadcast = this.bind(fixUps.migrateTableOverseasBroadcast);

  // race days and race times
  readonly getLastRaceDate = this.bind(raceDays.getLastRaceDate);
  readonly getLastRaceDateOld = this.bind(raceDays.getLastRaceDateOld);
  readonly getLastRaceDateSqlOld = raceDays.getLastRaceDateSqlOld;
  readonly getLastEntryRaceDate = this.bind(raceDays.getLastEntryRaceDate);
  readonly getLastEntryRaceDateOld = this.bind(raceDays.getLastEntryRaceDateOld);
  readonly getLatestRaceDate = this.bind(raceDays.getLatestRaceDate);
  readonly getHorseLastRaceDate = this.bind(raceDays.getHorseLastRaceDate);
  readonly getHorseLastRaceDateSql = raceDays.getHorseLastRaceDateSql;
  readonly getFirstAndLastRaceDateTime = this.bind(raceDays.getFirstAndLastRaceDateTime);
  readonly getFirstAndLastRaceTimeAtRaceDate = this.bind(raceDays.getFirstAndLastRaceTimeAtRaceDate);
  readonly getNextRaceTimeByCurrentTime = this.bind(raceDays.getNextRaceTimeByCurrentTime);
  readonly getRaceDateTime = this.bind(raceDays.getRaceDateTime);
  readonly getRaceDateByRaceID = this.bind(raceDays.getRaceDateByRaceID);
  readonly getRaceDateTimeByRaceID = this.bind(raceDays.getRaceDateTimeByRaceID);
  readonly getRaceDistanceByRaceID = this.bind(raceDays.getRaceDistanceByRaceID);
  readonly getEntryDateByRaceID = this.bind(raceDays.getEntryDateByRaceID);
  readonly getMaxRaceNum = this.bind(raceDays.getMaxRaceNum);
  readonly getFinishPlaceLastRaceNum = this.bind(raceDays.getFinishPlaceLastRaceNum);
  readonly isDayRace = this.bind(raceDays.isDayRace);

  // races and entries of a meeting
  readonly getRacesInfo = this.bind(races.getRacesInfo);
  readonly getEntriesInfo = this.bind(races.getEntriesInfo);
  readonly getEntryNum = this.bind(races.getEntryNum);
  readonly getRaceNum = this.bind(races.getRaceNum);
  readonly getRaceNumByRaceId = this.bind(races.getRaceNumByRaceId);
  readonly getRaceNumByEntryId = this.bind(races.getRaceNumByEntryId);
  readonly getRaceDetailsByRaceID = this.bind(races.getRaceDetailsByRaceID);
  readonly getTotalHorse = this.bind(races.getTotalHorse);
  readonly getHorsesList = this.bind(races.getHorsesList);
  readonly getHorsesByEntryId = this.bind(races.getHorsesByEntryId);
  readonly getHorsesByRaceId = this.bind(races.getHorsesByRaceId);
  readonly getFirstHorseByRaceID = this.bind(races.getFirstHorseByRaceID);
  readonly getRaceCard = this.bind(raceCards.getRaceCard);
  readonly getScratchedRaceCard = this.bind(raceCards.getScratchedRaceCard);
  readonly getEntryCard = this.bind(raceCards.getEntryCard);
  readonly setEntryCard = this.bind(raceCards.setEntryCard);

  // horse preferences
  readonly getHorsePreferences = this.bind(horsePreferences.getHorsePreferences);
  readonly getEntryHorsePreferences = this.bind(horsePreferences.getEntryHorsePreferences);
  readonly getClientHorseSetting = this.bind(horsePreferences.getClientHorseSetting);
  readonly storeHorsePreferences = this.bind(horsePreferences.storeHorsePreferences);
  readonly handleMissedHorsePreferences = horsePreferences.handleMissedHorsePreferences;
  readonly removeFromHorsePreferences = horsePreferences.removeFromHorsePreferences;
  readonly isExistInHorsePreferences = horsePreferences.isExistInHorsePreferences;
  readonly mergeHorsePref = horsePreferences.mergeHorsePref;

  // trackwork that came as text
  readonly saveTrackwork = this.bind(extractedTrackwork.saveTrackwork);
  readonly deleteExtractedTrackwork = this.bind(extractedTrackwork.deleteExtractedTrackwork);
  readonly deleteRepeatedTrackwork = this.bind(extractedTrackwork.deleteRepeatedTrackwork);

  // display texts of form records
  readonly getLast3RunningPosition = formRecords.getLast3RunningPosition;
  readonly getLast3RunningPositionExceptLast = formRecords.getLast3RunningPositionExceptLast;
  readonly getLastRunningPosition = formRecords.getLastRunningPosition;
  readonly getDisplayRunOrder = formRecords.getDisplayRunOrder;
  readonly getDisplayRunOrderExceptLast = formRecords.getDisplayRunOrderExceptLast;
  readonly getDisplayRunOrderExceptLastMobile = formRecords.getDisplayRunOrderExceptLastMobile;
  readonly getDisplayLastRunOrder = formRecords.getDisplayLastRunOrder;
  readonly getLoseLength = this.bind(formRecords.getLoseLength);
  readonly getFinishTime = formRecords.getFinishTime;
  readonly getSelfFinishTime = formRecords.getSelfFinishTime;
  readonly getSelfLastSectionTime = formRecords.getSelfLastSectionTime;
  readonly getSelfSectionNum = formRecords.getSelfSectionNum;
  readonly getTimeDiff = formRecords.getTimeDiff;
  readonly getPaceColor = formRecords.getPaceColor;
  readonly getJockeyWeightDifferent = formRecords.getJockeyWeightDifferent;
  readonly getClassDisplayed = this.bind(formRecords.getClassDisplayed);
  readonly isNightRace = formRecords.isNightRace;
  readonly getRecordNumber = formRecords.getRecordNumber;
  readonly updateHasDeadHeats = formRecords.updateHasDeadHeats;
  readonly setHorseFormRecordDecimal4Tablet = formRecords.setHorseFormRecordDecimal4Tablet;
  readonly setBarrierTrialDecimal4Tablet = formRecords.setBarrierTrialDecimal4Tablet;

  // jockeys and trainers
  readonly getBestJockeyTrainer = this.bind(jockeysTrainers.getBestJockeyTrainer);

  // race status
  readonly checkRaceEnd = this.bind(raceStatus.checkRaceEnd);
  readonly checkAllRaceEnd = this.bind(raceStatus.checkAllRaceEnd);
  readonly isRaceVoided = this.bind(raceStatus.isRaceVoided);
  readonly getRaceFinal = this.bind(raceStatus.getRaceFinal);

  // race changes, suspensions and comments
  readonly getRaceChanges = this.bind(raceNotices.getRaceChanges);
  readonly getRaceChangeRecords = this.bind(raceNotices.getRaceChangeRecords);
  readonly getJockeySuspensions = this.bind(raceNotices.getJockeySuspensions);
  readonly getMarketingRaceComment = this.bind(raceNotices.getMarketingRaceComment);

  // replays and photos
  readonly isRaceVideoAvailable = this.bind(raceMedia.isRaceVideoAvailable);
  readonly getRaceFinishPhoto = this.bind(raceMedia.getRaceFinishPhoto);
  readonly getAllRacesRunningPhotos = this.bind(raceMedia.getAllRacesRunningPhotos);
  readonly getVideoUrl = raceMedia.getVideoUrl;
  readonly getImageUrl = raceMedia.getImageUrl;

  // races that were run
  readonly getRaceHistoryInfo = this.bind(raceHistory.getRaceHistoryInfo);

  // speed maps and tipsters' articles
  readonly getSpeedArticle = this.bind(speedMaps.getSpeedArticle);
  readonly getRaceAnalyses = this.bind(raceAnalyses.getRaceAnalyses);

  // odds alert settings and tipster preferences
  readonly getOddSetting = this.bind(oddsSettings.getOddSetting);
  readonly getOddSettings = this.bind(oddsSettings.getOddSettings);
  readonly getOddsSetting = this.bind(oddsSettings.getOddsSetting);
  readonly getOvernightOddSettings = this.bind(oddsSettings.getOvernightOddSettings);
  readonly updateOddSettings = this.bind(oddsSettings.updateOddSettings);
  readonly getTipsterPreferences = this.bind(oddsSettings.getTipsterPreferences);

  // stored odds
  readonly getLastOdd = this.bind(oddsStorage.getLastOdd);
  readonly getLastOddByRaceNum = this.bind(oddsStorage.getLastOddByRaceNum);
  readonly saveLastOdds = this.bind(oddsStorage.saveLastOdds);
  readonly clearLastOdds = this.bind(oddsStorage.clearLastOdds);
  readonly clearLatestBasicOdds = this.bind(oddsStorage.clearLatestBasicOdds);
  readonly getOddHist = this.bind(oddsStorage.getOddHist);
  readonly updateToOddHist = this.bind(oddsStorage.updateToOddHist);
  readonly saveToOddHistByRace = this.bind(oddsStorage.saveToOddHistByRace);
  readonly saveDividendBroadCast = this.bind(oddsStorage.saveDividendBroadCast);
  readonly saveOverseasOdds = this.bind(oddsStorage.saveOverseasOdds);

  // odds
  readonly getOvernightQuinellaOddsTable = this.bind(odds.getOvernightQuinellaOddsTable);
  readonly getHotTrendQQPOdd = this.bind(odds.getHotTrendQQPOdd);
  readonly getPreRacePoolBetMoneyPerTimeStamp = this.bind(odds.getPreRacePoolBetMoneyPerTimeStamp);
  readonly getTotalHotMoney = this.bind(odds.getTotalHotMoney);
  readonly getOverseasOddsRacerInfo = this.bind(odds.getOverseasOddsRacerInfo);
  readonly getLatestOverseasScores = this.bind(odds.getLatestOverseasScores);
  readonly getMissingEntries = this.bind(odds.getMissingEntries);
  readonly groupEntries = odds.groupEntries;
  readonly findMissingHorseNum = odds.findMissingHorseNum;
  readonly convertHorseHexToDec = odds.convertHorseHexToDec;
  readonly getWinningOddsColour = odds.getWinningOddsColour;

  // finesse grades and messages
  readonly getAlertGrade = this.bind(finesse.getAlertGrade);
  readonly getFinesseNumOfItems = this.bind(finesse.getFinesseNumOfItems);
  readonly getRaceCardFinesseScores = this.bind(finesse.getRaceCardFinesseScores);
  readonly updateClientFinesse = this.bind(finesse.updateClientFinesse);
  readonly replaceFinesseAlertMsg = finesse.replaceFinesseAlertMsg;
  readonly replaceFinesseDetailMsg = finesse.replaceFinesseDetailMsg;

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

  /** The operation as the screens call it, without the connection. */
  private bind<A extends unknown[], R>(query: (db: Db, ...args: A) => R) {
    return (...args: A): R => query(this.sql, ...args);
  }

  private bindLocal<A extends unknown[], R>(query: (local: DbConnection['local'], ...args: A) => R) {
    return (...args: A): R => query(this.sql.local, ...args);
  }
}

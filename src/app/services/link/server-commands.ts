import { type OddSettings } from '#app/providers/data/user-data/queries/odds-settings';
import { LANG_ZH_TW } from '#app/util/constants/languages';
import { BINARY_ODDS_REQUEST_VERSION, VERSION } from '#app/util/constants/server-values';
import { ClientDbError } from '#app/util/enums/index';
import { BACKGROUND, SILENT, type Id } from './command-sender';
import { CommentCommands } from './comment-commands';

/**
 * The server commands by name, one line each. The socket and the REST road both offer them: what a command
 * sends stands here, its codes and payload keys in the table that the server reads too.
 */
export abstract class ServerCommands extends CommentCommands {
  // database sync and the user's change records

  getDBUpdates2(startId: Id, version: Id, _maxEnum?: number) {
    const param = { startId, version, device: this.device.platform };
    return this.ask('WS_GET_DB_TRANSACTION_LOGS_REQUEST2', param, BACKGROUND);
  }
  getDBUpdates(startId: Id, version: Id) {
    const param = { startId, version, device: this.device.platform };
    return this.ask('WS_GET_DB_TRANSACTION_LOGS_REQUEST', param, BACKGROUND);
  }
  getClientDB(startId: Id = 0) {
    return this.ask('WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST', { startId }, BACKGROUND);
  }
  getClientDB2(startId: Id = 0) {
    return this.ask('WS_GET_DB_PREDEFINED_LOGS_REQUEST', { startId }, BACKGROUND);
  }
  updateClientDB(DbLog: unknown[]) {
    return this.ask('WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST', { DbLog }, BACKGROUND);
  }
  getClientDBLastId() {
    return this.ask('WS_CODE_GET_CLIENT_DB_LAST_TRANSACTION_ID_REQUEST', {}, BACKGROUND);
  }
  getClientDBFirstId() {
    return this.ask('WS_CODE_GET_CLIENT_DB_FIRST_TRANSACTION_ID_REQUEST', {});
  }
  getRaceHorseAlert(raceId: Id, startIdx: Id | null = 0, isShowLoading = true) {
    return this.ask('WS_CODE_GET_RACE_HORSE_ALERT_RESPONSE', { raceId, startIdx }, [true, isShowLoading]);
  }
  hasNewRaceCard(raceDate: string) {
    return this.ask('WS_CODE_GET_NEW_RACE_CARD_BOOL', { raceDate }, SILENT);
  }

  // race day and odds

  getHorseRaceCards(langName: string, skipDetail: boolean) {
    return this.ask('WS_CODE_GET_RACE_DAY_INFO_REQUEST', { langName, skipDetail });
  }
  getFinalOdds(raceNum: number) {
    return this.ask('WS_CODE_BROADCAST_FINAL', { raceNum });
  }
  getCurrentOdds() {
    return this.ask('WS_CODE_GET_CURRENT_ODDS_REQUEST', {}, BACKGROUND);
  }
  getLastOddsChange(raceId: Id) {
    const param = { raceId, requestVersion: BINARY_ODDS_REQUEST_VERSION };
    return this.ask('WS_CODE_GET_LAST_ODDS_BINARY_REQUEST', param, SILENT);
  }
  getLastOddsChange2(raceId: Id) {
    return this.ask('WS_CODE_GET_LAST_ODDS_REQUEST', { raceId }, SILENT);
  }
  getBeforeTenMinOddsChange(raceId: Id) {
    return this.ask('WS_CODE_GET_BEFORE_TEN_MIN_ODDS_CHANGE_REQUEST', { raceId });
  }
  getOddsChangeRecords(raceId: Id, showLoading = false) {
    return this.ask('WS_CODE_GET_ODDS_CHANGE_RECORD_REQUEST', { raceId }, [true, showLoading]);
  }
  getBinaryOddsChangeRecords(raceId: Id, showLoading = false) {
    return this.ask('WS_CODE_GET_BINARY_ODDS_CHANGE_RECORD_REQUEST', { raceId }, [true, showLoading]);
  }
  getOverseasScore(raceTime: string) {
    return this.ask('WS_CODE_GET_OVERSEAS_SCORE', { raceTime });
  }
  sendOddsTrendError(str64: string) {
    return this.ask('WS_CODE_SEND_ODDS_TREND_ERROR', { name: str64 });
  }
  getOddsSetting() {
    return this.ask('WS_CODE_GET_ODDS_SETTING_REQUEST', {}, SILENT);
  }

  // articles and reactions

  /** Fetched ahead: nobody waits for them yet. */
  getAllArticleDetails(lang: string = LANG_ZH_TW) {
    return this.ask('WS_CODE_GET_ALL_ARTICLE_DETAILS_REQUEST', { lang }, SILENT);
  }
  getTipsterArticle(lang: string = LANG_ZH_TW) {
    return this.ask('WS_CODE_GET_TIPSTER_ARTICLE_REQUEST', { lang });
  }
  getBFTipsterArticle(lang: string = LANG_ZH_TW) {
    return this.ask('WS_CODE_GET_BF_TIPSTER_ARTICLE_REQUEST', { lang });
  }
  /** Its words are on screen already, so neither waiting nor failure may cover them. */
  getArticleDetails(tipsterId: Id, raceId: Id, lang: string = LANG_ZH_TW) {
    const param = { lang, userId: tipsterId, raceId };
    return this.ask('WS_CODE_GET_ARTICLE_DETAILS_REQUEST', param, SILENT);
  }
  getVideoAndArticle(lang: string = LANG_ZH_TW) {
    return this.ask('WS_CODE_GET_VIDEO_AND_ARTICLE_REQUEST', { lang });
  }
  getFBVideoInfo() {
    return this.ask('WS_CODE_FB_GET_VIDEO_INFO_REQUEST', {});
  }
  /** The section says by itself when it cannot be read. */
  getArticleReaction(raceHorseID: Id, lang: string = LANG_ZH_TW) {
    return this.ask('WS_CODE_GET_ARTICLE_REACTION_REQUEST', { raceHorseID, lang }, SILENT);
  }
  /** The counts are changes: 1 adds the user's reaction, -1 withdraws it, 0 leaves it. */
  setArticleReaction(likeCount: number, dislikeCount: number, raceHorseID: Id, tipsterID: Id) {
    const param = { likeCount, dislikeCount, raceHorseID, tipsterID };
    return this.ask('WS_CODE_SET_ARTICLE_REACTION_REQUEST', param);
  }

  // account, settings, notices, usage counts and voice memos

  /** The profile page says by itself what went wrong. */
  getHorseUserProfile() {
    return this.ask('WS_CODE_GET_USER_REQUEST', {}, SILENT);
  }
  updateHorseUserProfile(
    userId: Id,
    email?: string | null,
    realName?: string | null,
    password?: string | null,
    imageStr?: string | null,
    biographyDetail?: string | null,
    nickname?: string | null,
    hearType?: unknown,
    receivePromotion?: boolean,
    mobileNumber?: string | null,
  ) {
    const param = {
      ...given({ email }),
      ...given({ name: realName || null, password: password || null, image: imageStr || null }),
      ...given({ biographyDetail, nickname, hearType, mobileNumber }),
      receivePromotion,
      id: userId,
    };
    return this.ask('WS_CODE_UPDATE_USER_REQUEST', param, SILENT);
  }
  updateOddsPrevSetting(odd: Partial<OddSettings>) {
    const param = given({
      oddAlertPrevDesc: odd.OddDec,
      oddAlertPrevInc: odd.OddInc,
      oddAlertPrevWMaxDividend: odd.WMaxDividend,
      oddAlertPrevPMaxDividend: odd.PMaxDividend,
      oddAlertPrevQMaxDividend: odd.QMaxDividend,
      oddAlertPrevQpMaxDividend: odd.QpMaxDividend,
    });
    const texts = Object.entries(param).map(([name, value]) => [name, String(value)] as const);
    return this.ask('WS_CODE_UPDATE_USER_REQUEST', Object.fromEntries(texts.filter(([, text]) => text)));
  }
  /**
   * The settings object gets the user's id as its own field: callers keep it there. What was chosen holds on the device
   * already, so the screen neither waits for the server nor tells of it.
   */
  updateUserSetting(userId: Id, setting: Record<string, unknown>) {
    setting['id'] = userId;
    return this.ask('WS_CODE_UPDATE_NOTIFICATION_PREFERENCE_REQUEST', setting, SILENT);
  }
  updateHorseUserNotificationSetting(userId: Id, notifyRaceInfoSb?: boolean | null) {
    const param = { id: userId, ...given({ notifyRaceInfoSb }) };
    return this.ask('WS_CODE_UPDATE_NOTIFICATION_PREFERENCE_REQUEST', param);
  }
  regNotification(
    device: string,
    sysVersion: string,
    deviceModel: string,
    deviceUniqueId: string,
    deviceName: string,
    token: string,
  ) {
    const appVersion = VERSION.replaceAll('.', '');
    const param = { device, sysVersion, deviceModel, deviceUniqueId, deviceName, token, appVersion };
    return this.ask('WS_CODE_REG_NOTIFICATION_REQUEST', param, SILENT);
  }
  deactivateAccount(userProfile: unknown) {
    return this.ask('WS_CODE_DISABLE_ACCOUNT_REQUEST', { UserProfile: userProfile }, SILENT);
  }
  logLiveStreaming() {
    return this.ask('WS_CODE_LOG_LIVE_STREAMING_REQUEST', {}, SILENT);
  }
  sendLogViewCount(raceDate: string, raceId: Id) {
    return this.ask('WS_CODE_SEND_VIEW_COUNT_REQUEST', { name: raceDate, nickname: raceId }, SILENT);
  }
  sendLogStickerViewCount(stickerType: string) {
    return this.ask('WS_CODE_SEND_STICKER_VIEW_COUNT_REQUEST', { nickname: stickerType }, BACKGROUND);
  }
  /** The editor tells what became of a note with its memo. */
  uploadGeneralNotesRecording(recordingData: string, nickname: string) {
    const param = { name: recordingData, nickname };
    return this.ask('WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST', param, SILENT);
  }
  deleteGeneralNotesRecording(nickname: string) {
    return this.ask('WS_CODE_DELETE_GENERALNOTES_RECORDING_REQUEST', { name: null, nickname }, SILENT);
  }

  /** Sends one line of the system log to the server. */
  protected reportLine(id: number, query: string) {
    return this.ask('WS_CODE_REPORT_CLIENT_DB_ERROR_REQUEST', { DbLog: [{ id, query }] }, BACKGROUND);
  }
}

/** Text of a log line, with the kind in front. */
export function logLine(message: string, kind?: number): string {
  if (kind === ClientDbError.RuntimeError) return `[RuntimeError] ${message}`;
  return kind === ClientDbError.DebugInfo ? `[DebugInfo] ${message}` : message;
}

/** Only the fields that hold a value. */
function given(fields: Record<string, unknown>): Record<string, unknown> {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value != null));
}

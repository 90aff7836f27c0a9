/**
 * The server commands: each stands here once, and the socket, the REST door and the server all read
 * this table. A command travels as { clientEvent: { command, seq, reqId, [requestKey]: parameters } }
 * and comes back as { clientEvent: { command, reqId, [replyKey]: CommandReply } }.
 */

/** Request code name, reply code name, request code (the reply's is the next number), request key, reply key. */
const COMMANDS = [
  // database sync and the user's change records
  [
    'WS_GET_DB_TRANSACTION_LOGS_REQUEST',
    'WS_GET_DB_TRANSACTION_LOGS_RESPONSE',
    1100,
    'DbLogIndex',
    'DbLogPage',
  ],
  [
    'WS_GET_DB_TRANSACTION_LOGS_REQUEST2',
    'WS_GET_DB_TRANSACTION_LOGS_RESPONSE2',
    1102,
    'DbLogIndex',
    'DbLogPage',
  ],
  [
    'WS_GET_DB_PREDEFINED_LOGS_REQUEST',
    'WS_GET_DB_PREDEFINED_LOGS_RESPONSE',
    1104,
    'ClientDbLogIndex',
    'ClientDbLogPage',
  ],
  [
    'WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST',
    'WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_RESPONSE',
    1106,
    'ClientDbLogIndex',
    'ClientDbLogPage',
  ],
  [
    'WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST',
    'WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_RESPONSE',
    1108,
    'ClientDbLogs',
    'ClientDbLogsResult',
  ],
  [
    'WS_CODE_GET_CLIENT_DB_LAST_TRANSACTION_ID_REQUEST',
    'WS_CODE_GET_CLIENT_DB_LAST_TRANSACTION_ID_RESPONSE',
    1110,
    'ClientDbLogIndex',
    'ClientDbLogId',
  ],
  [
    'WS_CODE_GET_CLIENT_DB_FIRST_TRANSACTION_ID_REQUEST',
    'WS_CODE_GET_CLIENT_DB_FIRST_TRANSACTION_ID_RESPONSE',
    1112,
    'ClientDbLogIndex',
    'ClientDbLogId',
  ],
  // The two names of this pair stand the wrong way round, and both sides rely on it: RESPONSE is sent, REQUEST comes back.
  [
    'WS_CODE_GET_RACE_HORSE_ALERT_RESPONSE',
    'WS_CODE_GET_RACE_HORSE_ALERT_REQUEST',
    1114,
    'RaceHorseAlert',
    'RaceHorseAlertPage',
  ],
  [
    'WS_CODE_GET_NEW_RACE_CARD_BOOL',
    'WS_CODE_GET_NEW_RACE_CARD_BOOL_RESPONSE',
    1116,
    'RaceCard',
    'RaceCardResult',
  ],
  [
    'WS_CODE_REPORT_CLIENT_DB_ERROR_REQUEST',
    'WS_CODE_REPORT_CLIENT_DB_ERROR_RESPONSE',
    1118,
    'ClientDbError',
    'ClientDbErrorResult',
  ],

  // race day and odds
  ['WS_CODE_GET_RACE_DAY_INFO_REQUEST', 'WS_CODE_GET_RACE_DAY_INFO_RESPONSE', 1200, 'RaceDay', 'RaceDayInfo'],
  ['WS_CODE_GET_CURRENT_ODDS_REQUEST', 'WS_CODE_GET_CURRENT_ODDS_RESPONSE', 1202, 'Odds', 'OddsResult'],
  ['WS_CODE_GET_LAST_ODDS_REQUEST', 'WS_CODE_GET_LAST_ODDS_RESPONSE', 1204, 'Odds', 'OddsResult'],
  [
    'WS_CODE_GET_LAST_ODDS_BINARY_REQUEST',
    'WS_CODE_GET_LAST_ODDS_BINARY_RESPONSE',
    1206,
    'Odds',
    'OddsResult',
  ],
  [
    'WS_CODE_GET_BEFORE_TEN_MIN_ODDS_CHANGE_REQUEST',
    'WS_CODE_GET_BEFORE_TEN_MIN_ODDS_CHANGE_RESPONSE',
    1208,
    'Odds',
    'OddsResult',
  ],
  [
    'WS_CODE_GET_ODDS_CHANGE_RECORD_REQUEST',
    'WS_CODE_GET_ODDS_CHANGE_RECORD_RESPONSE',
    1210,
    'Odds',
    'OddsResult',
  ],
  [
    'WS_CODE_GET_BINARY_ODDS_CHANGE_RECORD_REQUEST',
    'WS_CODE_GET_BINARY_ODDS_CHANGE_RECORD_RESPONSE',
    1212,
    'Odds',
    'OddsResult',
  ],
  ['WS_CODE_GET_OVERSEAS_SCORE', 'WS_CODE_GET_OVERSEAS_SCORE_RESPONSE', 1214, 'RaceCard', 'OverseasScore'],
  [
    'WS_CODE_SEND_ODDS_TREND_ERROR',
    'WS_CODE_SEND_ODDS_TREND_ERROR_RES',
    1216,
    'UserProfile',
    'UserProfileResult',
  ],
  [
    'WS_CODE_GET_ODDS_SETTING_REQUEST',
    'WS_CODE_GET_ODDS_SETTING_RESPONSE',
    1218,
    'OddsSetting',
    'OddsSettingResult',
  ],

  // articles and reactions
  [
    'WS_CODE_GET_ALL_ARTICLE_DETAILS_REQUEST',
    'WS_CODE_GET_ALL_ARTICLE_DETAILS_RESPONSE',
    1300,
    'Article',
    'ArticleResult',
  ],
  [
    'WS_CODE_GET_TIPSTER_ARTICLE_REQUEST',
    'WS_CODE_GET_TIPSTER_ARTICLE_RESPONSE',
    1302,
    'Article',
    'ArticleResult',
  ],
  [
    'WS_CODE_GET_BF_TIPSTER_ARTICLE_REQUEST',
    'WS_CODE_GET_BF_TIPSTER_ARTICLE_RESPONSE',
    1304,
    'Article',
    'ArticleResult',
  ],
  [
    'WS_CODE_GET_ARTICLE_DETAILS_REQUEST',
    'WS_CODE_GET_ARTICLE_DETAILS_RESPONSE',
    1306,
    'Article',
    'ArticleResult',
  ],
  [
    'WS_CODE_GET_VIDEO_AND_ARTICLE_REQUEST',
    'WS_CODE_GET_VIDEO_AND_ARTICLE_RESPONSE',
    1308,
    'Article',
    'ArticleResult',
  ],
  ['WS_CODE_FB_GET_VIDEO_INFO_REQUEST', 'WS_CODE_FB_GET_VIDEO_INFO_RESPONSE', 1310, 'Video', 'VideoResult'],
  [
    'WS_CODE_GET_ARTICLE_REACTION_REQUEST',
    'WS_CODE_GET_ARTICLE_REACTION_RESPONSE',
    1312,
    'ArticleReaction',
    'ArticleReactionResult',
  ],
  [
    'WS_CODE_SET_ARTICLE_REACTION_REQUEST',
    'WS_CODE_SET_ARTICLE_REACTION_RESPONSE',
    1314,
    'ArticleReaction',
    'ArticleReactionResult',
  ],

  // comments
  ['WS_CODE_ADD_FB_COMMENT_REQUEST', 'WS_CODE_ADD_FB_COMMENT_RESPONSE', 1400, 'Comment', 'CommentResult'],
  ['WS_CODE_GET_FB_COMMENT_REQUEST', 'WS_CODE_GET_FB_COMMENT_RESPONSE', 1402, 'Comment', 'CommentResult'],
  ['WS_CODE_BLOCK_FB_COMMENT_REQUEST', 'WS_CODE_BLOCK_FB_COMMENT_RESPONSE', 1404, 'Comment', 'CommentResult'],
  [
    'WS_CODE_ADD_FB_TIPS_COMMENT_REQUEST',
    'WS_CODE_ADD_FB_TIPS_COMMENT_RESPONSE',
    1406,
    'Comment',
    'CommentResult',
  ],
  [
    'WS_CODE_GET_FB_TIPS_COMMENT_REQUEST',
    'WS_CODE_GET_FB_TIPS_COMMENT_RESPONSE',
    1408,
    'Comment',
    'CommentResult',
  ],
  ['WS_CODE_ADD_RACE_COMMENT_REQUEST', 'WS_CODE_ADD_RACE_COMMENT_RESPONSE', 1410, 'Comment', 'CommentResult'],
  ['WS_CODE_GET_RACE_COMMENT_REQUEST', 'WS_CODE_GET_RACE_COMMENT_RESPONSE', 1412, 'Comment', 'CommentResult'],
  [
    'WS_CODE_BLOCK_RACE_COMMENT_REQUEST',
    'WS_CODE_BLOCK_RACE_COMMENT_RESPONSE',
    1414,
    'Comment',
    'CommentResult',
  ],
  [
    'WS_CODE_GET_ADD_TIPS_COMMENT_REQUEST',
    'WS_CODE_GET_ADD_TIPS_COMMENT_RESPONSE',
    1416,
    'Comment',
    'CommentResult',
  ],
  [
    'WS_CODE_GET_GET_TIPS_COMMENT_REQUEST',
    'WS_CODE_GET_GET_TIPS_COMMENT_RESPONSE',
    1418,
    'Comment',
    'CommentResult',
  ],

  // account, settings, notices, counts and voice memos
  ['WS_CODE_GET_USER_REQUEST', 'WS_CODE_GET_USER_RESPONSE', 1500, 'UserProfile', 'UserProfileResult'],
  ['WS_CODE_UPDATE_USER_REQUEST', 'WS_CODE_UPDATE_USER_RESPONSE', 1502, 'UserProfile', 'UserProfileResult'],
  [
    'WS_CODE_UPDATE_NOTIFICATION_PREFERENCE_REQUEST',
    'WS_CODE_UPDATE_NOTIFICATION_PREFERENCE_RESPONSE',
    1504,
    'UserSetting',
    'UserSettingResult',
  ],
  [
    'WS_CODE_REG_NOTIFICATION_REQUEST',
    'WS_CODE_REG_NOTIFICATION_RESPONSE',
    1506,
    'Notification',
    'NotificationResult',
  ],
  ['WS_CODE_DISABLE_ACCOUNT_REQUEST', 'WS_CODE_DISABLE_ACCOUNT_RESPONSE', 1508, 'Account', 'AccountResult'],
  [
    'WS_CODE_LOG_LIVE_STREAMING_REQUEST',
    'WS_CODE_LOG_LIVE_STREAMING_RESPONSE',
    1510,
    'ViewCount',
    'ViewCountResult',
  ],
  [
    'WS_CODE_SEND_VIEW_COUNT_REQUEST',
    'WS_CODE_SEND_VIEW_COUNT_RESPONSE',
    1512,
    'ViewCount',
    'ViewCountResult',
  ],
  [
    'WS_CODE_SEND_STICKER_VIEW_COUNT_REQUEST',
    'WS_CODE_SEND_STICKER_VIEW_COUNT_RESPONSE',
    1514,
    'ViewCount',
    'ViewCountResult',
  ],
  [
    'WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST',
    'WS_CODE_UPLOAD_GENERALNOTES_RECORDING_RESPONSE',
    1516,
    'Recording',
    'RecordingResult',
  ],
  [
    'WS_CODE_DELETE_GENERALNOTES_RECORDING_REQUEST',
    'WS_CODE_DELETE_GENERALNOTES_RECORDING_RESPONSE',
    1518,
    'Recording',
    'RecordingResult',
  ],
  ['WS_CODE_PING_REQUEST', 'WS_CODE_PING_RESPONSE', 1520, 'Ping', 'PingResult'],
] as const;

/** Codes with one number and one key: what the server says unasked, and the requests of the account calls. */
const SINGLE_CODES = [
  // Refuses one request: the signed-in user may not do that.
  ['WS_CODE_ACCESS_DENIED', 1000, 'AccessDenied'],
  // Ends the sign-in: the account was signed in on another device, or its password or state changed.
  ['WS_CODE_FORCE_LOGOUT', 1001, 'ForceLogout'],
  ['WS_CODE_BROADCAST_FINAL', 1002, 'RaceCard'],
  ['WS_CODE_BROADCAST_ODDS_CHANGE_BINARY', 1003, 'OddsFrame'],
  ['WS_CODE_BROADCAST_ODDS_CHANGE_POPOVER_UPDATE', 1004, 'OddsPopover'],
  ['WS_CODE_BROADCAST_SERVER_NOTIFICATION', 1005, 'ServerNotification'],
  ['WS_CODE_BROADCAST_RADIO', 1006, 'Radio'],
  // Holds nothing: the app asks for its notices again.
  ['WS_CODE_BROADCAST_NEW_NOTICE', 1007, 'NewNotice'],
  // Holds nothing: the change log has a withdrawal or a reserve that came in.
  ['WS_CODE_BROADCAST_RUNNERS_CHANGED', 1008, 'RunnersChanged'],
  ['WS_CODE_CHECK_PHONE_AVAILABILITY', 1600, 'UserProfile'],
  ['WS_CODE_GET_ACTIVATION_CODE_REQUEST', 1601, 'Activation'],
  ['WS_CODE_VERIFY_ACTIVATION_CODE_REQUEST', 1602, 'Activation'],
  ['WS_CODE_RESET_USER_PASSWORD_REQUEST', 1603, 'UserProfile'],
  ['WS_CODE_CREATE_ACCOUNT_REQUEST', 1604, 'UserProfile'],
  ['WS_CODE_SET_USER_PASSWORD_REQUEST', 1605, 'UserProfile'],
] as const;

type SingleCodes = { [C in (typeof SINGLE_CODES)[number] as C[0]]: C[1] };

export type CodeName =
  (typeof COMMANDS)[number][0] | (typeof COMMANDS)[number][1] | (typeof SINGLE_CODES)[number][0];

/** Number of each code by its name. */
export const CODES = Object.fromEntries([
  ...COMMANDS.flatMap(([request, reply, code]) => [[request, code] as const, [reply, code + 1] as const]),
  ...SINGLE_CODES.map(([name, code]) => [name, code] as const),
]) as Readonly<Record<CodeName, number> & SingleCodes>;

/** Name of the payload field that goes with each code. */
export const WS_CODES_KEY_MAP: Readonly<Record<number, string>> = Object.fromEntries([
  ...COMMANDS.flatMap(([, , code, requestKey, replyKey]) => [
    [code, requestKey] as const,
    [code + 1, replyKey] as const,
  ]),
  ...SINGLE_CODES.map(([, code, key]) => [code, key] as const),
]);

const REPLY_CODES: Readonly<Record<number, number>> = Object.fromEntries([
  ...COMMANDS.map(([, , code]) => [code, code + 1] as const),
  [CODES.WS_CODE_BROADCAST_FINAL, CODES.WS_CODE_BROADCAST_FINAL] as const,
]);

/** Code under which a request is answered; nothing when the number is no command. */
export function replyCodeOf(requestCode: number): number | undefined {
  return REPLY_CODES[requestCode];
}

/** Payload of every reply, over the socket and over REST. */
export interface CommandReply {
  result: boolean;
  /** The server's error code, also the translation key of its message. */
  code?: string | null;
  returnInfo?: string | null;
  /** Command-specific data as JSON text. */
  returnInfoJson?: string | null;
  [field: string]: unknown;
}

/** Codes that any command may be refused with; each is also the key of its text. */
export const SERVER_ERRORS = {
  requestInvalid: '400001',
  /** Travels as `Error` of the reply event, since an unknown command has no payload key. */
  commandUnknown: '400002',
  notFound: '400003',
  /** The fault is the server's; sending the same again may help. */
  failed: '400004',
} as const;

export interface ClientEvent {
  command: number;
  seq?: number;
  reqId?: number;
  Error?: unknown;
  [payloadKey: string]: unknown;
}

export interface EventEnvelope {
  clientEvent: ClientEvent;
}

/** Headers that carry the sign-in with every REST command and download. */
export const USER_ID_HEADER = 'x-user-id';
export const WEB_SECRET_HEADER = 'x-web-secret';
/**
 * Path of the REST door under the base address that the sign-in reply gives: POST the request envelope with
 * the two headers, get the reply envelope that the socket would have sent. An ended sign-in gives status 401
 * and WS_CODE_FORCE_LOGOUT, a refused request 403 and WS_CODE_ACCESS_DENIED.
 */
export const REST_COMMAND_PATH = '/rest/command';
/** The same as a form of three texts: "userId", "webSecret" and "postJson", which holds the request envelope. */
export const FORM_COMMAND_PATH = '/rest/service/websocketReq';

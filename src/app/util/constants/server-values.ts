export { CODES, WS_CODES_KEY_MAP } from '#protocol/commands';
export { NOTIFICATION_TYPES } from '#protocol/notices';
export { ODDS_FRAME_VERSION as BINARY_ODDS_REQUEST_VERSION } from '#protocol/odds-frames';
export {
  CLOUD_DATA_FREQUENT_DATA_POOLTYPE,
  CLOUD_DATA_REALTIME_DATA_START,
  CLOUD_DATA_REGULAR_DATA_POOLTYPE,
} from '#protocol/odds-marks';
export { ClientDbLogsPredefinedSQLs } from '#protocol/statements';

/** The app's own version. The socket's address carries it, so the server knows which app speaks to it. */
export { version as VERSION } from '../../../../package.json';

// Errors that the link raises itself. Each is also the translation key of its message.
export const CLIENT_ERROR_CODE_WEB_SOCKET_URL_INVALID = 'clientErrorWebSocketUrlInvalid';
export const CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY = 'clientErrorWebSocketNotReady';
export const CLIENT_ERROR_CODE_INVALID_RESPONSE = 'clientErrorInvalidResponse';
export const CLIENT_ERROR_CODE_ACCESS_DENIED = 'clientErrorAccessDenied';
export const CLIENT_ERROR_CODE_INVALID_MAPPING = 'clientErrorInvalidMapping';

// Ids of system log lines. Release information is always reported to the server.
export const RELEASE_DEBUG_ERROR_CODE = -88;
export const BROADCAST_REFRESH = -20;
export const BROADCAST_ERROR_CODE = -21;

// Parts of SQLite's messages: a column or table that is there already counts as applied.
export const ERR_DUPLICATED_COLUMN = 'duplicate column name';
export const ERR_TBL_EXISTS_REGEX = /table .+ already exists/i;

// Marks of a failed download. The one found is also the translation key of the alert's header.
export const ERR_ENOSPC = 'ENOSPC';
export const ERR_UNZIP = 'ERR_UNZIP';

export const BROADCAST_CONFIG_FONT_AWESOME_VERSION = '6.5.1';

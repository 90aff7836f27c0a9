// Names of rows that outlive the app: the user's client parameters travel to other devices, the others stay in
// the databases on this one. None may ever change.

// client parameters
export const STORAGE_KEY_AUTO_START = 'auto-start';
export const STORAGE_KEY_AUTHORITY_PROGRAM_PLAYED = 'authority-program-played';
export const STORAGE_KEY_MIGRATE_USER_NOTE = 'migrate-user-note';
export const CLIENT_PARAM_NAME_ALERT_GROUP_ORDER = 'alert-group-order';
/** Groups of `ClientAlertGroup` by number, first shown first. */
export const CLIENT_PARAM_VALUE_DEFAULT_ALERT_GROUP_ORDER = '0,1,2,3,4,5';
/** "true" or "false": the final odds of a race come up when it starts, and the device vibrates with a sharp move. */
export const CLIENT_PARAM_ODD_ALERT_FINAL = 'odd-alert-final';
export const CLIENT_PARAM_ODD_ALERT_VIBRATION = 'odd-alert-vibration';
export const PARAM_HORSE_FORM_RECORD_VIEW_MODE = 'horse-form-record-view-mode';
export const PARAM_STATS_TABLES_ORDER = 'stats-tables-order';
export const PARAM_STATS_HIDDEN_TABLES = 'stats-hidden-tables';

// rows of the racing database's Param table
export const PARAM_NAME_CLIENT_DB_LOG_MAX_ID = 'ClientDbLog.MaxID';
export const PARAM_NAME_CLIENT_FORCE_UPDATE_VERSION = 'ClientDbLog.ForceUpdateVersion';
export const PARAM_NAME_CLIENT_LAST_ID = 'ClientDbRecord.LastID';
export const PARAM_NAME_CLIENT_ZIP_LAST_ID = 'ClientDbRecord.ZipLastID';
/** "1" while all the trackwork that came as text is in the file. */
export const PARAM_NAME_TRACKWORK_EXTRACTED = 'Trackwork.Extracted';

// row of the per-user local database's LocalParam table
export const PARAM_NAME_LOCAL_LAST_USER_ID = 'LastUserID';

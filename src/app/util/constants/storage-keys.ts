// Keys of the device's key-value store. Stored data is found by these texts, so none may ever change.

// signed-in user and server
export const STORAGE_KEY_USER_ID = 'user-id';
/**
 * A text is its constant's name without STORAGE_KEY_, in lower case and with hyphens: WEB_SECRET
 * gives 'web-secret'. The test in enums.spec.ts fails when two of these constants share a text,
 * since each would overwrite the other's value.
 */
export const STORAGE_KEY_WEB_SECRET = 'web-secret';
export const STORAGE_KEY_WEB_SOCKET_URL = 'web-socket-url';
/**
 * The socket address and this one are separate entries. Writing one leaves the other at its
 * earlier value, so a change of server has to cover both.
 */
export const STORAGE_KEY_REST_SERVICE_URL = 'rest-service-url';
export const STORAGE_KEY_CHOSEN_SERVER = 'chosen-server';
export const STORAGE_KEY_ENABLE_LOGGING = 'enable-logging';

// phone sign-in
export const STORAGE_KEY_PHONELOGIN_PHONENUMBER = 'phonelogin-phonenumber';
export const STORAGE_KEY_PHONELOGIN_PASSWORD = 'phonelogin-password';
export const STORAGE_KEY_SENT_CODE = 'sent-code';

// language
export const STORAGE_KEY_LANG = 'lang';

// display
export const STORAGE_KEY_DISPLAY_TEXT_ZOOM = 'display-text-zoom';
export const STORAGE_KEY_SHOW_NAVBAR = 'show-navbar';
/**
 * The flags of the single buttons have the names given as Key in FooterShortcutButtonData, so
 * those names are stored data as well and have to stay.
 */
export const STORAGE_KEY_SHOW_FOOTER_SHORTCUTS = 'show-footer-shortcuts';
export const STORAGE_KEY_TRAD_HORSE_PLACE_DISPLAY = 'trad-horse-place-display';
export const STORAGE_KEY_ORIENTATION_CONFIG = 'orientation-config';
/** The member whose choices the server has not heard of yet. */
export const STORAGE_KEY_UNSENT_SETTINGS = 'unsent-settings';
export const STORAGE_KEY_LAST_WINDOW_SIZE_STATE = 'last-window-size-state';

// screen state
export const STORAGE_KEY_NEW_HORSE_SORTING = 'new-horse-sorting';
export const STORAGE_KEY_RECENT_HORSE_DETAIL_TAB = 'recent-horse-detail-tab';
export const STORAGE_KEY_LAST_MEETING = 'last-meeting';
/**
 * The hyphen after 'race-card' matters to a search by prefix: without it, 'race-cards', an entry
 * of the race day data, would match too.
 */
export const STORAGE_KEY_RACE_CARD_VIEW_MODE = 'race-card-view-mode';
export const STORAGE_KEY_RACE_CARD_HORSES_EXPANDED = 'race-card-horses-expanded';
/** The day of the meeting whose results the user does not want to see yet. */
export const STORAGE_KEY_RACE_CARD_RESULTS_HIDDEN = 'race-card-results-hidden';
export const STORAGE_KEY_RACE_CARD_SHOW_HIDE_STATS = 'race-card-show-hide-stats';
export const STORAGE_KEY_RACE_CARD_SHOW_HIDE_TIPS = 'race-card-show-hide-tips';
export const STORAGE_KEY_SEEN_ARTICLES = 'seen-articles';
export const STORAGE_KEY_ODDS_FORECAST_EXPANDED = 'odds-forecast-expanded';
/**
 * Eight sort orders follow, one entry for each statistic, so that sorting one table leaves the
 * others as they were. A shared key would carry an order over to a table that may not have that
 * column.
 */
export const STORAGE_KEY_STAT_HORSE_RATING_SORT_BY = 'stat-horse-rating-sort-by';
export const STORAGE_KEY_STAT_SAME_DISTANCE_SORT_BY = 'stat-same-distance-sort-by';
export const STORAGE_KEY_STAT_DRAW_SORT_BY = 'stat-draw-sort-by';
export const STORAGE_KEY_STAT_JOCKEY_DRAW_SORT_BY = 'stat-jockey-draw-sort-by';
export const STORAGE_KEY_STAT_JOCKEY_HORSE_SORT_BY = 'stat-jockey-horse-sort-by';
export const STORAGE_KEY_STAT_JOCKEY_TRAINER_SORT_BY = 'stat-jockey-trainer-sort-by';
export const STORAGE_KEY_STAT_JOCKEY_PAIRS_SORT_BY = 'stat-jockey-pairs-sort-by';
export const STORAGE_KEY_STAT_TRAINER_PAIRS_SORT_BY = 'stat-trainer-pairs-sort-by';

// notices and consents
export const STORAGE_KEY_DISCLAIMER = 'disclaimer';
export const STORAGE_KEY_COPYRIGHT_NOTICE = 'copyright-notice';
export const STORAGE_KEY_RECOMMENDED_MOUSE_TRACKPAD = 'recommended-mouse-trackpad';
export const STORAGE_KEY_PATENT_MESSAGE_SHOWN = 'patent-message-shown';
export const STORAGE_KEY_PATENT_MESSAGE_ODDS_SHOWN = 'patent-message-odds-shown';
export const STORAGE_KEY_USED_FEATURES = 'used-features';
/**
 * When a key is retired, its entry stays on the devices that wrote it. A new key must not take
 * over such a text, or it would read the old value as its own.
 */
export const STORAGE_KEY_LAST_NEW_RACE_CARD_PROMPT_SHOWN = 'last-new-race-card-prompt-shown';
/** A member has been at the races on this device. */
export const STORAGE_KEY_HAS_HAD_MEMBER = 'has-had-member';
export const STORAGE_KEY_ALLOW_NOTIFICATION = 'allow-notification';
/**
 * The digit is part of the text. The five run from 0 to 4, and a further one needs its own
 * constant to come under the test for equal texts.
 */
export const STORAGE_KEY_HIDE_NOTIFICATION_0 = 'hide-notification-0';
export const STORAGE_KEY_HIDE_NOTIFICATION_1 = 'hide-notification-1';
export const STORAGE_KEY_HIDE_NOTIFICATION_2 = 'hide-notification-2';
export const STORAGE_KEY_HIDE_NOTIFICATION_3 = 'hide-notification-3';
export const STORAGE_KEY_HIDE_NOTIFICATION_4 = 'hide-notification-4';
export const STORAGE_KEY_NOTIFICATION_INBOX = 'notification-inbox';
export const STORAGE_KEY_NOTIFICATION_UNREAD = 'notification-unread';

// sync and user database
export const STORAGE_KEY_CLIENT_DB_LOG_MAX_ID = 'client-db-log-max-id';
export const STORAGE_KEY_CLIENT_FORCE_UPDATE_VERSION = 'client-force-update-version';
export const STORAGE_KEY_CLIENT_RECORDS_LAST_SEND_ID = 'client-records-last-send-id';
export const STORAGE_KEY_USER_DATA_READY = 'user-data-ready';
/** The member whose account is closed, until nothing of theirs is left on this device. */
export const STORAGE_KEY_CLOSED_ACCOUNT = 'closed-account';
/** Set from the first step of a sign-out to its last, so that one cut short ends with the next start. */
export const STORAGE_KEY_SIGNING_OUT = 'signing-out';
/**
 * Here 'clientdb' is one word, while 'client-db-log-max-id' above has a hyphen in it. The spelling
 * decides which entry is found, so the two must not be brought into line.
 */
export const STORAGE_KEY_CLIENTDB_LAST_UPLOAD_ID = 'clientdb-last-upload-id';
export const STORAGE_KEY_SB_MAX_LOG_ID = 'sb-max-log-id';
/**
 * Stored rather than held in memory, so a pause that is not lifted is still there after a restart.
 */
export const STORAGE_KEY_PAUSE_DB_SYNC = 'pause-db-sync';
export const STORAGE_KEY_LAST_RECORDS_SENT = 'last-records-sent';
export const STORAGE_KEY_LAST_UPDATE_TIME = 'last-update-time';
export const STORAGE_KEY_LAST_CLEAR_ERROR_LOG = 'last-clear-error-log';

// race day data
export const STORAGE_KEY_RACE_CARDS = 'race-cards';
export const STORAGE_KEY_LAST_ODDS_UPDATE = 'last-odds-update';
/**
 * Pinned by a test in enums.spec.ts: changing the text would leave the earlier time stamp unread
 * on a device that has one.
 */
export const STORAGE_KEY_SPEEDMAP_LAST_DOWNLOAD_TIMESTAMP = 'speedmap-last-download-timestamp';
export const STORAGE_KEY_LOADED_TRACKWORK = 'loaded-trackwork';
export const STORAGE_KEY_EXTRACT_TRACKWORK_IS_START_EXTRACTION = 'extract-trackwork-is-start-extraction';
export const STORAGE_KEY_TRACKWORK_KINDS = 'trackwork-kinds';

// auto navigation
export const STORAGE_KEY_SHOW_AUTO_NAVIGATION = 'show-auto-navigation';
export const STORAGE_KEY_AUTOMATION_TYPE = 'automation-type';
export const STORAGE_KEY_AUTOMATION_TIME_INTERVAL = 'automation-time-interval';
/**
 * An index has a meaning only together with its list: once pages are removed or reordered, the
 * same number points to another page.
 */
export const STORAGE_KEY_AUTOMATION_CURRENT_PAGE_IDX = 'automation-current-page-idx';
export const STORAGE_KEY_AUTOMATION_CURRENT_RACE = 'automation-current-race';
export const STORAGE_KEY_AUTOMATION_FEATURES = 'automation-features';
export const STORAGE_KEY_AUTOMATION_PAGES = 'automation-pages';
/**
 * The tab lists have one key for each name in AutomationSettingPages, in the same order: RaceCard,
 * Horse, Odds, JTCombo. A further page there needs a further key here.
 */
export const STORAGE_KEY_AUTOMATION_RACECARD_TABS = 'automation-racecard-tabs';
export const STORAGE_KEY_AUTOMATION_HORSE_TABS = 'automation-horse-tabs';
export const STORAGE_KEY_AUTOMATION_ODDS_TABS = 'automation-odds-tabs';
export const STORAGE_KEY_AUTOMATION_JTCOMBO_TABS = 'automation-jtcombo-tabs';

// statistics filters
export const STORAGE_KEY_GOING_FIRM_LOCAL_FILTER = 'going-firm-local-filter';
export const STORAGE_KEY_GOING_FIRM_OVERSEAS_FILTER = 'going-firm-overseas-filter';
export const STORAGE_KEY_GOING_YIELDING_LOCAL_FILTER = 'going-yielding-local-filter';
export const STORAGE_KEY_GOING_YIELDING_OVERSEAS_FILTER = 'going-yielding-overseas-filter';
export const STORAGE_KEY_QUINELLA_JOCKEY_COMBO_CURRENT_SEASON_FILTER =
  'quinella-jockey-combo-current-season-filter';
/**
 * The current and the previous season have an entry each, so both, either or neither can be
 * chosen.
 */
export const STORAGE_KEY_QUINELLA_JOCKEY_COMBO_PREVIOUS_SEASON_FILTER =
  'quinella-jockey-combo-previous-season-filter';
export const STORAGE_KEY_QUINELLA_TRAINER_COMBO_CURRENT_SEASON_FILTER =
  'quinella-trainer-combo-current-season-filter';
export const STORAGE_KEY_QUINELLA_TRAINER_COMBO_PREVIOUS_SEASON_FILTER =
  'quinella-trainer-combo-previous-season-filter';
/**
 * Only the JT combo has this third filter beside the two seasons; the jockey and trainer combos
 * have none.
 */
export const STORAGE_KEY_QUINELLA_JT_COMBO_300_RACES_FILTER = 'quinella-jt-combo-300-races-filter';
export const STORAGE_KEY_QUINELLA_JT_COMBO_CURRENT_SEASON_FILTER = 'quinella-jt-combo-current-season-filter';
export const STORAGE_KEY_QUINELLA_JT_COMBO_PREVIOUS_SEASON_FILTER =
  'quinella-jt-combo-previous-season-filter';

// broadcast and media
export const STORAGE_KEY_CACHED_BROADCAST_CONTENT = 'cached-broadcast-content';
/**
 * Content and time of request are two entries, so one can be there without the other, and a reader
 * has to cope with either missing.
 */
export const STORAGE_KEY_CACHED_BROADCAST_LAST_REQUEST_TIMESTAMP = 'cached-broadcast-last-request-timestamp';
/** That the member has chosen; empty before. */
export const STORAGE_KEY_NICKNAME = 'nickname';
export const STORAGE_KEY_CACHED_BROADCAST_URL = 'cached-broadcast-url';
export const STORAGE_KEY_CACHED_BROADCAST_DATE_HIGHLIGHT = 'cached-broadcast-date-highlight';
export const STORAGE_KEY_VIDEO_TIPSTER = 'video-tipster';

// device modes
export const STORAGE_KEY_ALLOW_SLEEP = 'allow-sleep';
export const STORAGE_KEY_ENABLED_SECRET_MODE = 'enabled-secret-mode';
export const STORAGE_KEY_ENABLE_FLARE_DATA_DEBUG = 'enable-flare-data-debug';

/** Where the people behind the installation are reached. */
export const STORAGE_KEY_CONTACTS = 'contacts';

// stickers
export const STORAGE_KEY_STICKER_WHATSAPP_LOGGED = 'sticker-whatsapp-logged';
/**
 * The endings follow the names in SocialMediaStickerType; the number that the server uses for an
 * app is not part of the text.
 */
export const STORAGE_KEY_STICKER_TELEGRAM_LOGGED = 'sticker-telegram-logged';
export const STORAGE_KEY_STICKER_SIGNAL_LOGGED = 'sticker-signal-logged';
export const STORAGE_KEY_STICKER_WECHAT_LOGGED = 'sticker-wechat-logged';
/** Followed by the number of the pack whose pictures have been saved. */
export const STORAGE_KEY_STICKER_SAVED = 'sticker-saved';

/** Keychain entry that holds the device's identifier. */
export const UNIQUE_KEYCHAIN_KEY = 'unique-device-id';

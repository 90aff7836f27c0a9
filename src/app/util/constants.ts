import { CODES } from '#protocol/commands';
import * as appStores from './constants/app-stores';
import * as databaseNames from './constants/database-names';
import * as display from './constants/display';
import type * as all from './constants/index';
import * as languages from './constants/languages';
import * as limits from './constants/limits';
import * as nameColours from './constants/name-colours';
import * as parameterNames from './constants/parameter-names';
import * as running from './constants/run-time-values';
import * as serverValues from './constants/server-values';
import * as sessionKeys from './constants/session-keys';
import * as sql from './constants/sql';
import * as storageKeys from './constants/storage-keys';
import * as addresses from './constants/web-and-media-addresses';

/**
 * Each topic by itself, although `constants/index` has them all: when a lazy page reads a topic's file directly, the
 * bundler moves that file, drops its numbers and short texts as inlined, and an object made from the index throws.
 */
const fixed: typeof all = {
  ...appStores,
  ...databaseNames,
  ...display,
  ...languages,
  ...limits,
  ...nameColours,
  ...parameterNames,
  ...running,
  ...serverValues,
  ...sessionKeys,
  ...sql,
  ...storageKeys,
  ...addresses,
};

/**
 * The fixed values of the app under one name. Each lives in a topic file of `constants/`; files inside
 * `util` import those, never this front. What changes while the app runs is read through here, too, and
 * changed with its setter.
 */
export const Constants = Object.freeze({
  ...CODES,
  ...fixed,
  get LANG_NAME() {
    return running.LANG_NAME;
  },
  get LANG_NAME_FULL_STOP() {
    return running.LANG_NAME_FULL_STOP;
  },
  get IS_MOBILE() {
    return running.IS_MOBILE;
  },
  get IS_WINDOWS() {
    return running.IS_WINDOWS;
  },
  get IS_LOGGED_IN() {
    return running.IS_LOGGED_IN;
  },
  get CLOUD_DATA_FREQUENT_USERS() {
    return running.CLOUD_DATA_FREQUENT_USERS;
  },
  get REPORTING_USERS() {
    return running.REPORTING_USERS;
  },
  get jockeyTrainerBackupColors() {
    return nameColours.jockeyTrainerBackupColors;
  },
});

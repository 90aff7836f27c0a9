import { CODES } from '#protocol/commands';
import * as fixed from './constants/index';
import { jockeyTrainerBackupColors } from './constants/name-colours';
import * as running from './constants/running';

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
  get jockeyTrainerBackupColors() {
    return jockeyTrainerBackupColors;
  },
});

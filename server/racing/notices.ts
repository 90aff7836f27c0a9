/*
 * Builds what an app is told at its start from the server's live state, and the day's notices from
 * the rows of the season's `Notice` table. The lists are cut down to the asking user before they
 * leave the server.
 */
import {
  type AppNotices,
  type InstallationLists,
  NOTIFICATION_TYPES,
  type ServerNotice,
} from '#protocol/notices';
import { accountOf } from '../accounts/accounts';
import { type AppServer } from '../app-server';
import { type NoticeRow } from '../season/server-tables';
import { type Season } from './season';

const { version_update, new_version_update } = NOTIFICATION_TYPES;
const VERSION_TYPES: readonly number[] = [version_update, new_version_update];

/** What an app is told when it starts; `userId` is whose it is, if anyone is signed in. */
export function appNotices(
  { db, live, lists, contacts, stickerLinks }: AppServer,
  userId?: number,
): AppNotices {
  const phone = userId === undefined ? undefined : accountOf(db, userId).Phone;
  // Each list keeps only entries equal to the user's phone or id. With nobody signed in the phone
  // is undefined, which equals no entry.
  const own: InstallationLists = {
    frequentUsers: lists.frequentUsers.filter((entry) => entry === phone),
    reportingUsers: lists.reportingUsers.filter((entry) => entry === String(userId)),
  };
  return { version: live.appVersions, notices: live.notices, lists: own, contacts, stickerLinks };
}

/** `recommended` is the version from which on a new one is no news. */
export function noticesOfTheDay({ db }: Season, recommended: string): ServerNotice[] {
  // A version notice carries the recommended version behind a fixed front: "1.2.3" gives
  // "0.0.0-1.2.3". Any other type is for "all".
  return db.all<NoticeRow>('SELECT * FROM Notice ORDER BY Time').map((row) => ({
    id: row.ID,
    typeID: row.Type,
    header: texts(row.Header_ZH_TW, row.Header_ZH_CN, row.Header_EN),
    message: texts(row.Text_ZH_TW, row.Text_ZH_CN, row.Text_EN),
    version: VERSION_TYPES.includes(row.Type) ? `0.0.0-${recommended}` : 'all',
    platform: ['all'],
    canShowCheckBox: true,
  }));
}

function texts(ZH_TW: string, ZH_CN: string | null, EN: string): Record<string, string> {
  // An empty or null text leaves the key out altogether instead of sending a blank one.
  return { ZH_TW, ...(ZH_CN ? { ZH_CN } : {}), EN };
}

/*
 * Stores a notice with the title of its kind among the live ones, then tells open apps that there
 * is a new one. The order matters: the broadcast carries no text, so an app that asks at once must
 * already find the notice in the list.
 */
import { NOTIFICATION_TYPES } from '#protocol/notices';
import { type AppServer } from '../app-server';
import { type Language } from '../commands/languages';

type Kind = keyof typeof NOTIFICATION_TYPES;

const TITLES: Record<Kind, Record<Language, string>> = {
  news: { ZH_TW: '賽日消息', ZH_CN: '赛马日消息', EN: 'Race day news' },
  maintenance: { ZH_TW: '系統維護', ZH_CN: '系统维护', EN: 'Maintenance' },
  version_update: { ZH_TW: '新版本', ZH_CN: '新版本', EN: 'New version' },
  announcement: { ZH_TW: '通告', ZH_CN: '公告', EN: 'Announcement' },
  new_version_update: { ZH_TW: '請更新程式', ZH_CN: '请更新应用', EN: 'Please update' },
};

export const KINDS = Object.keys(TITLES);

export const isKind = (text: string): text is Kind => Object.hasOwn(TITLES, text);

/** Open apps show it at once, the others when they start; news goes to the inbox without a word. */
export function sendNotice(server: AppServer, kind: Kind, EN: string, ZH_TW = EN, ZH_CN = ZH_TW): void {
  const { live, sockets, now } = server;
  // Adding the length of the list keeps ids apart when the clock has not moved: at time t, the
  // first notice gets t and the second t + 1.
  live.notices.push({
    id: now() + live.notices.length,
    typeID: NOTIFICATION_TYPES[kind],
    header: TITLES[kind],
    message: { ZH_TW, ZH_CN, EN },
    version: 'all',
    platform: ['all'],
    canShowCheckBox: true,
  });
  sockets.broadcast('WS_CODE_BROADCAST_NEW_NOTICE', {});
}

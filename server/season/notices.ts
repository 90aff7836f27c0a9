/*
 * Fills the server's notice table with six sample messages in traditional Chinese, simplified
 * Chinese and English. The wording comes from a fixed list, into which the course and the number
 * of races are filled. A message's position in that list also decides its number and its age, so
 * reordering the list changes both.
 */
import { NOTIFICATION_TYPES } from '#protocol/notices';
import { daysBetween, MINUTE, wallTime } from './clock';
import { SERVER_TABLES } from './server-tables';
import type { CardRace } from './today';
import { simplified } from './words/simplified';
import type { FileWriter } from './writer';

const { news, maintenance, version_update, announcement, new_version_update } = NOTIFICATION_TYPES;

/** By number of the course. */
const COURSES = [
  ['沙田', 'Sha Tin'],
  ['跑馬地', 'Happy Valley'],
  ['從化', 'Conghua'],
] as const;

/** One of each kind, and one of news. */
const NOTICES = [
  [
    news,
    '賽日消息',
    'Race day news',
    '今日{0}合共{1}場賽事，祝閣下旗開得勝。',
    '{1} races at {0} today. Good luck.',
  ],
  [
    version_update,
    '新版本',
    'New version',
    '新版本的賠率更新更快，歡迎下載。',
    'Odds update faster in the new version.',
  ],
  [
    new_version_update,
    '請更新程式',
    'Please update',
    '閣下的版本仍可使用，但建議盡快更新。',
    'Your version still works, but we suggest that you update soon.',
  ],
  [
    announcement,
    '直播電台',
    'Live radio',
    '直播電台現已啟播。點頂部的耳機圖示即可收聽，轉頁也不會中斷。',
    'Live radio is on the air. Tap the headphones at the top; it plays on while you change pages.',
  ],
  [
    maintenance,
    '系統維護',
    'Maintenance',
    '系統將於明日凌晨三時至四時維護，其間暫停服務。',
    'The service will be down for maintenance from 3am to 4am tomorrow.',
  ],
  [news, '場地消息', 'Track news', '{0}草地跑道今日狀況良好。', 'The turf at {0} is in good order today.'],
] as const;

/** What waits in the inbox of every member. */
export function writeNotices(server: FileWriter, races: readonly CardRace[], now: number): void {
  // Devices keep each number once, so tomorrow's notices need others.
  const day = daysBetween('2015-01-01', wallTime(now));
  // Takes the course of the first race for the whole day, so `races` must not be empty.
  const [place, placeEnglish] = COURSES[races[0].plan.distance.course];
  // Replaces just the first `{0}` and the first `{1}`; a text without them passes through
  // unchanged.
  const fill = (text: string, course: string) =>
    text.replace('{0}', course).replace('{1}', String(races.length));
  NOTICES.forEach(([Type, header, headerEnglish, chinese, english], i) => {
    // Filled in before the conversion below, so that the course name is simplified along with the
    // rest.
    const [text, textEnglish] = [fill(chinese, place), fill(english, placeEnglish)];
    // The last one was written in a hurry and lacks a language.
    const isWhole = i < NOTICES.length - 1;
    // Ten numbers a day: day 4000 gives 40000 to 40005, and an eleventh notice would run into the
    // next day's. Times run from 570 minutes before `now` for the first to 95 for the last.
    server.insert(SERVER_TABLES.Notice, {
      ID: day * 10 + i,
      Type,
      Time: now - (NOTICES.length - i) * 95 * MINUTE,
      Header_ZH_TW: header,
      Header_ZH_CN: isWhole ? simplified(header) : null,
      Header_EN: headerEnglish,
      Text_ZH_TW: text,
      Text_ZH_CN: isWhole ? simplified(text) : null,
      Text_EN: textEnglish,
    });
  });
}

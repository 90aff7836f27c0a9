import { MINUTE } from './clock';
import { SERVER_TABLES } from './server-tables';
import { simplified } from './words/simplified';
import type { FileWriter } from './writer';

/** Type 0 is news, 2 and 4 announce versions. */
const NOTICES = [
  [0, '賽日提示', 'Race day', '今日沙田日馬共十場，祝君順利。', 'Ten races at Sha Tin today. Good luck.'],
  [2, '新版本', 'New version', '新版本備有更快的賠率更新，歡迎下載。', 'A new version brings faster odds.'],
  [
    4,
    '版本提示',
    'About your version',
    '閣下的版本仍可使用，建議更新。',
    'Your version still works; we suggest an update.',
  ],
  [
    0,
    '系統維護',
    'Maintenance',
    '今晚三時至四時進行維護，期間暫停服務。',
    'Maintenance tonight from 3 to 4; no service then.',
  ],
] as const;

export function writeNotices(server: FileWriter, now: number): void {
  NOTICES.forEach(([Type, header, headerEnglish, text, textEnglish], i) => {
    // The last one was written in a hurry and lacks a language.
    const isWhole = i < NOTICES.length - 1;
    server.insert(SERVER_TABLES.Notice, {
      ID: i + 1,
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

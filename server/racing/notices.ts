import { type AppNotices } from '#protocol/accounts';
import { type NoticeRow } from '../season/server-tables';
import { type Season } from './season';

/** Notice types that offer a new version, which is no news to an app that has it. */
const VERSION_TYPES = [2, 4];

export function appNotices(season: Season, appVersions: string): AppNotices {
  const [, recommended] = appVersions.split('-');
  const outdated = recommended ? `0.0.0-${recommended}` : 'all';
  const rows = season.db.all<NoticeRow>('SELECT * FROM Notice ORDER BY Time');
  return {
    version: appVersions,
    notices: rows.map((row) => ({
      id: row.ID,
      typeID: row.Type,
      header: texts(row.Header_ZH_TW, row.Header_ZH_CN, row.Header_EN),
      message: texts(row.Text_ZH_TW, row.Text_ZH_CN, row.Text_EN),
      version: VERSION_TYPES.includes(row.Type) ? outdated : 'all',
      platform: ['all'],
      canShowCheckBox: true,
    })),
  };
}

function texts(ZH_TW: string, ZH_CN: string | null, EN: string): Record<string, string> {
  return { ZH_TW, ...(ZH_CN ? { ZH_CN } : {}), EN };
}

import { type AppNotices } from '#protocol/accounts';
import { type NoticeRow } from '../season/server-tables';
import { type Season } from './season';

/** Apps below the first version must be updated, up to the second they may be. */
const APP_VERSIONS = '4.5.0-4.5.9-4.6.0';

export function appNotices(season: Season): AppNotices {
  const rows = season.db.all<NoticeRow>('SELECT * FROM Notice ORDER BY Time');
  return {
    version: APP_VERSIONS,
    notices: rows.map((row) => ({
      id: row.ID,
      typeID: row.Type,
      header: texts(row.Header_ZH_TW, row.Header_ZH_CN, row.Header_EN),
      message: texts(row.Text_ZH_TW, row.Text_ZH_CN, row.Text_EN),
      version: 'all',
      platform: ['all'],
      canShowCheckBox: true,
    })),
  };
}

function texts(ZH_TW: string, ZH_CN: string | null, EN: string): Record<string, string> {
  return { ZH_TW, ...(ZH_CN ? { ZH_CN } : {}), EN };
}

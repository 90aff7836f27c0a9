import { type Row, type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { bind, type Db, getRow } from '#app/providers/data/connection/query';
import { readingsOf } from './race-cards';

/** What the racing file holds of a race that was run. */
export const raceHistory = (db: Db) => bind(db, { getRaceHistoryInfo });

/** The race with its leader's times as texts: null for a section that the race lacks, empty when it has no times. */
export async function getRaceHistoryInfo(sql: Sql, raceId: number): Promise<Row | null> {
  const race = await getRow(sql, Constants.SQL_RACE_HISTORY_INFO(), [raceId]);
  if (!race) return null;
  const times = ['SectionTime', 'CumulativeTime'].flatMap((name) =>
    [1, 2, 3, 4, 5, 6].map((section) => {
      const time: number | null = race[`${name}${section}`];
      return [`Formatted${name}${section}`, time === null && section > 1 ? null : Util.convertTime(time)];
    }),
  );
  return { ...race, ...readingsOf(race), ...Object.fromEntries(times) };
}

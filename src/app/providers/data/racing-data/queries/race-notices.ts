import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { bind, type Db, getRows, getValue, groupRows } from '#app/providers/data/connection/query';

/** What is published about a race day as text. */
export const raceNotices = (db: Db) =>
  bind(db, { getRaceChanges, getRaceChangeRecords, getJockeySuspensions, getMarketingRaceComment });

/** Never rejects: without the list, the card is still worth showing. */
export async function getRaceChanges(sql: Sql, raceId: number): Promise<string[]> {
  try {
    const statement = Constants.SQL_GET_RACE_CHANGES_LIST();
    const changes = await getRows<{ Change: string }>(sql, statement, [raceId]);
    return changes.map(({ Change }) => Change);
  } catch (error) {
    console.error('[getRaceChanges] error: ' + JSON.stringify(error));
    return [];
  }
}

/** One line that names every race with changes. */
export async function getRaceChangeRecords(db: Sql & Pick<Db, 'translator'>): Promise<string> {
  const races = await getRows<{ RaceNum: number }>(db, Constants.SQL_GET_RACE_CHANGES);
  const changedRaceNums = races.map(({ RaceNum }) => RaceNum).join(', ');
  return db.translator.instant('raceChangesContent', { changedRaceNums });
}

export interface JockeySuspension {
  SuspensionType: string;
  JockeyID: number;
  JockeyName: string;
  JockeyAbbrName: string;
}

/** By kind of suspension, each kind where its first jockey stands. */
export async function getJockeySuspensions(
  sql: Sql,
  raceId: number,
): Promise<Map<string, JockeySuspension[]>> {
  const rows = await getRows<JockeySuspension>(sql, Constants.SQL_GET_JOCKEY_SUSPENSION(), [raceId]);
  return groupRows(rows, 'SuspensionType');
}

export async function getMarketingRaceComment(sql: Sql, raceId: number): Promise<string> {
  return (
    (await getValue<string>(sql, 'RaceComment', Constants.SQL_GET_MARKETING_RACE_COMMENT(), [raceId])) ?? ''
  );
}

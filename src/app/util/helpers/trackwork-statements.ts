import * as sql from '#app/util/constants/sql/trackwork';
import { GearFilterType } from '#app/util/enums/trackwork';

/** A statement and what it binds after the values that the caller binds first. */
export interface TrackworkStatement {
  sql: string;
  params: (string | number)[];
}

/** All trackwork of a horse. The caller binds the horse first. */
export function getTrackworkSql(
  selectedFilter: number,
  gearList: readonly string[] | null | undefined,
  dbLoaded: boolean,
): TrackworkStatement {
  const gear = gearFilter(selectedFilter, gearList);
  const base = dbLoaded ? sql.SQL_TRACKWORK_UNION() : sql.SQL_TRACKWORK();
  return { sql: base + gear.sql + sql.SQL_TRACKWORK_ORDER_BY(), params: gear.params };
}

/** How often a horse worked between two days. The caller binds horse, first and last day first. */
export function getNumOfTrackworkSqlByDate(
  selectedFilter: number,
  gearList: readonly string[] | null | undefined,
  dbLoaded: boolean,
): TrackworkStatement {
  const gear = gearFilter(selectedFilter, gearList);
  const base = dbLoaded ? sql.SQL_NUM_OF_TRACKWORK_UNION_BY_DATE() : sql.SQL_NUM_OF_TRACKWORK_BY_DATE();
  return { sql: base + gear.sql + sql.SQL_TRACKWORK_BY_DATE_ORDER_BY(), params: gear.params };
}

/** The trackwork between two days. The parameters are complete. */
export function getTrackworkSqlByDate(
  selectedFilter: number,
  gearList: readonly string[] | null | undefined,
  dbLoaded: boolean,
  start_date: string,
  end_date: string,
  horseId: number,
): TrackworkStatement {
  const gear = gearFilter(selectedFilter, gearList);
  const base = dbLoaded ? sql.SQL_TRACKWORK_UNION_BY_DATE() : sql.SQL_TRACKWORK_BY_DATE();
  return {
    sql: base + sql.SQL_TRACKWORK_BY_DATE_END_DATE() + gear.sql + sql.SQL_TRACKWORK_BY_DATE_ORDER_BY(),
    params: [horseId, end_date, start_date, ...gear.params],
  };
}

/** Keeps the trackwork in at least one of these pieces of gear. */
function gearFilter(selectedFilter: number, gearList?: readonly string[] | null): TrackworkStatement {
  if (selectedFilter !== GearFilterType.GearFilterType_CurrentGear || !gearList?.length) {
    return { sql: '', params: [] };
  }
  return {
    sql: ` AND (${gearList.map(() => ' HorseGearMatch like ? ').join(' OR ')})`,
    params: gearList.map((gear) => `%/${gear}/%`),
  };
}

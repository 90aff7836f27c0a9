import { countPlaces, PEDIGREE_COLUMNS } from '#protocol/pedigree-counts';
import {
  type PedigreeCounts,
  type PedigreePair,
  type PedigreeRow,
  type PedigreeTable,
} from '#app/model/pedigree';
import { type SqlValue } from '#app/platform/sqlite/sqlite.types';
import { LANG_NAME } from '#app/util/constants/run-time-values';
import { DBTable, HorsePedigreeTab, HorsePedigreeTableType, type RaceTrackType } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { getRows } from '#app/providers/data/connection/query';
import { isHidden, type ResultsSql } from './known-results';
import { calculateHorsePoints, sumOfOtherRaceDistances } from './result-points';

/** Whose relatives are asked for: those of a pair of ancestors, on one kind of track. */
export interface PedigreeTableRequest {
  sireID: number;
  damID: number;
  tableType: HorsePedigreeTableType;
  selectedRaceTrackType: RaceTrackType;
  selectedHorsePedigreeTab: HorsePedigreeTab;
  /** The nearer pairs: who is related through them is left out. */
  sireAndDam: PedigreePair;
  grandSireAndDam: PedigreePair;
}

/** From here on a list is cut at first. */
export const TOP = 10;

/**
 * The horses that share ancestors, with the best over the race's distance first. The horse itself follows the first
 * ten when it ranks below them.
 */
export async function getHorsePedigreeTable(
  sql: ResultsSql,
  request: PedigreeTableRequest,
  raceDistance: number | string | null | undefined,
  trackType: RaceTrackType,
  horseId: number,
): Promise<PedigreeTable> {
  const query = getHorsePedigreeTableQuery(request);
  const rows = await getRows<PedigreeRow>(sql, query.sql, query.id);
  const known = await withoutHiddenDay(sql, rows, request.selectedRaceTrackType);
  const data = ranked(known, raceDistance, trackType);
  const own = data.findIndex(({ HorseID }) => HorseID === horseId);
  if (own > TOP) data.splice(TOP, 0, ...data.splice(own, 1));
  return { data };
}

/** The server counts all results. Whoever has none but hidden ones on that kind of track is not in the table yet. */
async function withoutHiddenDay(
  sql: ResultsSql,
  rows: PedigreeRow[],
  trackType: RaceTrackType,
): Promise<PedigreeRow[]> {
  if (!sql.hiddenDay) return rows;
  const places = await getRows<PedigreeCounts & { HorseID: number; TrackType: number }>(
    sql,
    countPlaces(isHidden(sql)),
  );
  const hidden = new Map(
    places.filter(({ TrackType }) => TrackType === trackType).map((row) => [row.HorseID, row]),
  );
  return rows.filter((row) => {
    const own = hidden.get(row.HorseID);
    if (!own) return true;
    for (const column of PEDIGREE_COLUMNS) row[column] = Math.max(0, row[column] - own[column]);
    return PEDIGREE_COLUMNS.some((column) => row[column]);
  });
}

export function getHorsePedigreeTableQuery(request: PedigreeTableRequest): { sql: string; id: SqlValue[] } {
  const { sireID, damID, tableType, selectedRaceTrackType, selectedHorsePedigreeTab } = request;
  const shared: [column: string, id: SqlValue][] = [];
  if (tableType !== HorsePedigreeTableType.SameDam) shared.push(['SireID', sireID]);
  if (tableType !== HorsePedigreeTableType.SameSire) shared.push(['DamID', damID]);
  shared.push(['RaceCourse', selectedRaceTrackType]);
  const nearer = pedigreeQueryFilter(request, ALIAS);
  const sql = `${SQL_HORSE_PEDIGREE(ALIAS)} FROM ${pedigreeTable(selectedHorsePedigreeTab)} AS ${ALIAS}
    LEFT JOIN Message AS HorseNameMessage ON HorseNameMessage.ID = ${ALIAS}.HorseNameMsgID
    LEFT JOIN RaceHorse AS RaceHorse ON RaceHorse.HorseID = ${ALIAS}.HorseID
    LEFT JOIN Race AS Race ON Race.ID = RaceHorse.RaceID
    WHERE ${shared.map(([column]) => `${ALIAS}.${column} = ?`).join(' AND ')}${nearer?.query ?? ''}
    GROUP BY ${ALIAS}.HorseID`;
  return { sql, id: [...shared.map(([, id]) => id), ...(nearer?.id ?? [])] };
}

/** The results of the horses that share ancestors of that generation. */
export function pedigreeTable(tab: HorsePedigreeTab): DBTable | null {
  return TABLES[tab] ?? null;
}

/** Leaves out whoever is related through a nearer generation; nothing for the first. */
export function pedigreeQueryFilter(
  { selectedHorsePedigreeTab, sireAndDam, grandSireAndDam }: PedigreeTableRequest,
  alias: string,
): { query: string; id: SqlValue[] } | null {
  const nearer = [sireAndDam, grandSireAndDam].slice(0, selectedHorsePedigreeTab);
  if (!nearer.length) return null;
  const query = nearer.map(
    (_, generation) => ` AND ${alias}.HorseID NOT IN
      (SELECT SDR.HorseID FROM ${TABLES[generation]} SDR WHERE SDR.SireID = ? OR SDR.DamID = ? GROUP BY SDR.HorseID)`,
  );
  return {
    query: query.join(''),
    id: nearer.flatMap(({ sire, dam }) => [sire?.SireID ?? null, dam?.DamID ?? null]),
  };
}

const ALIAS = 'PEDIGREE';
const TABLES = [DBTable.SireDamResult, DBTable.GrandSireDamResult, DBTable.GreatGrandSireDamResult];
const RESULTS = ['W', 'Q', 'P', 'L'];

/** The group of columns for each band of distances. */
const BANDS = {
  sprintDistance: 'Sprint_',
  shortDistance: 'Short_',
  milerDistance: 'Miler_',
  longDistance: 'Long_',
} as const;

const SQL_HORSE_PEDIGREE = (alias: string) => {
  const counts = [...Object.values(BANDS), 'GoodFirm_', 'YieldHeavy_', 'Dry_', 'Wet_'].flatMap((group) =>
    RESULTS.map((result) => `${alias}.${group}${result}`),
  );
  // Of each horse's races, the latest gives the columns beside the maximum.
  return `SELECT ${alias}.HorseID, HorseNameMessage.${LANG_NAME} AS HorseName,
    nullif(${alias}.HorseRating, -1) AS HorseRating, ${alias}.Retired, ${counts.join(', ')},
    MAX(Race.RaceDateTime) AS RecentRaceDate, RaceHorse.Scratched = 0 AS HasFormRecords`;
};

/** By points over the race's distance, then by the places over all others. */
function ranked(
  rows: PedigreeRow[],
  raceDistance: number | string | null | undefined,
  trackType: RaceTrackType,
): PedigreeRow[] {
  const all = Object.values(BANDS);
  const picked = (Object.keys(BANDS) as (keyof typeof BANDS)[])
    .filter((key) => Util.isDistanceCurrentAttribute(key, raceDistance, trackType))
    .map((key) => BANDS[key]);
  const others = all.filter((band) => !picked.includes(band));
  const points = new Map(rows.map((row) => [row, calculateHorsePoints(row, picked.length ? picked : all)]));
  rows.sort(
    (a, b) =>
      points.get(b)! - points.get(a)! ||
      sumOfOtherRaceDistances(a, b, RESULTS.slice(0, 3), others) ||
      (b.HorseRating ?? -1) - (a.HorseRating ?? -1) ||
      a.HorseID - b.HorseID,
  );
  rows.forEach((row, i) => (row.Rank = i + 1));
  return rows;
}

import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Util } from '#app/util/util';
import { bind, type Db, getRows, getValue } from '#app/providers/data/connection/query';

/** Replays and photos of races lie on the racing authority's server. Their addresses follow from day and number. */
export const raceMedia = (db: Db) => ({
  ...bind(db, { isRaceVideoAvailable, getRaceFinishPhoto, getAllRacesRunningPhotos }),
  getVideoUrl,
  getImageUrl,
});

/** When a race was run tells where its media lie. */
interface RunRace {
  RaceDateTime: string;
  RaceNum: number | string;
}

/** Kinds are "patrol", "leading", "drone" and "pass-through"; anything else is the full replay. */
export function getVideoUrl(record: RunRace, category?: string): string {
  const [day, race] = [record.RaceDateTime, Number(record.RaceNum)];
  switch (category) {
    case 'pass-through':
      return Util.getPassThroughUrl(day, race);
    case 'patrol':
    case 'leading':
    case 'drone':
      return Util.getReplayUrl(category, day, race);
    default:
      return Util.getReplayUrl('full', day, race);
  }
}

export function getImageUrl(record?: (RunRace & { RunningPosPhoto?: string | null }) | null): string {
  if (!record) return '';
  return record.RunningPosPhoto || Util.getRaceImageUrl(record.RaceDateTime, Number(record.RaceNum));
}

/** A replay is there once the next race has started; after the last race, half an hour after its own start. */
export async function isRaceVideoAvailable(
  sql: Sql,
  sCurrentDateTime: string,
  raceId: number,
): Promise<boolean> {
  const nextRace =
    'Select (julianday(?) - julianday(RaceDateTime)) > 0 As Available From Race Where Race.ID = ?';
  const next = await getValue<number>(sql, 'Available', nextRace, [sCurrentDateTime, raceId + 1]);
  if (next !== null) return next === 1;
  const lastRace = `Select (julianday(?) - julianday(RaceDateTime, '+30 minutes')) > 0 As Available
    From Race Where Race.ID = ?`;
  return (await getValue(sql, 'Available', lastRace, [sCurrentDateTime, raceId])) === 1;
}

/** Names joined by ",". */
export function getRaceFinishPhoto(sql: Sql, raceId: number): Promise<string | null> {
  const statement = 'SELECT Race.FinishPhoto as FinishPhoto FROM Race WHERE Race.ID = ? ;';
  return getValue(sql, 'FinishPhoto', statement, [raceId]);
}

/** The last race of the day comes first. */
export function getAllRacesRunningPhotos(
  sql: Sql,
  raceDate: string,
): Promise<{ ID: number; RunningPosPhoto: string | null }[]> {
  const statement =
    'SELECT ID, RunningPosPhoto FROM Race WHERE Race.RaceDateTime BETWEEN ? AND ? ORDER BY ID DESC';
  return getRows(sql, statement, [`${raceDate} 00:00:00`, `${raceDate} 23:59:59`]);
}

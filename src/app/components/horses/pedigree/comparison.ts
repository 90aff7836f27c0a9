import { type DbProvider } from '#app/providers/data/db';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { type AncestorPlace } from './ancestors';

/** What the comparison of relatives is opened with: all that it needs to begin at once. */
export interface HorsePedigreeParams {
  horse: { HorseID: number; HorseName: string };
  raceId: number;
  /** "YYYY-MM-DD" */
  raceDate: string;
  /** The race that the horse is compared for, as far as it is known. */
  raceInfo?: RaceInfo;
  /** The ancestor that was tapped, and its place among those that `ancestorsOf` lists. */
  ancestor: AncestorPlace;
  place: number;
}

/** A race of the day, or one that horses are entered for. */
export async function readRace(
  db: DbProvider,
  raceDate: string,
  raceId: number,
): Promise<RaceInfo | undefined> {
  const races = await Promise.all([db.getRacesInfo(raceDate), db.getEntriesInfo(raceDate)]);
  return races.flat().find(({ RaceID }) => RaceID === raceId);
}

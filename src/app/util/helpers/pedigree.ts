/*
 * Decides whether a race falls into a distance band of the pedigree table. The selected track type
 * is first mapped to a track family, and the distance is then held against that family's range for
 * the band.
 */
import { RaceTrackType } from '#app/util/enums/course';
import { PedigreeDistanceRange, type DistanceKey, type PedigreeTrackFamily } from '#app/util/enums/pedigree';
import { isInRange } from './texts';

const FAMILIES: Readonly<Record<number, PedigreeTrackFamily>> = {
  [RaceTrackType.ShaTinTurfTrack]: 'ShaTinTurf',
  [RaceTrackType.HappyValleyTurfTrack]: 'HappyValley',
  [RaceTrackType.AllWeatherTrack]: 'AllWeather',
};

export function getPedigreeTrackType(selectedRaceTrackType: number): PedigreeTrackFamily | null {
  return FAMILIES[selectedRaceTrackType] ?? null;
}

/** Whether a race's distance belongs to a band of the results table. A mile is a mile on every track. */
export function isDistanceCurrentAttribute(
  distanceKey: DistanceKey,
  raceDistance: number | string | null | undefined,
  selectedRaceTrackType: number,
): boolean {
  const family = getPedigreeTrackType(selectedRaceTrackType);
  if (raceDistance == null || !family) return false;
  // Sha Tin turf also accepts a mile by either of the other two families' ranges, while those two
  // look only to Sha Tin turf. Other bands count by the race's own family alone.
  const isIn = (track: PedigreeTrackFamily) =>
    isInRange(raceDistance, PedigreeDistanceRange[track][distanceKey]);
  if (isIn(family) || distanceKey !== 'milerDistance') return isIn(family);
  return family === 'ShaTinTurf' ? isIn('HappyValley') || isIn('AllWeather') : isIn('ShaTinTurf');
}

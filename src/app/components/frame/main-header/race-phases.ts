import { type Row } from '#app/platform/sqlite/sqlite.types';
import { Util } from '#app/util/util';

/** How far a race is: over, under way, the next one to start, or still to come. */
export type RacePhase = 'over' | 'running' | 'next' | 'coming';

/** From the start to the result: the longest race takes under three minutes, and some start late. */
const MINUTES_UNDER_WAY = 5;

/** The races of one day by their ids, at a time in the stored form. */
export function racePhases(races: readonly Row[], now = Util.raceNow()): Map<number, RacePhase> {
  const next = races.find(({ RaceDate }) => RaceDate > now);
  const lately = Util.getCurrentDateTimeWithParams(
    Util.addMinutes(Util.createDateFromString(now), -MINUTES_UNDER_WAY),
  );
  const phaseOf = (race: Row): RacePhase => {
    if (race === next) return 'next';
    if (race['RaceDate'] > now) return 'coming';
    return race['RaceDate'] > lately ? 'running' : 'over';
  };
  return new Map(races.map((race) => [race['RaceID'], phaseOf(race)]));
}

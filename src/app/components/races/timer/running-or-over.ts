import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { Util } from '#app/util/util';
import { MINUTE } from './minutes-to-go';

/** How far a race is: over, under way, the next one to start, or still to come. */
export type RacePhase = 'over' | 'running' | 'next' | 'coming';

/** From the start to the result: the longest race takes under three minutes, and some start late. */
export const LONGEST_RACE = 5 * MINUTE;

type Start = Pick<RaceInfo, 'RaceID' | 'RaceDate' | 'IsOver'>;

/** The races of one day by their ids, at a time in the stored form. What is known of a race counts for more than the clock. */
export function racePhases(races: readonly Start[], now = Util.raceNow()): Map<number, RacePhase> {
  const next = Util.nextToStart(races, ({ RaceDate }) => RaceDate, now);
  const phaseOf = (race: Start): RacePhase => {
    if (race.IsOver) return 'over';
    if (race.RaceDate > now) return race === next ? 'next' : 'coming';
    return isUnderWay(race.RaceDate, now) ? 'running' : 'over';
  };
  return new Map(races.map((race) => [race.RaceID, phaseOf(race)]));
}

function isUnderWay(start: string, now: string): boolean {
  const [from, to] = [start, now].map((time) => Util.createDateFromString(time).getTime());
  return to! - from! < LONGEST_RACE;
}

import { hasLeftGates } from '#app/util/helpers/placing';
import { Util } from '#app/util/util';
import { type HorseLife } from './timeline';

/** How long a horse has been off the track when it runs next: since a race, or for a new horse since a trial. */
export interface Rest {
  isNew: boolean;
  /** 0 when it never ran. */
  days: number;
}

/** Nothing once the horse has run on that day ("YYYY-MM-DD") or later: the list tells it then, race by race. */
export function restBefore(
  raceDate: string,
  { races, trials }: Pick<HorseLife, 'races' | 'trials'>,
): Rest | undefined {
  if (races.some((race) => race.RaceDateTime > raceDate && hasLeftGates(race))) return undefined;
  const lastRace = races.find((race) => race.RaceDateTime < raceDate && hasLeftGates(race));
  const last = lastRace?.RaceDateTime ?? trials.find(({ TrialDate }) => TrialDate < raceDate)?.TrialDate;
  const daysSince = (time: string) =>
    Util.getDaysBetween(Util.createDateFromString(raceDate), Util.createDateFromString(time));
  return { isNew: !lastRace, days: last ? daysSince(last) : 0 };
}

import { RACE_NIGHT } from '../e2e/support/race-night';
import { seasonOfToday } from '../server/racing/today';
import { type SeasonOptions } from '../server/season/options';

/** A quarter of an hour after the journeys: the next race is the fifth, whose 14 runners fill every screen. */
export const timeShift = RACE_NIGHT + 14 * 60_000 - Date.now();
/** The present, for the server and the season. */
export const now = (): number => Date.now() + timeShift;

/** The same season whatever the day, so that the figures can be compared. */
export const seasonOfRaceNight = (
  dataDir: string,
  options: Pick<SeasonOptions, 'meetings' | 'races' | 'fromFirstRace'> = {},
): string => seasonOfToday(dataDir, { now: RACE_NIGHT, ...options });

import { VIEW_MODE } from '#app/util/enums/index';
import { placeOf } from '#app/util/helpers/placing';
import { type TimelineEntry } from './timeline';

const DETAILED_AT_FIRST = 3;

/**
 * The races that say more than their line, by the ids of their entries: on a phone all. A tablet, which shows much in
 * one line, adds to the few that count: the last finish, or in the more detailed view the last three races.
 */
export function detailedRaces(
  entries: readonly TimelineEntry[],
  view: VIEW_MODE,
  isMobile: boolean,
): ReadonlySet<string> {
  const races = entries.filter((entry) => entry.kind === 'race');
  const chosen =
    isMobile || view === VIEW_MODE.PROFESSION
      ? races
      : view === VIEW_MODE.DETAIL
        ? races.slice(0, DETAILED_AT_FIRST)
        : races.filter(({ race }) => placeOf(race.FinishPlace)).slice(0, 1);
  return new Set(chosen.map(({ id }) => id));
}

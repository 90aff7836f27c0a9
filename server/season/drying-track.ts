import { MINUTE, wallTime } from './clock';
import type { DayLog } from './log';
import { raceRow } from './rows';
import type { CardRace } from './today';
import { TURF_GOINGS } from './words/races';
import type { Messages } from './writer';

/** So long before the seventh race: when a season begins in the middle of its day, it has just been announced. */
const AHEAD = 100 * MINUTE;
/** Of the changes to a race, which are numbered from 0, the last. */
const LAST_CHANGE = 9;

/** The turf dries while the races are on: those still to come are run on a faster track than the card says. */
export function dryTrack(log: DayLog, messages: Messages, races: readonly CardRace[]): void {
  const seventh = races.find(({ plan }) => plan.number === 7);
  if (!seventh) return;
  const due = seventh.start - AHEAD;
  const time = wallTime(due).slice(11, 16);
  for (const { plan } of races.filter(({ start }) => start > due)) {
    const [was, is] = [TURF_GOINGS[plan.going], TURF_GOINGS[plan.going - 1]];
    if (!was || !is) continue;
    log.add(due, plan.number, 'going', 'RaceGoing', raceRow({ ...plan, going: plan.going - 1 }, messages));
    log.add(due, plan.number, 'going', 'RaceChange', {
      ID: plan.id * 10 + LAST_CHANGE,
      RaceID: plan.id,
      ChangeMsgID: messages.id([
        `場地狀況於${time}由${was[0]}改為${is[0]}`,
        `Going changed from ${was[1]} to ${is[1]} at ${time}`,
      ]),
    });
  }
}

import { Util } from '#app/util/util';

export const MINUTE = 60_000;
/** The last hour is counted in minutes. */
export const COUNTDOWN = 60;

/** Until this start, begun minutes included. None are left once the race is off. */
export function minutesToGo(start: Date): number {
  return Math.max(0, Math.ceil((start.getTime() - Util.raceNowDate().getTime()) / MINUTE));
}

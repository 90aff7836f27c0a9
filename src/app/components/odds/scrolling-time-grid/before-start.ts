import { type Translator } from '#app/util/helpers/service-types';

const MINUTE = 60;
const HOUR = 60 * MINUTE;

/** How long before the start a column stands: "24 hr", "2.5 hr", "130 min", "90 secs". */
export function beforeStart(secs: number, translate: Translator): string {
  if (secs === 0) return translate.instant('start');
  const [hours, mins] = [secs / HOUR, secs / MINUTE];
  if (hours >= 1 && Number.isInteger(2 * hours))
    return translate.instant('hoursBeforeRaceWithStyle', { hours });
  return Number.isInteger(mins)
    ? translate.instant('minsBeforeRaceWithStyle', { mins })
    : translate.instant('secsBeforeRaceWithStyle', { secs });
}

import { type Translator } from '#app/util/helpers/service-types';

const MINUTE = 60;
const HOUR = 60 * MINUTE;

/** How long before the start a column stands, in its largest whole unit: "24 hr", "130 min", "30 sec". */
export function beforeStart(secs: number, translate: Translator): string {
  if (secs === 0) return translate.instant('start');
  if (secs % HOUR === 0) return translate.instant('hoursBeforeRaceWithStyle', { hours: secs / HOUR });
  return secs % MINUTE === 0
    ? translate.instant('minsBeforeRaceWithStyle', { mins: secs / MINUTE })
    : translate.instant('secsBeforeRaceWithStyle', { secs });
}

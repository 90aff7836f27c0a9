import { type Translator } from '#app/util/helpers/service-types';

const MINUTE = 60;
const HOUR = 60 * MINUTE;

/** How long before the start a column stands, in the largest unit of which it has halves: "24 hr", "2.5 min", "30 sec". */
export function beforeStart(secs: number, translate: Translator): string {
  if (secs === 0) return translate.instant('start');
  const [hours, mins] = [secs / HOUR, secs / MINUTE];
  if (isPlain(hours)) return translate.instant('hoursBeforeRaceWithStyle', { hours });
  return isPlain(mins)
    ? translate.instant('minsBeforeRaceWithStyle', { mins })
    : translate.instant('secsBeforeRaceWithStyle', { secs });
}

const isPlain = (count: number) => count >= 1 && Number.isInteger(2 * count);

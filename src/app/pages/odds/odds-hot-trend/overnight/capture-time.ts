import { type TimeColumn } from '#app/components/odds/time-grid/time-table';
import { type Translator } from '#app/util/helpers/service-types';
import { Util } from '#app/util/util';

/** When odds were captured, and how long that was before the start. Both times are stored ones. */
export function captureTime(time: string, raceDateTime: string, translate: Translator): TimeColumn {
  const left = Util.getTimeDiffFromDate(
    Util.createDateFromString(time),
    Util.createDateFromString(raceDateTime),
  )!;
  const before = left.hours
    ? translate.instant('hoursBeforeRaceWithStyle', { hours: left.hours })
    : translate.instant('minsBeforeRaceWithStyle', { mins: left.minutes });
  return { time, before, clock: time.slice(11, 16) };
}

import { beforeStart } from '#app/components/odds/scrolling-time-grid/before-start';
import { type TimeColumn } from '#app/components/odds/scrolling-time-grid/time-table';
import { type Translator } from '#app/util/helpers/service-types';
import { Util } from '#app/util/util';

/** When odds were captured, and how long that was before the start. Both times are stored ones. */
export function captureTime(time: string, raceDateTime: string, translate: Translator): TimeColumn {
  const [captured, start] = [time, raceDateTime].map((moment) => Util.createDateFromString(moment).getTime());
  const secs = (start! - captured!) / 1000;
  return { time, before: beforeStart(secs, translate), clock: time.slice(11, 16), secs };
}

import { type Trackwork } from '#app/model/trackwork';
import { convertTime } from '#app/util/helpers/race-times';

/** The times of a gallop's sections as one line, the last one in brackets: "12.5 11.9 11.6 (11.8)". */
export function getSectionTime(...times: (string | number | null | undefined)[]): string {
  const shown = times.filter((time) => Number(time) > 0);
  return shown.map((time, i) => (i === shown.length - 1 ? `(${time})` : time)).join(' ');
}

/** The same of trackwork, to the tenth, as they are taken by hand. */
export function sectionsOf(work: Trackwork): string {
  const { TrackworkSectionTime1, TrackworkSectionTime2, TrackworkSectionTime3, TrackworkSectionTime4 } = work;
  const times = [TrackworkSectionTime1, TrackworkSectionTime2, TrackworkSectionTime3, TrackworkSectionTime4];
  return getSectionTime(...times.map((time) => convertTime(time, true)));
}

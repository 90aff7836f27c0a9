/*
 * Turns the course, track and distance of a race into the texts, icon name and colours of its
 * badge. The distance is brought to metres first, then the ground picks the colours and the course
 * picks icon and short form. A course number without an entry gives empty texts.
 */
import type { RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { RaceCourse, RaceCourseShortForm, RaceTrack } from '#app/util/enums/course';
import { metresOfDistance } from './race-labels';

/**
 * The course number is the index here, so the order must follow the RaceCourse codes.
 */
const ICONS = ['course-sha-tin.svg', 'course-happy-valley.svg', 'course-conghua.svg'];
const COLOURS = {
  turf: { color: 'var(--good)', backgroundColor: 'var(--good-tint)' },
  allWeather: { color: 'var(--warn)', backgroundColor: 'var(--warn-tint)' },
  conghua: { color: 'var(--info)', backgroundColor: 'var(--info-tint)' },
  trial: { color: 'var(--ink-soft)', backgroundColor: 'var(--card-sunk)' },
};

/** The badge of course and distance. A barrier trial gives its metres where a race gives its distance code. */
export function getRaceCourseDisplayed(
  raceCourse: number,
  raceTrack: number | null,
  raceDistance: number,
  isBarrierTrial = false,
  isAllWeather = raceTrack === RaceTrack.RaceTrack_AllWeather,
  distanceInMetres?: number,
): RaceCourseDisplayed {
  const metres = isBarrierTrial ? (distanceInMetres ?? raceDistance) : metresOfDistance(raceDistance);
  const isConghua = raceCourse === RaceCourse.RaceCourse_CongHua;
  // The order decides: Conghua goes before all-weather, and all-weather before trial, so an
  // all-weather trial elsewhere gets the allWeather colours.
  const ground = isConghua ? 'conghua' : isAllWeather ? 'allWeather' : isBarrierTrial ? 'trial' : 'turf';
  const isShatinAllWeather = isAllWeather && raceCourse === RaceCourse.RaceCourse_Shatin;
  const shortForm = isShatinAllWeather ? RaceCourseShortForm.ShatinAllWeatherShortForm : raceCourse;
  // The short distance is cut, not rounded: 1650 metres give "16" and "1650".
  return {
    RaceCourse: raceCourse,
    Track: raceTrack,
    raceCourseShortForm: RaceCourseShortForm[shortForm] ?? '',
    raceCourseIcon: ICONS[raceCourse] ?? '',
    raceDistanceDisplayed: metres > 0 ? String(Math.floor(metres / 100)) : '',
    raceDistanceDisplayedFull: metres > 0 ? String(metres) : '',
    ...COLOURS[ground],
  };
}

import { COPYRIGHT_TYPE } from '#app/providers/media/copyright-manager/copyright-type';
import { RaceCourse } from '#app/util/enums/course';

/** A film that the racing authority makes of its races. */
export interface RaceFilm {
  /** What `getVideoUrl` knows it by. */
  category: 'replay-full' | 'patrol' | 'leading' | 'drone' | 'pass-through';
  /** Translation key. */
  label: string;
  consent: COPYRIGHT_TYPE;
}

export const FULL_REPLAY: RaceFilm = {
  category: 'replay-full',
  label: 'raceReplay',
  consent: COPYRIGHT_TYPE.RACE_VIDEO,
};
const PATROL: RaceFilm = {
  category: 'patrol',
  label: 'filmPatrol',
  consent: COPYRIGHT_TYPE.PATROL_VIDEO,
};
const LEADERS: RaceFilm = {
  category: 'leading',
  label: 'filmLeaders',
  consent: COPYRIGHT_TYPE.LEADING_VIDEO,
};
const DRONE: RaceFilm = { category: 'drone', label: 'filmDrone', consent: COPYRIGHT_TYPE.DRONE_VIDEO };
const PASS_THROUGH: RaceFilm = {
  category: 'pass-through',
  label: 'filmPassThrough',
  consent: COPYRIGHT_TYPE.PASS_THROUGH_VIDEO,
};

/** Films from the air begin on this day. */
const FIRST_DRONE_DAY = '2026-01-07';

/**
 * What there is to watch of a race. The pass-through film comes out on the day after the race, and only for a race
 * whose result is at hand. At Conghua the authority has fewer cameras.
 */
export function filmsOf(day: string, course: number, today: string, hasResult: boolean): RaceFilm[] {
  const films = [FULL_REPLAY, PATROL];
  if (course === RaceCourse.RaceCourse_CongHua) return films;
  films.push(LEADERS);
  if (day >= FIRST_DRONE_DAY) films.push(DRONE);
  if (hasResult && day.slice(0, 10) < today.slice(0, 10)) films.push(PASS_THROUGH);
  return films;
}

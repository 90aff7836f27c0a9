import { RaceSeason } from '#app/util/enums/race';

const FIRST_SEASON = 2015;

/** The season of a day. A season begins after the first moment of 21 September. */
export function getSeasonByDate(date: Date): RaceSeason | undefined {
  const year = date.getFullYear();
  const season = year - FIRST_SEASON - (date > new Date(year, 8, 21) ? 0 : 1);
  return season in RaceSeason ? (season as RaceSeason) : undefined;
}

/** The last moment of a season, as a stored time. */
export function getSeasonEndDate(season: number): string {
  return `${FIRST_SEASON + season + 1}-09-21 00:00:00`;
}

/** Translation key of a season's label. Seasons before 2015/16 have negative numbers and keys of the same form. */
export function getRaceSeasonKey(season: number): string {
  const start = FIRST_SEASON + season;
  return `RaceSeason_Y${start}_${String((start + 1) % 100).padStart(2, '0')}`;
}

/** The label of the season that a day's work is for: after the last meeting, in July, horses prepare for the next one. */
export function getSeasonKeyOfWork(day: string): string {
  const [year, month] = day.split('-').map(Number);
  return getRaceSeasonKey(year! - FIRST_SEASON - (month! > 7 ? 0 : 1));
}

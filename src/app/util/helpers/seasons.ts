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

/** The same of the season that the races of a day are in. Nobody races in the first moment of 21 September. */
export function getSeasonKeyOfDay(day: string): string {
  const isAutumn = day.slice(5, 10) >= '09-21';
  return getRaceSeasonKey(Number(day.slice(0, 4)) - FIRST_SEASON - (isAutumn ? 0 : 1));
}

/** Hong Kong wall time. The file stores it as text without a zone; Hong Kong has no summer time. */
const HONG_KONG = 8 * 3600_000;
export const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

export const wallTime = (epoch: number): string =>
  new Date(epoch + HONG_KONG).toISOString().slice(0, 19).replace('T', ' ');

export const epochOf = (text: string): number =>
  Date.parse(`${text.slice(0, 19).replace(' ', 'T')}Z`) - HONG_KONG;

export const dayOf = (text: string): string => text.slice(0, 10);

export const addDays = (day: string, days: number): string => dayText(dayNumber(day) + days);

export const daysBetween = (from: string, to: string): number => dayNumber(to) - dayNumber(from);

/** A season asks this of the same thousand days a million times over. */
const dayNumbers = new Map<string, number>();
function dayNumber(text: string): number {
  const day = text.length > 10 ? text.slice(0, 10) : text;
  let number = dayNumbers.get(day);
  if (number === undefined) dayNumbers.set(day, (number = Date.parse(day) / DAY));
  return number;
}

const dayTexts = new Map<number, string>();
function dayText(number: number): string {
  let text = dayTexts.get(number);
  if (text === undefined) dayTexts.set(number, (text = new Date(number * DAY).toISOString().slice(0, 10)));
  return text;
}

/** 0 is Sunday. */
export const weekday = (day: string): number => (dayNumber(day) + 4) % 7;

/** 0 is 2015/16. A season begins after 21 September, midnight included in the old one. */
export function seasonOf(text: string): number {
  const year = Number(text.slice(0, 4));
  const full = text.length > 10 ? text : `${text} 12:00:00`;
  return year - 2015 - (full > `${year}-09-21 00:00:00` ? 0 : 1);
}

/** Wednesdays and Sundays, New Year's Day and the first of July and October; no racing in high summer. */
export function isRaceDay(day: string): boolean {
  const date = day.slice(5);
  if (date > '07-16' && date < '09-22') return false;
  return [0, 3].includes(weekday(day)) || ['01-01', '07-01', '10-01'].includes(date);
}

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

export interface SampleClock {
  day: string;
  /** Start of every race, milliseconds since the epoch. */
  starts: number[];
  /** Number of the race that is about to start. */
  next: number;
}

const EVERY = 30;

/**
 * The races of the sample day around the present moment: some are over, one is about to start. All of
 * them lie within the day, so late in the evening more are over, and soon after midnight fewer are; at
 * the very edge they move closer together.
 */
export function sampleClock(now: number, races: number, fromFirstRace = false): SampleClock {
  const day = dayOf(wallTime(now));
  const midnight = epochOf(`${day} 00:00:00`);
  const passed = (now - midnight) / MINUTE;
  const last = 24 * 60 - 1;

  // Races start on the five minutes, unless the day is nearly over.
  const onFive = Math.ceil((passed + (fromFirstRace ? 18 : 5)) / 5) * 5;
  const start = last - passed > 30 ? onFive : Math.ceil(passed + (last - passed) / 3);
  const later = Math.min(races - 1, Math.floor((last - start) / 5));
  const earlier = Math.min(races - 1, Math.floor(start / 10));
  const next = fromFirstRace ? 1 : Math.min(Math.max(4, races - later), earlier + 1);

  const before = next === 1 ? 0 : Math.min(EVERY, Math.floor(start / (next - 1)));
  const after = next === races ? 0 : Math.min(EVERY, (last - start) / (races - next));
  const starts = Array.from({ length: races }, (_, i) => {
    const steps = i + 1 - next;
    return midnight + (start + Math.floor(steps * (steps < 0 ? before : after))) * MINUTE;
  });
  return { day, starts, next };
}

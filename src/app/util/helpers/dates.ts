import dayjs, { type ConfigType } from 'dayjs';
import { raceNow, raceNowDate } from './clock';
import type { Translator } from './service-types';

export interface TimeDifference {
  /** Not capped at a day. */
  hours: number;
  minutes: number;
  seconds: number;
}

const DAY = 86_400_000;
/** Translation keys, by `Date.getDay()`. */
export const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

/** Reads a stored time, a day, or either with a "T" before the time. */
export function createDateFromString(text: string, excludeHMS = false): Date {
  const [day = '', time = ''] = formatDateForApple(text).split('T');
  const [year, month, date] = day.split('-').map((part) => parseInt(part, 10));
  const [hours = 0, minutes = 0, seconds = 0] =
    excludeHMS || !time ? [] : time.split(':').map((part) => parseInt(part, 10));
  return new Date(year!, month! - 1, date, hours, minutes, seconds);
}

/** Reads the first full stored time within a text, and fails when there is none. */
export function convertStringToDate(text: string): Date {
  const found = /\d{4}-\d{2}-\d{2} \d{2}:\d{2}:\d{2}/.exec(text);
  if (!found) throw new Error(`There is no date and time in "${text}"`);
  return createDateFromString(found[0]);
}

export function formatDateForApple(text: string): string {
  return text.replace(' ', 'T');
}

export function getCurrentDateTime(): string {
  return raceNow();
}

export function getCurrentDateTimeWithParams(value: ConfigType): string {
  return dayjs(value).format('YYYY-MM-DD HH:mm:ss');
}

export function getCurrentDateTimeFormat2(date = raceNowDate()): string {
  return dayjs(date).format('DD/MM/YY HH:mm:ss');
}

/** A time in the form above; of today the clock alone. */
export function withoutToday(time: string): string {
  const [day, clock] = time.split(' ');
  const [year, month, date] = raceNow().slice(2, 10).split('-');
  return clock && day === `${date}/${month}/${year}` ? clock : time;
}

export function formatDateAsYYYYMMDD(date: Date, useCNText = false): string {
  return dayjs(date).format(useCNText ? 'YYYY年MM月DD日' : 'YYYY-MM-DD');
}

export function formatAMPM(date: Date): string {
  return dayjs(date).format('h:mm a');
}

export function format24Hr(date: Date): string {
  return dayjs(date).format('HH:mm');
}

/** "DD/MM/YYYY HH:mm" of a stored time, or empty. */
export function dayAndTime(time: string | null): string {
  if (!time) return '';
  return `${time.slice(0, 10).split('-').reverse().join('/')} ${format24Hr(createDateFromString(time))}`;
}

/** Short day of race rows, injuries and calendar days, which are matched by this very text. */
export function convertDate2DDMMYY(day: string): string {
  return dayjs(createDateFromString(day)).format('DD/MM/YY');
}

export function getDateStartTime(day: Date | string): string {
  return `${dayOf(day)} 00:00:00`;
}

export function getDateEndTime(day: Date | string): string {
  return `${dayOf(day)} 23:59:59`;
}

export function getWeekday(dayOfWeek: number, translateService: Translator): string | undefined {
  const key = WEEKDAYS[dayOfWeek];
  return key && translateService.instant(key);
}

/** Kick-off of a football match. */
export function getMatchTime(startTime: string): string {
  return dayjs(createDateFromString(startTime)).format('DD/MM HH:mm');
}

/** Whether the second time is later than the first. */
export function isAfterDate(text1?: string | null, text2?: string | null): boolean {
  return !!text1 && !!text2 && createDateFromString(text2) > createDateFromString(text1);
}

export function isOnOrAfterDate(text1?: string | null, text2?: string | null): boolean {
  return !!text1 && !!text2 && createDateFromString(text2) >= createDateFromString(text1);
}

/** How far apart two moments are, started seconds left out. */
export function getTimeDiffFromDate(date1?: Date | null, date2?: Date | null): TimeDifference | undefined {
  if (!date1 || !date2) return undefined;
  return timeDifference(Math.floor(Math.abs(+date1 - +date2) / 1000));
}

/** How far apart two stored times are, a started second counted whole. */
export function getTimeDiff(text1: string, text2: string): TimeDifference {
  return timeDifference(
    Math.ceil(Math.abs(+createDateFromString(text1) - +createDateFromString(text2)) / 1000),
  );
}

export function getDifferenceBetweenTwoDates(earlier: Date, later: Date): { seconds: number } {
  return { seconds: Math.trunc((+later - +earlier) / 1000) };
}

export function getDateDiffBetweenNowAnd(day: string): { seconds: number } {
  return getDifferenceBetweenTwoDates(createDateFromString(raceNow(), true), createDateFromString(day, true));
}

/** Days on the calendar from the second date to the first: a trial in the morning before race day is one day back. */
export function getDaysBetween(date1: Date, date2: Date): number {
  // Rounded, because a day may be an hour short where the clocks change.
  return Math.round((+dayjs(date1).startOf('day') - +dayjs(date2).startOf('day')) / DAY);
}

/** Whether more than the interval has passed since a moment that the app's own clock wrote down. */
export function isOutsideTimeInterval(interval: number, pastDate: Date): boolean {
  return +raceNowDate() - +pastDate > interval;
}

/** A day so many days later, or earlier: "2026-01-01" and -1 give "2025-12-31". */
export function shiftDay(day: string, days: number): string {
  return dayjs(day).add(days, 'day').format('YYYY-MM-DD');
}

export function addMinutes(date: Date, minutes: number): Date {
  return new Date(+date + minutes * 60_000);
}

export function convertHoursToSeconds(hours: number): number {
  return hours * 3600;
}

export function getCurrentYear(): number {
  return raceNowDate().getFullYear();
}

function dayOf(day: Date | string): string {
  return formatDateAsYYYYMMDD(typeof day === 'string' ? createDateFromString(day) : day);
}

function timeDifference(seconds: number): TimeDifference {
  return {
    hours: Math.floor(seconds / 3600),
    minutes: Math.floor((seconds % 3600) / 60),
    seconds: seconds % 60,
  };
}

/** How long ago a day was: the translation key of the words, and the figure that goes in front of "days ago". */
export function sinceDay(days: number): { figure?: number; label: string } {
  if (days > 999) return { label: 'moreThan999Days' };
  return days > 1 ? { figure: days, label: 'daysAgo' } : { label: days === 1 ? 'yesterday' : 'today' };
}

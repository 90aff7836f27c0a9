import type { HorseFormCalendarDay, TrackworkRecord } from '#app/model/horse-form-calendar';
import type { Trackwork } from '#app/model/trackwork';
import { names } from '#app/util/enums/enum';
import { WorkoutTypeOrder } from '#app/util/enums/trackwork';
import { raceToday } from './clock';
import { createDateFromString, formatDateAsYYYYMMDD } from './dates';

/** Days without any work from which a horse counts as absent. */
const ABSENCE = 4;

/**
 * A horse's days from the newest to the oldest one, both "YYYY-MM-DD" and included: newest first, as the runs around
 * them are listed. Of the time before its first known work, only days with a vet record or a change of trainer are
 * there: nothing is known of the others.
 */
export function trackworkDays(
  record: TrackworkRecord,
  newest: string,
  oldest: string,
): HorseFormCalendarDay[] {
  return [...workingDays(record, newest, oldest), ...loneDays(record, newest, oldest)];
}

/** Where a run stands for its day, the horse's change of trainer on that day still has to be told; nothing without one. */
export function dayOfMove({ trainerChanges }: TrackworkRecord, day: string): HorseFormCalendarDay[] {
  const none = { since: null, trackworks: [], injuries: [], voidedRaces: [] };
  const move = calendarDay({ ...none, trainerChanges }, day);
  return move.trainerChange ? [{ ...move, isLone: true }] : [];
}

function loneDays(record: TrackworkRecord, newest: string, oldest: string): HorseFormCalendarDay[] {
  const { since, injuries, trainerChanges } = record;
  const events = [
    ...injuries.map(({ InjuryDate }) => InjuryDate),
    ...trainerChanges.map(({ ChangeDate }) => ChangeDate),
  ].map((date) => date.slice(0, 10));
  return [...new Set(events)]
    .filter((day) => day >= oldest && day <= newest && !(since && day >= since))
    .sort()
    .reverse()
    .map((day) => ({ ...calendarDay(record, day), isLone: true }));
}

function workingDays(record: TrackworkRecord, newest: string, oldest: string): HorseFormCalendarDay[] {
  if (!record.since) return [];
  const first = oldest > record.since ? oldest : record.since;
  const trackworks = record.trackworks.filter(
    ({ WorkoutDate }) => WorkoutDate >= first && WorkoutDate <= `${newest}~`,
  );
  const days: HorseFormCalendarDay[] = [];
  for (const date = createDateFromString(newest); ; date.setDate(date.getDate() - 1)) {
    const day = formatDateAsYYYYMMDD(date);
    if (day < first) break;
    days.push(calendarDay({ ...record, trackworks }, day));
  }
  markAbsences(days);
  return days;
}

/** One entry for each kind of work of a day: what a horse did twice shows once. */
export function getUniqueTrackworks<T extends { WorkoutDisplayType?: unknown; WorkoutTrackID?: unknown }>(
  trackworks?: readonly T[] | null,
): T[] {
  const works = trackworks ?? [];
  const isSame = (a: T, b: T) =>
    a.WorkoutDisplayType === b.WorkoutDisplayType && a.WorkoutTrackID === b.WorkoutTrackID;
  return works.filter((work, i) => works.findIndex((first) => isSame(first, work)) === i);
}

function calendarDay(record: TrackworkRecord, dateValue: string): HorseFormCalendarDay {
  const isThatDay = (date: string) => date.startsWith(dateValue);
  const trackworkCollections = record.trackworks.filter((work) => isThatDay(work.WorkoutDate));
  return {
    dateValue,
    trackworkCollections,
    hardest: hardestOf(trackworkCollections.filter((work) => work.Scratched !== 1)),
    injury: record.injuries.find(({ InjuryDate }) => isThatDay(InjuryDate)) ?? null,
    trainerChange: record.trainerChanges.find(({ ChangeDate }) => isThatDay(ChangeDate)) ?? null,
    isScratched: trackworkCollections.some((work) => work.Scratched === 1),
    isVoidedRace: record.voidedRaces.some(({ RaceDateTime }) => isThatDay(RaceDateTime)),
    absentDays: 0,
  };
}

const HARDNESS = names(WorkoutTypeOrder) as string[];

function hardestOf(works: readonly Trackwork[]): Trackwork | null {
  const hardness = (work: Trackwork) => HARDNESS.indexOf(work.WorkoutDisplayType);
  return [...works].sort((a, b) => hardness(b) - hardness(a))[0] ?? null;
}

/** Marks each run of days without work that is longer than a rest. Days to come are no absence. */
function markAbsences(days: HorseFormCalendarDay[]): void {
  const today = raceToday();
  const isIdle = (day?: HorseFormCalendarDay) => !!day && !day.hardest && day.dateValue <= today;
  for (let start = 0; start < days.length; start++) {
    let end = start;
    while (isIdle(days[end])) end++;
    const absence = days.slice(start, end);
    if (absence.length >= ABSENCE) for (const day of absence) day.absentDays = absence.length;
    start = end;
  }
}

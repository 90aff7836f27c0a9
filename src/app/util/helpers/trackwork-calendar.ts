import type { HorseFormCalendarDay, HorseFormCalendarRow, Workout } from '#app/model/horse-form-calendar';
import { names } from '#app/util/enums/enum';
import { WorkoutTypeOrder } from '#app/util/enums/trackwork';
import { raceNow } from './clock';
import { addMinutes, convertDate2DDMMYY, createDateFromString, formatDateAsYYYYMMDD } from './dates';
import { groupArrayByKey } from './lists';

interface TrainerChange {
  ChangeDate: string;
  FromTrainerName: string;
  ToTrainerName: string;
}
interface Injury {
  FormattedInjuryDate: string;
  Details: string;
}
interface VoidedRace {
  RaceDateTime: string;
}

/** What the calendar asks of the database service. */
export interface TrackworkQueries {
  /** All workouts of a horse from a first to a last day. */
  getTrackworkByDate(horseId: number, startDate: string, endDate: string): Promise<Workout[]>;
  getTrackworkTrainerChange(horseId: number, firstDay: string, lastDay: string): Promise<TrainerChange[]>;
}

/** Days without any work from which a horse counts as absent. */
const ABSENCE = 4;

/**
 * The days from the newer of two runs back to the day after the older one, newest first, as the records around
 * them are listed. Nothing when there is no day between.
 */
export async function getTrackworkCalendarBoxesDates(
  _horseFormRecords: unknown,
  _selectedRaceId: unknown,
  dbProvider: TrackworkQueries,
  horseId: number,
  nextDate: Date,
  _currentDate: Date,
  dayCount: number,
  _jockeyId?: unknown,
): Promise<HorseFormCalendarDay[] | undefined> {
  if (dayCount <= 0) return undefined;
  const dates = Array.from({ length: dayCount }, (_, back) => {
    const date = new Date(nextDate.getFullYear(), nextDate.getMonth(), nextDate.getDate() - back);
    return formatDateAsYYYYMMDD(date);
  });
  const workouts = await dbProvider.getTrackworkByDate(horseId, dates.at(-1)!, dates[0]!);
  const byDay = groupArrayByKey(
    workouts.map((workout) => ({ workout, day: workout.WorkoutDate.slice(0, 10) })),
    'day',
  )!;
  const days = dates.map((date) =>
    calendarDay(
      horseId,
      date,
      (byDay[date] ?? []).map(({ workout }) => workout),
    ),
  );
  markAbsences(days);
  return days;
}

/** The days in rows of as many weeks as the layout has room for, with what else happened on them. */
export async function getCalendarRow(
  daysList: HorseFormCalendarDay[],
  isMobile: boolean,
  dbProvider: TrackworkQueries,
  horseInjuries: readonly Injury[] | null | undefined,
  voidedRaces: readonly VoidedRace[] | null | undefined,
  _isFirstRecord: boolean,
  /** Weeks side by side, 1 to 4. */
  currentLayout?: number | null,
): Promise<HorseFormCalendarRow[]> {
  const weeks = Math.min(4, Math.max(1, currentLayout ?? (isMobile ? 1 : 3)));
  const [newest, oldest] = [daysList[0], daysList.at(-1)];
  if (!newest || !oldest) return [];
  const dayAfter = formatDateAsYYYYMMDD(addMinutes(createDateFromString(newest.dateValue), 36 * 60));
  const changes = await dbProvider.getTrackworkTrainerChange(newest.horseId, oldest.dateValue, dayAfter);
  const rows: HorseFormCalendarRow[] = [];
  for (let start = 0; start < daysList.length; start += 7) {
    const { t1 } = trackworkOneColumn(changes, start, daysList, horseInjuries, voidedRaces);
    const column = (start / 7) % weeks;
    if (column === 0) rows.push({ table1: t1 });
    else rows.at(-1)![`table${column + 1}` as 'table2'] = t1;
  }
  return rows;
}

/** Up to seven days from an index on, each with the trainer change, injury and voided race that fell on it. */
export function trackworkOneColumn(
  result: readonly TrainerChange[] | null | undefined,
  currentBoxIndex: number,
  daysList: readonly HorseFormCalendarDay[],
  horseInjuries?: readonly Injury[] | null,
  voidedRaces?: readonly VoidedRace[] | null,
): { t1: HorseFormCalendarDay[] } {
  const t1 = daysList.slice(currentBoxIndex, currentBoxIndex + 7).filter(Boolean);
  for (const day of t1) {
    if (!day.dateValue) continue;
    const change = result?.find(({ ChangeDate }) => ChangeDate.startsWith(day.dateValue));
    if (change) {
      day.trainerChangeDate = change.ChangeDate;
      day.fromTrainer = change.FromTrainerName;
      day.toTrainer = change.ToTrainerName;
    }
    const shortDate = convertDate2DDMMYY(day.dateValue);
    const injury = horseInjuries?.find(({ FormattedInjuryDate }) => FormattedInjuryDate === shortDate);
    if (injury) day.injury = injury.Details;
    if (voidedRaces?.some(({ RaceDateTime }) => RaceDateTime.startsWith(day.dateValue))) {
      day.isVoidedRace = true;
    }
  }
  return { t1 };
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

function calendarDay(horseId: number, dateValue: string, workouts: Workout[]): HorseFormCalendarDay {
  const order = names(WorkoutTypeOrder) as string[];
  const hardness = (work: Workout) => order.indexOf(work.WorkoutDisplayType);
  const hardest = [...workouts].sort((a, b) => hardness(b) - hardness(a))[0];
  const [, month, day] = dateValue.split('-').map(Number);
  return {
    horseId,
    dateValue,
    workoutDate: hardest ? dateValue : '',
    dateDisplay: `${day}/${month}`,
    trackworkCollections: hardest ? workouts : null,
    workoutType: hardest?.WorkoutDisplayType ?? '',
    workoutTrackID: hardest?.WorkoutTrackID ?? 0,
    raceCourse: hardest?.RaceCourse ?? -1,
    hasSwimming: workouts.some((work) => work.WorkoutDisplayType === 'Swimming'),
    gallopPairsHorse1: hardest?.HorseAcc1 ?? '',
    gallopPairsHorse2: hardest?.HorseAcc2 ?? '',
    injury: '',
    trainerChangeDate: '',
    fromTrainer: '',
    toTrainer: '',
    scratched: workouts.some((work) => work.Scratched === 1) ? 1 : 0,
    isVoidedRace: false,
    isAbsent: false,
    isAbsentStart: false,
    isAbsentEnd: false,
    absentDays: 0,
  };
}

/** Marks each run of days without work that is longer than a rest. Days to come are no absence. */
function markAbsences(days: HorseFormCalendarDay[]): void {
  const today = raceNow().slice(0, 10);
  const isIdle = (day?: HorseFormCalendarDay) => !!day && !day.trackworkCollections && day.dateValue <= today;
  for (let start = 0; start < days.length; start++) {
    let end = start;
    while (isIdle(days[end])) end++;
    const absence = days.slice(start, end);
    if (absence.length >= ABSENCE) {
      absence.forEach((day) => Object.assign(day, { isAbsent: true, absentDays: absence.length }));
      absence[0]!.isAbsentStart = true;
      absence.at(-1)!.isAbsentEnd = true;
    }
    start = end;
  }
}

import { type HorseFormCalendarDay } from '#app/model/horse-form-calendar';
import { type Trackwork } from '#app/model/trackwork';
import { VIEW_MODE } from '#app/util/enums/screens';
import { WorkoutTrack } from '#app/util/enums/trackwork';
import { raceToday } from '#app/util/helpers/clock';
import { shiftDay } from '#app/util/helpers/dates';
import { convertTime } from '#app/util/helpers/race-times';

/** What a day is shown as. Only what stands above "work" can be opened. */
export type DayKind =
  'scratched' | 'void' | 'race' | 'trial' | 'vet' | 'trainer' | 'gallop' | 'work' | 'idle' | 'absent';

/** A day, or several of an absence. */
export interface StripCell {
  day: HorseFormCalendarDay;
  kind: DayKind;
  /** Names of its looks, the kind first. */
  looks: string;
  /** How many days it covers. */
  span: number;
  /** Day and month. */
  date: string;
  /** Translation key of what it shows in place of the date. */
  label?: string;
  /** Below the label: the last section of a gallop, and who rode it. Of a lone day, its date. */
  details: string[];
  canOpen: boolean;
}

const LABELS: Partial<Record<DayKind, string>> = {
  scratched: 'calendarScratched',
  void: 'voidShort',
  race: 'Race',
  trial: 'trialShort',
  vet: 'calendarVet',
  trainer: 'calendarTrainer',
  gallop: 'Gallop',
};

/**
 * Days in their order, in weeks of seven. Lone ones have rows of their own, but for one that is next in line. `jockey`
 * is who rides the horse next.
 */
export function stripWeeks(
  days: readonly HorseFormCalendarDay[],
  mode: VIEW_MODE = VIEW_MODE.SUMMARY,
  jockey = '',
): StripCell[][] {
  const today = raceToday();
  const weeks: StripCell[][] = [];
  const firstLone = days.findIndex(({ isLone, dateValue }, i) => {
    const former = days[i - 1];
    return isLone && !(former && shiftDay(former.dateValue, -1) === dateValue);
  });
  const end = firstLone < 0 ? days.length : firstLone;
  const starts = [...everySeventh(0, end), ...everySeventh(end, days.length)];
  for (const [i, start] of starts.entries()) {
    const week: StripCell[] = [];
    for (const day of days.slice(start, starts[i + 1])) {
      const [cell, before] = [cellOf(day, mode, jockey, today), week.at(-1)];
      const goesOn = cell.kind === 'absent' && before?.kind === 'absent' && !cell.label && !before.label;
      if (goesOn) before.span++;
      else week.push(cell);
    }
    weeks.push(week);
  }
  return weeks;
}

function everySeventh(first: number, end: number): number[] {
  return Array.from({ length: Math.ceil((end - first) / 7) }, (_, week) => first + week * 7);
}

export function kindOf(day: HorseFormCalendarDay): DayKind {
  const { hardest } = day;
  if (day.isScratched) return 'scratched';
  if (day.isVoidedRace) return 'void';
  if (hardest?.WorkoutDisplayType === 'Race') return 'race';
  if (hardest?.WorkoutDisplayType === 'BarrierTrial') return 'trial';
  if (day.injury) return 'vet';
  if (day.trainerChange) return 'trainer';
  if (hardest) return hardest.WorkoutDisplayType === 'Gallop' ? 'gallop' : 'work';
  return day.absentDays ? 'absent' : 'idle';
}

function cellOf(day: HorseFormCalendarDay, mode: VIEW_MODE, jockey: string, today: string): StripCell {
  const { hardest, dateValue } = day;
  const kind = kindOf(day);
  const isToday = dateValue === today;
  const [, month, date] = dateValue.split('-').map(Number);
  const looks = {
    today: isToday,
    conghua: hardest?.WorkoutTrackID === WorkoutTrack.Conghua,
    pair: !!hardest?.HorseAcc1,
    jockey: !!jockey && hardest?.JockeyName === jockey,
    'trainer-rode': hardest?.StableRider === 'trainer',
    'assistant-rode': hardest?.StableRider === 'assistant',
    hurt: !!day.injury && kind !== 'vet',
  };
  return {
    day,
    kind,
    looks: [kind, ...Object.entries(looks).flatMap(([look, isOn]) => (isOn ? look : []))].join(' '),
    span: 1,
    date: `${date}/${month}`,
    label: isToday ? 'calendarToday' : LABELS[kind],
    details: day.isLone ? [`${date}/${month}`] : kind === 'gallop' ? detailsOf(hardest!, mode) : [],
    canOpen: kind in LABELS,
  };
}

function detailsOf(gallop: Trackwork, mode: VIEW_MODE): string[] {
  if (mode === VIEW_MODE.SUMMARY) return [];
  const sections = [1, 2, 3, 4].map((number) => gallop[`TrackworkSectionTime${number as 1}`] ?? -1);
  const last = convertTime(
    sections.findLast((time) => time > 0),
    true,
  );
  return mode === VIEW_MODE.DETAIL ? [last] : [last, gallop.JockeyAbbrName ?? ''];
}

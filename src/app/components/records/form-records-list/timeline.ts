import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { type HorseFormCalendarDay, type TrackworkRecord } from '#app/model/horse-form-calendar';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type HorseInjury } from '#app/model/horse-injury';
import { type OverseasFormRecord } from '#app/model/overseas-record';
import { dayOfMove, trackworkDays } from '#app/util/helpers/trackwork-days';
import { Util } from '#app/util/util';

/** All that is known of what a horse did. Each list runs from the newest to the oldest. */
export interface HorseLife {
  races: readonly HorseFormRecord[];
  trials: readonly BarrierTrialRecord[];
  abroad: readonly OverseasFormRecord[];
  trackwork: TrackworkRecord;
}

/** `injury` is what a vet found on the very day. */
type Run =
  | { kind: 'race'; id: string; race: HorseFormRecord; injury?: HorseInjury }
  | { kind: 'trial'; id: string; trial: BarrierTrialRecord; injury?: HorseInjury }
  | { kind: 'abroad'; id: string; race: OverseasFormRecord };

/** One block of the list. Its id stays the same when the list is made anew. */
export type TimelineEntry = Run | DaysEntry | SeasonEntry;

/** Stands between two runs, after the last one, or before the first. */
export interface DaysEntry {
  kind: 'days';
  id: string;
  /** Those that are on record. */
  days: readonly HorseFormCalendarDay[];
  /** From run to run, or from the last one to today. */
  gap: number;
  /** The first of the days, "YYYY-MM-DD", when nothing is known of those before it. */
  since?: string;
}

/** Stands above what happened in a season. */
export interface SeasonEntry {
  kind: 'season';
  id: string;
  /** Translation key; none above the races that the horse ran before it came here. */
  season: string | null;
  /** The horse's ratings in its races of that season, as "62" or "62–75". */
  ratings: string;
}

/**
 * A horse's life from today ("YYYY-MM-DD") back to its first day as one list: its runs, the days between two of them,
 * and a head for each season. With a filter, the races that pass it stand alone under their seasons.
 */
export function timelineOf(
  life: HorseLife,
  today: string,
  filter?: (race: HorseFormRecord) => boolean,
): TimelineEntry[] {
  const entries: TimelineEntry[] = [];
  let season: string | null | undefined;
  const enter = (next: string | null) => {
    if (next === season) return;
    season = next;
    const races = life.races.filter(({ SeasonDisplay }) => SeasonDisplay === next);
    entries.push({ kind: 'season', id: `season-${next}`, season, ratings: rangeOfRatings(races) });
  };
  let newest = today;
  let nextRun = today;
  const addDaysAfter = (day: string) => {
    const oldest = day && Util.shiftDay(day, 1);
    const days = trackworkDays(life.trackwork, newest, oldest);
    if (day) days.push(...dayOfMove(life.trackwork, day));
    const first = days.at(-1)?.dateValue;
    if (first) {
      const gap = day ? daysFrom(day, nextRun) : daysFrom(first, newest) + 1;
      const { since: firstWork } = life.trackwork;
      const since = day && firstWork && firstWork > oldest && firstWork <= newest ? firstWork : undefined;
      entries.push({ kind: 'days', id: `days-${days[0]!.dateValue}`, days, gap, since });
    }
    newest = day && Util.shiftDay(day, -1);
    nextRun = day;
  };

  if (!filter) enter(Util.getSeasonKeyOfDay(today));
  for (const { run, time, season: ofRun } of runsOf(life)) {
    if (filter && !(run.kind === 'race' && filter(run.race))) continue;
    if (!filter) addDaysAfter(time.slice(0, 10));
    enter(ofRun);
    entries.push(run);
  }
  if (!filter) addDaysAfter('');
  return entries;
}

/** The first entries, with so many runs among them. */
export function withRuns(entries: readonly TimelineEntry[], count: number): readonly TimelineEntry[] {
  let runs = 0;
  const end = entries.findIndex((entry) => isRun(entry) && ++runs > count);
  return end < 0 ? entries : entries.slice(0, end);
}

export const isRun = ({ kind }: TimelineEntry): boolean => kind !== 'season' && kind !== 'days';

const daysFrom = (day: string, later: string) =>
  Util.getDaysBetween(Util.createDateFromString(later), Util.createDateFromString(day));

interface DatedRun {
  run: Run;
  time: string;
  season: string | null;
}

/** All runs, newest first. */
function runsOf({ races, trials, abroad, trackwork }: HorseLife): DatedRun[] {
  const injuryOn = (time: string) =>
    trackwork.injuries.find(({ InjuryDate }) => InjuryDate.startsWith(time.slice(0, 10)));
  const runs: DatedRun[] = [
    ...races.map((race) => ({
      run: {
        kind: 'race' as const,
        id: `race-${race.RaceHorseID}`,
        race,
        injury: injuryOn(race.RaceDateTime),
      },
      time: race.RaceDateTime,
      season: race.SeasonDisplay,
    })),
    ...trials.map((trial) => ({
      run: {
        kind: 'trial' as const,
        id: `trial-${trial.BarrierTrialID}`,
        trial,
        injury: injuryOn(trial.TrialDate),
      },
      time: trial.TrialDate,
      season: Util.getSeasonKeyOfDay(trial.TrialDate),
    })),
    ...abroad.map((race) => ({
      run: { kind: 'abroad' as const, id: `abroad-${race.RaceID}`, race },
      time: race.RaceDateTime,
      season: Util.getSeasonKeyOfDay(race.RaceDateTime),
    })),
  ];
  runs.sort((a, b) => (a.time < b.time ? 1 : a.time > b.time ? -1 : 0));
  const firstHere = runs.findLastIndex(({ run }) => run.kind !== 'abroad');
  return runs.map((run, i) => (i > firstHere ? { ...run, season: null } : run));
}

function rangeOfRatings(races: readonly HorseFormRecord[]): string {
  const ratings = races.map(({ HorseRating }) => HorseRating).filter((rating) => rating > 0);
  return ratings.length ? [...new Set([Math.min(...ratings), Math.max(...ratings)])].join('–') : '';
}

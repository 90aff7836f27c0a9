/*
 * Builds the days of a horse's calendar, newest first, from separate lists of work, incidents and
 * races. The lists are first indexed by a "YYYY-MM-DD" text, then a day is made for each date and
 * filled from them. Absences are marked last, since they depend on the days around. Whether the
 * horse worked is noted before the gear filter applies, so filtering hides work without turning it
 * into an absence.
 */
import { DayDetails, TrackworkCalendarDay } from '#app/model/trackwork-calendar-day';
import { type Trackwork } from '#app/model/trackwork';
import { type TrackworkIncident, type VoidedRace } from '#app/providers/data/racing-data/queries/trackwork';
import { type ShownKinds } from '#app/providers/records/trackwork-view/trackwork-view';
import { hasFilm, stayedOut } from '#app/providers/records/trackwork-actions/trackwork-actions';
import { names } from '#app/util/enums/enum';
import { WorkoutTrack, WorkoutTypeOrder } from '#app/util/enums/trackwork';
import { raceNow } from '#app/util/helpers/clock';
import { createDateFromString, formatDateAsYYYYMMDD } from '#app/util/helpers/dates';
import { wornGear } from '#app/util/helpers/gear';

/** All that is known of a horse's days. */
export interface HorseDays {
  /**
   * In any order: the work is grouped by date and sorted within its day.
   */
  trackworks: readonly Trackwork[];
  /** Gear of which a day's work must have had one piece; empty for any. */
  gear: readonly string[];
  scratched: readonly Pick<TrackworkIncident, 'WorkoutDate'>[];
  fouls: readonly TrackworkIncident[];
  voidedRaces: readonly Pick<VoidedRace, 'RaceDateTime'>[];
  /** "YYYY-MM-DD", when there is one. */
  nextRaceDay?: string | null;
}

/** The Sunday that ends this week, and how many days there are until then. */
export function calendarStart(today = raceNow()): { startDate: Date; todayDiff: number } {
  const date = createDateFromString(today, true);
  // The remainder turns Sunday's 7 into 0: Wednesday gives 7 - 3 = 4, Sunday (7 - 0) % 7 = 0.
  const todayDiff = (7 - date.getDay()) % 7;
  // A negative count of days goes forward.
  return { startDate: dayBefore(date, -todayDiff), todayDiff };
}

/** The days from the start back into the past, newest first. */
export function calendarDays(startDate: Date, count: number, known: HorseDays): TrackworkCalendarDay[] {
  const trackworks = new Map<string, Trackwork[]>();
  for (const work of known.trackworks) {
    const date = dayOf(work);
    trackworks.set(date, [...(trackworks.get(date) ?? []), work]);
  }
  const scratched = new Set(known.scratched.map(dayOf));
  const voided = new Set(known.voidedRaces.map(({ RaceDateTime }) => RaceDateTime.slice(0, 10)));
  // With two fouls on one date the later in the list is kept.
  const fouls = new Map(known.fouls.map((foul) => [dayOf(foul), foul]));
  const worked: boolean[] = [];
  const days = Array.from({ length: count }, (_, index) => {
    const day = new TrackworkCalendarDay(dayBefore(startDate, index), index);
    const date = formatDateAsYYYYMMDD(day.date);
    const work = trackworks.get(date) ?? [];
    // Taken from the unfiltered work; entries that the horse stayed out of do not count.
    worked.push(work.some((entry) => !stayedOut(entry)));
    // The filter also makes a new array, which fill() may sort without touching the grouped lists.
    fill(day, withoutRepeatedTrots(work).filter(inGear(known.gear)));
    day.isScratched = scratched.has(date);
    day.isVoidedRace = voided.has(date);
    day.raceFoul = fouls.get(date);
    day.isFoul = !!day.raceFoul;
    day.isNextRaceDay = date === known.nextRaceDay;
    return day;
  });
  // Has to wait for the whole list, because a stretch is known only by the older work that closes
  // it.
  markAbsences(days, worked);
  return days;
}

/** How many things a day has to show. */
export function showingCount(day: TrackworkCalendarDay, kinds: ShownKinds): number {
  // Starts from the total and takes off the hidden kinds, so races and other work count whatever
  // is switched off.
  const { trackworks, gallopCount, trottingCount, swimmingCount } = day;
  return (
    trackworks.length -
    (kinds.isGallop ? 0 : gallopCount) -
    (kinds.isTrotting ? 0 : trottingCount) -
    (kinds.isSwimming ? 0 : swimmingCount)
  );
}

/**
 * Typed as unknown so that includes() accepts a track that is null.
 */
const MAIN_TRACKS: readonly unknown[] = [
  WorkoutTrack.SmT,
  WorkoutTrack.AWT,
  WorkoutTrack.TurG,
  WorkoutTrack.RC,
  WorkoutTrack.RGal,
];

/** A day of easy work, which steps back behind the others. */
export function isCalendarLightCell(trackworks: readonly Trackwork[], isCongHua: boolean): boolean {
  if (isCongHua || !trackworks.length) return false;
  if (trackworks.some(({ WorkoutTrackID }) => MAIN_TRACKS.includes(WorkoutTrackID))) return false;
  // A single swim is not light; two entries of any kind off the main tracks are.
  return trackworks.length > 1 || trackworks[0]!.WorkoutDisplayType !== 'Swimming';
}

/**
 * The first ten characters must match what formatDateAsYYYYMMDD gives, or the lookups by date find
 * nothing.
 */
const dayOf = ({ WorkoutDate }: { WorkoutDate: string }) => WorkoutDate.slice(0, 10);

export function dayBefore(date: Date, days: number): Date {
  // Date carries over a day outside the month: five days before 4 January is day -1, which is 30
  // December. Counting calendar days rather than hours keeps this right when the clocks change.
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() - days);
}

const inGear =
  (gear: readonly string[]) =>
  ({ HorseGearList }: Trackwork): boolean =>
    // A race has its gear from the race card.
    !gear.length || wornGear(HorseGearList).some((code) => gear.includes(code));

const FROM_LIGHT_TO_HARD = names(WorkoutTypeOrder) as string[];
/**
 * A kind that is not in the list gets -1 and so sorts behind the known ones.
 */
const hardness = ({ WorkoutDisplayType }: Trackwork) => FROM_LIGHT_TO_HARD.indexOf(WorkoutDisplayType);

function fill(day: TrackworkCalendarDay, entries: Trackwork[]): void {
  const isKind = (kind: string) => (entry: Trackwork) => entry.WorkoutDisplayType === kind;
  const count = (kind: string) => entries.filter(isKind(kind)).length;
  // Sorted before the steps below, which rely on the hardest entry being first and on indexes into
  // this order.
  day.trackworks = entries.sort((a, b) => hardness(b) - hardness(a));
  [day.gallopCount, day.trottingCount, day.swimmingCount] = [
    count('Gallop'),
    count('Trotting'),
    count('Swimming'),
  ];
  day.isCongHua = entries.some(({ WorkoutTrackID }) => WorkoutTrackID === WorkoutTrack.Conghua);
  const first = entries[0];
  // Only the first entry decides the type, and only if it has the matching ID; otherwise the day
  // keeps the type it had.
  if (first?.BarrierTrialID && isKind('BarrierTrial')(first)) day.detailType = DayDetails.BarrierTrial;
  if (first?.RaceID && isKind('Race')(first)) day.detailType = DayDetails.Race;
  day.videoTrackworkIdx = entries.findIndex(hasFilm);
  day.hasVideo = day.videoTrackworkIdx >= 0;
}

/** The trotting ring reports some trots twice, under two types. */
function withoutRepeatedTrots(entries: Trackwork[]): Trackwork[] {
  const isInRing = (type: number) => (entry: Trackwork) =>
    entry.WorkoutTypeID === type && entry.WorkoutTrackID === WorkoutTrack.Trottingring;
  // Type 9 is dropped only when the day also has a type 8 in the ring; alone it stays.
  return entries.some(isInRing(8)) ? entries.filter((entry) => !isInRing(9)(entry)) : entries;
}

/** A stretch without work lies between two days with some: whoever has not come back yet may have worked unseen. */
function markAbsences(days: TrackworkCalendarDay[], worked: readonly boolean[]): void {
  // Starts behind the newest day with work; without any, indexOf gives -1, last is 0 and the loop
  // does not run. With work at 5, 9 and 11, it marks 6 to 8 as three days and 10 as one.
  for (let last = worked.indexOf(true) + 1; last > 0 && last < days.length; last++) {
    if (worked[last]) continue;
    const next = worked.indexOf(true, last);
    // No older work closes this stretch, so it and what lies beyond stay unmarked.
    if (next < 0) return;
    const stretch = days.slice(last, next);
    // Days run backwards, so the last of the stretch is where the absence began and the first is
    // where it ended.
    const absentStartDate = stretch.at(-1)!.date;
    for (const day of stretch)
      Object.assign(day, { isAbsent: true, absentDays: stretch.length, absentStartDate });
    stretch[0]!.isAbsentEnd = true;
    // Jumps to the day with work that closed the stretch; the loop's own step then moves past it.
    last = next;
  }
}

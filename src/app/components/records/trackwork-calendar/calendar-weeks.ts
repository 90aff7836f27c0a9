import { type TrackworkCalendarDay } from '#app/model/trackwork-calendar-day';
import { type Trackwork } from '#app/model/trackwork';
import { type ShownKinds } from '#app/providers/records/trackwork-view/trackwork-view';
import { hasFilm, hasResult } from '#app/providers/records/trackwork-actions/trackwork-actions';
import { WorkoutTrack } from '#app/util/enums/trackwork';
import { placeOf } from '#app/util/helpers/placing';
import { longestWordOf } from '#app/util/helpers/texts';
import { getUniqueTrackworks } from '#app/util/helpers/trackwork-days';
import { sectionsOf } from '../trackwork-detail/section-times';
import { isCalendarLightCell, showingCount } from './calendar-days';

/** Longer than these days is an absence worth a word. */
const REST = 2;

/** A row of the calendar, ready to be drawn. */
export interface CalendarWeek {
  /** 0 for this week, 1 for the one before. */
  number: number;
  year: number;
  /** Monday first. */
  days: CalendarCell[];
}

export interface CalendarCell {
  day: TrackworkCalendarDay;
  /** Day and month. */
  date: string;
  isToday: boolean;
  /** Names of its looks. */
  looks: string;
  lines: WorkLine[];
  hasSwum: boolean;
  /** There is more to it than shows: the day opens. */
  hasMore: boolean;
  /** On the last day of an absence: how long it was. */
  awayDays: number;
}

/** A piece of work in a cell. */
export interface WorkLine {
  work: Trackwork;
  /** Also the translation key of its label. */
  kind: string;
  /** A race or a trial. */
  isRun: boolean;
  hasFilm: boolean;
  hasResult: boolean;
  /** How often it did the same; 0 for once. */
  times: number;
  /** Translation key of where; empty where nobody asks. */
  track: string;
  /** Of a run, in metres. */
  distance: string;
  /** Of a race, on its day; 0 when that is not known. */
  raceNum: number;
  /** Of a run; 0 without one. */
  place: number;
  rider: string;
  /** In letters, for the width of the name. */
  longestWord: number;
  sections: string;
}

/** `todayDiff` is the index of today. Days come newest first, whole weeks from a Sunday on. */
export function calendarWeeks(
  days: readonly TrackworkCalendarDay[],
  todayDiff: number,
  kinds: ShownKinds,
  firstWeek = 0,
): CalendarWeek[] {
  return Array.from({ length: days.length / 7 - firstWeek }, (_, i) => {
    const number = firstWeek + i;
    const week = days.slice(number * 7, number * 7 + 7);
    return {
      number,
      year: week[0]!.date.getFullYear(),
      days: week.reverse().map((day) => cellOf(day, todayDiff, kinds)),
    };
  });
}

function cellOf(day: TrackworkCalendarDay, todayDiff: number, kinds: ShownKinds): CalendarCell {
  const { date, index, trackworks } = day;
  const hidden = [!kinds.isGallop && 'Gallop', !kinds.isTrotting && 'Trotting', 'Swimming'];
  const shown = getUniqueTrackworks(trackworks).filter(
    ({ WorkoutDisplayType }) => !hidden.includes(WorkoutDisplayType),
  );
  const count = showingCount(day, kinds);
  const looks = {
    today: index === todayDiff,
    coming: index < todayDiff,
    raceday: day.isNextRaceDay,
    away: day.absentDays > REST,
    scratched: day.isScratched,
    conghua: day.isCongHua,
    light: isCalendarLightCell(trackworks, day.isCongHua),
  };
  return {
    day,
    date: `${date.getDate()}/${date.getMonth() + 1}`,
    isToday: looks.today,
    looks: Object.entries(looks)
      .flatMap(([look, isOn]) => (isOn ? look : []))
      .join(' '),
    lines: shown.map((work) => lineOf(work, trackworks)),
    hasSwum: kinds.isSwimming && !day.hasVideo && day.swimmingCount > 0,
    hasMore: count > 1 || (count > 0 && day.isFoul) || shown.some(({ HorseAcc1 }) => HorseAcc1),
    awayDays: day.isAbsentEnd && looks.away ? day.absentDays : 0,
  };
}

function lineOf(work: Trackwork, trackworks: readonly Trackwork[]): WorkLine {
  const { WorkoutDisplayType: kind, WorkoutTrackID, raceCourseDisplayed: badge, FinishPlace } = work;
  const same = trackworks.filter(
    (other) => other.WorkoutDisplayType === kind && other.WorkoutTrackID === WorkoutTrackID,
  );
  const isRun = kind === 'Race' || kind === 'BarrierTrial';
  const rider = work.JockeyAbbrName ?? '';
  return {
    work,
    kind,
    isRun,
    hasFilm: hasFilm(work),
    hasResult: hasResult(work),
    times: same.length > 1 ? same.length : 0,
    track: isRun ? (badge?.raceCourseShortForm ?? '') : getTrackShortTranslate(WorkoutTrackID, kind),
    distance: (isRun && badge?.raceDistanceDisplayedFull) || '',
    raceNum: (kind === 'Race' && work.TrackworkCumulativeTime) || 0,
    place: (isRun && placeOf(FinishPlace)) || 0,
    rider,
    longestWord: longestWordOf(rider),
    sections: kind === 'Gallop' ? sectionsOf(work) : '',
  };
}

/** Key of a track's short name; empty for the places of easy work. */
function getTrackShortTranslate(track: number | null, kind: string): string {
  const isRidden = kind === 'Gallop' || kind === 'Trotting';
  if (track === WorkoutTrack.AWT) return isRidden ? 'allWeatherShortNew' : 'allWeatherShort';
  if (track === WorkoutTrack.Turf) return 'turfShort';
  return track === WorkoutTrack.Conghua ? 'RaceCourse_CongHua_Short' : '';
}

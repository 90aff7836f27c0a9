/*
 * Checks the calendar's days against a fixed clock and small lists of work. A helper builds two
 * weeks and looks a day up by its date in January, so that the cases can speak of dates instead of
 * indexes. Covered are the start of the calendar, absences, the gear filter, films, counts and
 * light days.
 */
import { afterEach, expect, it } from 'vitest';
import { type Trackwork } from '#app/model/trackwork';
import { setRaceNow } from '#app/util/helpers/clock';
import {
  calendarDays,
  calendarStart,
  type HorseDays,
  isCalendarLightCell,
  showingCount,
} from './calendar-days';

// The clock is shared, so the time set by one test must not reach the next.
afterEach(() => setRaceNow());

const work = (day: string, kind: string, more: Partial<Trackwork> = {}) =>
  ({
    WorkoutDate: `2026-01-${day} 06:10:00`,
    WorkoutDisplayType: kind,
    HorseGearList: [],
    ...more,
  }) as Trackwork;

/** From Sunday the 18th back to Monday the 5th. */
function daysOf(trackworks: Trackwork[], more: Partial<HorseDays> = {}) {
  // The 14th is a Wednesday, so the calendar begins four days ahead, on the 18th. The clock has to
  // be set before calendarStart() reads it.
  setRaceNow('2026-01-14 20:41:00');
  const known = { trackworks, gear: [], scratched: [], fouls: [], voidedRaces: [], ...more };
  const days = calendarDays(calendarStart().startDate, 14, known);
  // Days come newest first: the 13th is at index 18 - 13 = 5.
  return (date: number) => days[18 - date]!;
}

// A Sunday is its own start, a Monday has six days to go, and the last case crosses into the next
// year.
it.each([
  ['2026-01-18 23:59:00', 18, 0],
  ['2026-01-12 00:00:00', 18, 6],
  ['2025-12-31 12:00:00', 4, 4],
])('at %s begins with Sunday the %i., %i days ahead', (now, sunday, todayDiff) => {
  const start = calendarStart(now);
  expect([start.startDate.getDate(), start.todayDiff]).toEqual([sunday, todayDiff]);
});

// Nothing lies after the 13th or before the 7th to close a stretch, so the 14th and the 6th stay
// at 0. The 12th ends the longer absence, being its newest day.
it('tells how long a horse was away only once it has worked again', () => {
  const day = daysOf([work('13', 'Trotting'), work('09', 'Gallop'), work('07', 'Gallop')]);
  const absences = [14, 12, 11, 10, 8, 6].map((date) => day(date).absentDays);
  expect(absences).toEqual([0, 3, 3, 3, 1, 0]);
  expect([day(12).isAbsentEnd, day(11).isAbsentEnd]).toEqual([true, false]);
});

it('takes a race that the horse was withdrawn from for no work, and shows no film of it', () => {
  // Scratched makes the 11th a day without work, joining the 12th and the 10th into one stretch of
  // three.
  const race = { TrackworkCumulativeTime: 4, Scratched: 1 };
  const day = daysOf([work('13', 'Trotting'), work('11', 'Race', race), work('09', 'Gallop')]);
  expect([12, 11, 10].map((date) => day(date).absentDays)).toEqual([3, 3, 3]);
  expect(day(11).hasVideo).toBe(false);
});

it('leaves out work in other gear, which is no absence', () => {
  const blinkers = { HorseGearList: ['B', 'TT'] };
  // On the race card, "B1" is worn for the first time and "B-" was taken off.
  const works = [
    work('14', 'Race', { HorseGearList: ['TT-', 'B1'] }),
    work('13', 'Gallop', blinkers),
    work('12', 'Gallop'),
    work('11', 'Gallop', blinkers),
    work('10', 'Race', { HorseGearList: ['B-', 'TT'] }),
  ];
  // The work of the 12th is filtered out for want of "B", yet the horse did work, so the day is no
  // absence.
  const day = daysOf(works, { gear: ['B'] });
  expect([14, 13, 12, 11, 10].map((date) => day(date).trackworks.length)).toEqual([1, 1, 0, 1, 0]);
  expect(day(12).isAbsent).toBe(false);
});

// The race is given second but sorted first, hence film index 0. The same race with Censored set
// has no film.
it('puts the race before the work of the day, and knows which days have a film', () => {
  const race = { RaceID: 7, TrackworkCumulativeTime: 4 };
  const day = daysOf([
    work('11', 'Gallop'),
    work('11', 'Race', race),
    work('08', 'Race', { ...race, Censored: 1 }),
  ]);
  expect(day(11).trackworks.map((entry) => entry.WorkoutDisplayType)).toEqual(['Race', 'Gallop']);
  expect(day(11)).toMatchObject({ hasVideo: true, videoTrackworkIdx: 0, detailType: 2 });
  expect(day(8).hasVideo).toBe(false);
});

it.each([
  ['still to come', null, false],
  ['won', 1, true],
  ['that it was withdrawn from', 24, false],
])("has the film of today's race with its result: a race %s", (_, FinishPlace, hasVideo) => {
  const day = daysOf([work('14', 'Race', { TrackworkCumulativeTime: 4, FinishPlace })]);
  expect(day(14).hasVideo).toBe(hasVideo);
});

// Types 8 and 9 in the ring count as one trot. With the gallop and the swim that makes 3, or 2
// with trotting hidden.
it('counts what shows, and a trot that the ring reports twice once', () => {
  const ring = (WorkoutTypeID: number) => work('13', 'Trotting', { WorkoutTypeID, WorkoutTrackID: 10 });
  const day = daysOf([ring(8), ring(9), work('13', 'Gallop'), work('13', 'Swimming')])(13);
  const all = { isGallop: true, isTrotting: true, isSwimming: true };
  expect([showingCount(day, all), showingCount(day, { ...all, isTrotting: false })]).toEqual([3, 2]);
});

// One swim alone is not light but two are. Track 2 is a main track, so even a trot there is not
// light.
it.each([
  [['Swimming'], 9, false],
  [['Swimming', 'Swimming'], 9, true],
  [['Trotting'], 10, true],
  [['Trotting'], 2, false],
  [[], 0, false],
])('work %j on track %i is a light day: %s', (kinds, WorkoutTrackID, isLight) => {
  const works = kinds.map((kind) => work('13', kind, { WorkoutTrackID }));
  expect(isCalendarLightCell(works, false)).toBe(isLight);
});

/*
 * Feeds whole records to trackworkDays and checks which days come back, what is attached to them
 * and how long each absence is. The record builder always holds a trainer change on the 19th, an
 * injury on the 18th and a voided race on the 17th, which the expected days rely on.
 */
import { afterEach, expect, it } from 'vitest';
import type { Trackwork, TrackworkRecord } from '#app/model/index';
import { setRaceNow } from './clock';
import { getUniqueTrackworks, trackworkDays } from './trackwork-days';

afterEach(() => setRaceNow());

const work = (day: string, WorkoutDisplayType: string, more: Partial<Trackwork> = {}) =>
  ({ WorkoutDate: `2026-03-${day} 06:10:00`, WorkoutDisplayType, ...more }) as Trackwork;

const record = (trackworks: Trackwork[], since = '2026-03-02'): TrackworkRecord => ({
  since,
  trackworks,
  trainerChanges: [{ ChangeDate: '2026-03-19 00:00:00', FromTrainerName: 'A', ToTrainerName: 'B' }],
  injuries: [{ InjuryDate: '2026-03-18 00:00:00', Details: '跛行' } as never],
  voidedRaces: [{ RaceID: 1, RaceNum: 2, RaceDateTime: '2026-03-17 13:00:00' }],
});

it('tells what happened on each day between two runs, newest first', () => {
  const gallop = work('20', 'Gallop', { WorkoutTrackID: 2 });
  const works = [work('19', 'Trotting'), gallop, work('20', 'Swimming')];
  // The work at 06:10 on the newest day must still count, although its text sorts after the bare
  // date.
  const days = trackworkDays(record(works), '2026-03-20', '2026-03-17');
  expect(days.map((day) => day.dateValue.slice(-2))).toEqual(['20', '19', '18', '17']);
  expect(days[0]).toMatchObject({ hardest: gallop, trackworkCollections: [gallop, works[2]] });
  expect(days.map((day) => !!day.trainerChange)).toEqual([false, true, false, false]);
  expect([days[2]!.injury?.Details, days[3]!.isVoidedRace]).toEqual(['跛行', true]);
});

it('knows of the time before the first work only when a vet saw the horse, or it moved', () => {
  const daysOf = (since: string | null) =>
    trackworkDays({ ...record([], ''), since }, '2026-03-21', '2026-03-01').map(
      ({ dateValue, isLone, absentDays }) => `${dateValue.slice(-2)}${isLone ? ' alone' : ''} ${absentDays}`,
    );
  // The change on the 19th falls on the first known day and so is no lone day; only the injury of
  // the 18th is added.
  expect(daysOf('2026-03-19')).toEqual(['21 0', '20 0', '19 0', '18 alone 0']);
  expect(daysOf(null)).toEqual(['19 alone 0', '18 alone 0']);
});

it('counts a horse as absent from four idle days on, but not on days to come or before its records begin', () => {
  setRaceNow('2026-03-21 12:00:00');
  const absent = (newest: string, oldest: string) =>
    trackworkDays(record([work('18', 'Trotting'), work('13', 'Trotting')]), newest, oldest).map(
      (day) => day.absentDays,
    );
  // The 23rd and 22nd are to come, the 21st to 19th are one idle day short, and the 17th to 14th
  // make exactly four.
  expect(absent('2026-03-23', '2026-03-13')).toEqual([0, 0, 0, 0, 0, 0, 4, 4, 4, 4, 0]);
  // The records begin on the 2nd, which cuts the span to four days, all idle.
  expect(absent('2026-03-05', '2026-02-01')).toEqual([4, 4, 4, 4]);
  // The newest day lies before the first known one, so no day is built.
  expect(absent('2026-03-01', '2026-02-01')).toEqual([]);
});

it('shows what a horse did twice on a day once', () => {
  const day = [work('20', 'Trotting'), work('20', 'Gallop'), work('20', 'Trotting')];
  expect(getUniqueTrackworks(day)).toEqual(day.slice(0, 2));
});

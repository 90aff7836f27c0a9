/*
 * Runs the calendar in its two steps against a stubbed database: first the list of days with their
 * work and absences, then the rows, which add trainer changes, injuries and voided races to those
 * same day objects. The race clock is fixed, since absences depend on today.
 */
import { afterEach, expect, it } from 'vitest';
import type { Workout } from '#app/model/index';
import { setRaceNow } from './clock';
import { getCalendarRow, getTrackworkCalendarBoxesDates, getUniqueTrackworks } from './trackwork-calendar';

// A time set for one test must not decide what counts as a day to come in the next.
afterEach(() => setRaceNow());

const work = (day: string, WorkoutDisplayType: string, more: Partial<Workout> = {}): Workout => ({
  WorkoutDate: `2026-03-${day} 06:10:00`,
  WorkoutDisplayType,
  ...more,
});

it('lays out the days between two runs, newest first, with what happened on them', async () => {
  setRaceNow('2026-03-21 12:00:00');
  const asked: unknown[] = [];
  const db = {
    getTrackworkByDate: async (...args: unknown[]) => {
      asked.push(args);
      return [
        work('20', 'Swimming'),
        work('20', 'Gallop', { WorkoutTrackID: 2, HorseAcc1: '星火' }),
        work('19', 'Trotting'),
        work('12', 'Trotting'),
      ];
    },
    getTrackworkTrainerChange: async () => [
      { ChangeDate: '2026-03-19 00:00:00', FromTrainerName: 'A', ToTrainerName: 'B' },
    ],
  };
  // Ten days back from the 22nd end at the 13th, so the workout of the 12th that the stub returns
  // finds no day.
  const days = await getTrackworkCalendarBoxesDates(
    [],
    -1,
    db,
    3,
    new Date(2026, 2, 22),
    new Date(2026, 2, 12),
    10,
  );
  expect(asked).toEqual([[3, '2026-03-13', '2026-03-22']]);
  const injuries = [{ FormattedInjuryDate: '18/03/26', Details: '跛行' }];
  const voided = [{ RaceDateTime: '2026-03-17 13:00:00' }];
  const rows = await getCalendarRow(days!, false, db, injuries, voided, true, 2);

  // Two weeks side by side make one row: the 22nd to the 16th, then the three days left over.
  expect(rows.map((row) => [row.table1.length, row.table2?.length])).toEqual([[7, 3]]);
  const [tomorrow, today, gallop, trot, idle, noRace] = rows[0]!.table1;
  expect(gallop).toMatchObject({
    dateValue: '2026-03-20',
    dateDisplay: '20/3',
    workoutType: 'Gallop',
    workoutTrackID: 2,
    hasSwimming: true,
    gallopPairsHorse1: '星火',
  });
  expect(trot).toMatchObject({ fromTrainer: 'A', toTrainer: 'B' });
  expect([idle!.injury, noRace!.isVoidedRace]).toEqual(['跛行', true]);
  // The 13th to the 18th went by without work; a day off and the days to come are no absence.
  expect([tomorrow, today].map((day) => day!.isAbsent)).toEqual([false, false]);
  // The idle run is six days long, 18th to 13th; as the list is newest first, its start is the
  // latest day.
  expect([idle!.isAbsentStart, idle!.absentDays, rows[0]!.table2!.at(-1)!.isAbsentEnd]).toEqual([
    true,
    6,
    true,
  ]);
});

it('shows what a horse did twice on a day once', () => {
  const day = [work('20', 'Trotting'), work('20', 'Gallop'), work('20', 'Trotting')];
  expect(getUniqueTrackworks(day)).toEqual(day.slice(0, 2));
});

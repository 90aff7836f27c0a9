import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type HorseHeader } from '#app/model/horse-header';
import { DbProvider } from '#app/providers/data/db';
import { setRaceNow } from '#app/util/helpers/clock';
import { TrackworkHistory } from './trackwork-history';

/** When the horse worked, which no answer comes for while it `hangs`. */
let worked: string[];
let hangs: Promise<void> | undefined;
let calendar: TrackworkHistory;

beforeEach(() => {
  setRaceNow('2026-01-14 20:41:00');
  hangs = undefined;
  const db = {
    getTrackworkByDate: async (_: number, first: string, last: string) => {
      // The days are picked before the wait, so a request under way keeps its own answer even if
      // the test changes `worked` meanwhile. Dates in this form compare correctly as text, and
      // both ends count.
      const days = worked.filter((day) => day >= first && day <= last);
      await hangs;
      return days.map((WorkoutDate) => ({ WorkoutDate, WorkoutDisplayType: 'Gallop', HorseGearList: [] }));
    },
    // The last entry passes for the earliest, so `worked` must be listed newest first. An empty
    // list gives -1, which `reload` takes as nothing on record.
    getMinWorkoutDate: async () => worked.at(-1) ?? -1,
    getTrackworkScratched: async () => ({ trackworkScratched: [], trackworkFoul: [] }),
    getVoidedRaces: async () => [],
    getNextRaceDay: async () => null,
    getRaceOfToday: async () => null,
  };
  TestBed.configureTestingModule({ providers: [TrackworkHistory, { provide: DbProvider, useValue: db }] });
  calendar = TestBed.inject(TrackworkHistory);
});
afterEach(() => setRaceNow());

const horse = (HorseID: number) => ({ HorseID, HorseGearList: ['B', 'TT-', 'V1'] }) as HorseHeader;
/**
 * A week holds its oldest day first; reversed, the days run from the newest back, as their `index`
 * does.
 */
const days = () => calendar.weeks.flatMap((week) => [...week.days].reverse()).map(({ day }) => day);
const absences = () => days().flatMap((day) => (day.isAbsentEnd ? day.absentDays : []));

it('reads on to the first day of work, and then learns of the absence that it had begun to show', async () => {
  worked = ['2026-01-13', '2025-11-30', '2025-11-10'];
  await calendar.show(horse(1));
  const former = calendar.weeks;
  // Eight weeks reach back to 24 November. Between 30 November and 13 January lie 43 days without
  // work; the absence before 30 November has no known length yet.
  expect([former.length, calendar.isComplete, absences()]).toEqual([8, false, [43]]);
  await calendar.readOn();
  // 10 November has index 69, so 70 days make ten weeks. The 19 days from 11 to 29 November are
  // now known, which changes the eighth week but not the seven before it.
  expect([calendar.weeks.length, calendar.isComplete, absences()]).toEqual([10, true, [43, 19]]);
  expect(days().map((day) => day.index)).toEqual(Array.from({ length: 70 }, (_, index) => index));
  // Drawn again is only what has changed.
  expect(calendar.weeks.map((week, i) => week === former[i]).lastIndexOf(true)).toBe(6);
});

it('shows nothing of the former horse, whose answer comes late', async () => {
  worked = ['2026-01-13'];
  let answer = () => {};
  hangs = new Promise((resolve) => (answer = resolve));
  const late = calendar.show(horse(1));
  [hangs, worked] = [undefined, []];
  await calendar.show(horse(2));
  answer();
  await late;
  expect([calendar.isEmpty, calendar.weeks]).toEqual([true, []]);
});

it('keeps what shows when the next piece cannot be read', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  worked = ['2026-01-13', '2025-06-01'];
  await calendar.show(horse(1));
  hangs = Promise.reject(new Error('disk'));
  await calendar.readOn();
  expect([calendar.weeks.length, !!calendar.reading.error]).toEqual([8, true]);
  hangs = undefined;
  // The failed read left eight weeks, so this one asks for the same piece again and arrives at 16.
  await calendar.readOn();
  expect([calendar.weeks.length, calendar.reading.error]).toEqual([16, null]);
});

it('knows what the horse wears now', async () => {
  worked = [];
  await calendar.show(horse(1));
  expect(calendar.gear).toEqual(['B', 'V']);
});

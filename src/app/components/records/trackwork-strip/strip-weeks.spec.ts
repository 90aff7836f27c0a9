/*
 * Runs stripWeeks on days built by trackworkDays and dayOfMove, so absences and lone days are
 * tested together with the cutting into rows. Days go from the newest back, seven to a row: the
 * range that `days` asks for, 28 to 8 March, gives the rows 28–22, 21–15 and 14–8. The last test
 * shapes a single day by hand and looks at its cell.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type HorseFormCalendarDay, type TrackworkRecord, type Trackwork } from '#app/model/index';
import { VIEW_MODE } from '#app/util/enums/screens';
import { setRaceNow } from '#app/util/helpers/clock';
import { dayOfMove, trackworkDays } from '#app/util/helpers/trackwork-days';
import { type StripCell, stripWeeks } from './strip-weeks';

// Later than the days in these tests: the cell of today gets a label, and a cell with a label
// neither joins an absence bar nor lets one go on.
beforeEach(() => setRaceNow('2026-03-31 20:00:00'));
afterEach(() => setRaceNow());

const works = (...days: number[]) =>
  days.map((day) => ({
    WorkoutDate: `2026-03-${String(day).padStart(2, '0')} 06:00:00`,
    WorkoutDisplayType: 'Trotting',
  })) as Trackwork[];

const days = (trackworks: Trackwork[], more: Partial<TrackworkRecord> = {}) =>
  trackworkDays(
    { since: '2026-03-01', trackworks, trainerChanges: [], injuries: [], voidedRaces: [], ...more },
    '2026-03-28',
    '2026-03-08',
  );

const bars = (week: StripCell[]) => week.filter((cell) => cell.kind === 'absent').map((cell) => cell.span);

// In the first case, work on 28–26 and 15–8 leaves 25–16 absent: four days end the first row and
// six begin the second, as no bar runs on into another row.
it.each([
  ['ten days, two of them in the next week', [28, 27, 26, 15, 14, 13, 12, 11, 10, 9, 8], [[4], [6], []]],
  [
    'five days, one of them in the week before',
    [28, 27, 26, 25, 24, 23, 16, 15, 14, 13, 12, 11, 10, 9, 8],
    [[1], [5], []],
  ],
  ['three days', [28, 27, 26, 22, 21, 20, 19, 18, 17, 16, 15, 14, 13, 12, 11, 10, 9, 8], [[], [], []]],
])('draws an absence of %s as one bar a week', (_, worked, expected) => {
  expect(stripWeeks(days(works(...worked))).map(bars)).toEqual(expected);
});

it('shows an injury in the middle of an absence, which goes on after it', () => {
  const injuries = [{ InjuryDate: '2026-03-25 00:00:00', Details: '跛行' } as never];
  // The injury on the 25th parts the bar, as a day joins one only when the cell right before it is
  // absent too.
  const [week] = stripWeeks(days(works(28, 21), { injuries }));
  expect(week!.map(({ kind, span }) => [kind, span])).toEqual([
    ['work', 1],
    ['absent', 2],
    ['vet', 1],
    ['absent', 3],
  ]);
});

it('gives days that stand alone their date, and a row of their own', () => {
  const injuries = ['02', '05'].map((day) => ({ InjuryDate: `2026-03-${day} 00:00:00` }) as never);
  const record = { trackworks: works(11), trainerChanges: [], injuries, voidedRaces: [] };
  // The day before 11 March is the 10th, not the 5th, so the row ends after three days and the
  // lone ones start another.
  const weeks = stripWeeks(trackworkDays({ since: '2026-03-11', ...record }, '2026-03-13', '2026-03-01'));
  expect(weeks.map((week) => week.map(({ details }) => details.join()))).toEqual([
    ['', '', ''],
    ['5/3', '2/3'],
  ]);
});

it('goes on in its row with the day of the run before, on which the horse changed its trainer', () => {
  const record = { since: '2026-03-01', trackworks: works(11), injuries: [], voidedRaces: [] };
  const moved = { ...record, trainerChanges: [{ ChangeDate: '2026-03-10 00:00:00' } as never] };
  // 10 March follows the 11th directly, so it stays in the row though it is lone, and still shows
  // its date.
  const weeks = stripWeeks([
    ...trackworkDays(moved, '2026-03-13', '2026-03-11'),
    ...dayOfMove(moved, '2026-03-10'),
  ]);
  expect(weeks.map((week) => week.map(({ details }) => details.join()))).toEqual([['', '', '', '10/3']]);
});

it('names a day by the weightiest thing that happened on it', () => {
  const day = (more: object): HorseFormCalendarDay => ({
    ...days([])[0]!,
    hardest: {
      WorkoutDisplayType: 'Gallop',
      TrackworkSectionTime1: 2807,
      TrackworkSectionTime2: 2573,
      TrackworkSectionTime3: -1,
    } as never,
    ...more,
  });
  const cell = (more: object, mode?: VIEW_MODE) => stripWeeks([day(more)], mode, '陳')[0]![0]!;
  const hurt = { injury: {} };
  expect(cell(hurt)).toMatchObject({ looks: 'vet', canOpen: true });
  // An injury is added as `hurt` only where something weightier gave the day its kind.
  expect(cell({ ...hurt, isScratched: true })).toMatchObject({ looks: 'scratched hurt' });
  expect(cell({ trainerChange: {} }).kind).toBe('trainer');
  expect(cell({}).details).toEqual([]);
  // The last time above zero counts: the -1 and the missing fourth are passed over, and 2573 shows
  // as 25.7.
  expect(cell({}, VIEW_MODE.DETAIL).details).toEqual(['25.7']);
  expect(cell({ hardest: null })).toMatchObject({ canOpen: false });
});

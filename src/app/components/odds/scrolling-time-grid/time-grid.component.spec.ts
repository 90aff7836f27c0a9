/*
 * Tests the grid that shows runners' odds in columns of time, and the function that picks which
 * columns to draw. `open` renders three columns, newest first, and returns functions that read the
 * rows afresh, so a test can change inputs or records and look again. The cases cover gaps, taps,
 * the user's marks and the scroll position.
 */
import { TestBed } from '@angular/core/testing';
import { provideKit } from '#app/platform/kit';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { columnWindow } from './column-window';
import { TimeGridComponent } from './time-grid.component';
import { type TimeCellTap, type TimeRow } from './time-table';

const runner = (HorseNum: number, more = {}) => ({
  RaceID: 1,
  HorseID: 100 + HorseNum,
  HorseNum,
  HorseName: '',
  ...more,
});
/**
 * Keyed by the column's time, so the order in which a test names its figures does not matter.
 */
const cells = (texts: Record<string, string>): TimeRow['cells'] =>
  new Map(Object.entries(texts).map(([time, text]) => [time, { text }]));

function open(rows: TimeRow[]) {
  // Names lead to their horse, which needs the database.
  const db = { provide: DbProvider, useValue: {} };
  TestBed.configureTestingModule({ providers: [provideKit(), provideTranslateService(), db] });
  const grid = TestBed.createComponent(TimeGridComponent);
  // Time and clock are the same text here, so a cell's key can be read straight off its column.
  const columns = ['20:20', '19:50', '18:40'].map((clock) => ({ time: clock, clock, before: '' }));
  grid.componentRef.setInput('columns', columns);
  grid.componentRef.setInput('rows', rows);
  grid.detectChanges();
  const host = grid.nativeElement as HTMLElement;
  const lines = () => [...host.querySelectorAll('.row')];
  const texts = () =>
    lines().map((line) =>
      [...line.querySelectorAll('.cell')].map((cell) => cell.textContent.trim()).join('|'),
    );
  return { grid, host, lines, texts };
}

it('puts each figure under its own time, and leaves a gap where a runner lacks one', () => {
  const { texts } = open([
    { runner: runner(1), cells: cells({ '18:40': '9', '19:50': '8', '20:20': '7' }) },
    { runner: runner(2), cells: cells({ '18:40': '6', '20:20': '5' }) },
    { runner: runner(3, { Scratched: 1 }), cells: cells({ '18:40': '4' }) },
  ]);
  // Runner 2 has nothing at 19:50 and keeps an empty place there, so 6 stays under 18:40. The
  // scratched runner shows nothing, although it has a figure.
  expect(texts()).toEqual(['7|8|9', '5||6', '']);
});

it('marks the row of a tapped figure, and follows the mark and the alert that the user gives to a horse', () => {
  // Kept in a variable because the test later changes this same object, as the user's marks do,
  // without setting the rows again.
  const horse = runner(2, { FavType: HORSE_FAV_TYPE.NORMAL });
  const { grid, lines } = open([
    { runner: runner(1), cells: cells({}) },
    { runner: horse, cells: cells({ '19:50': '8' }) },
  ]);
  const taps: TimeCellTap[] = [];
  grid.componentInstance.cellTap.subscribe((tap) => taps.push(tap));
  const [missing, figure] = lines()[1]!.querySelectorAll<HTMLElement>('.cell');
  missing!.click();
  // The click lands on the span inside the cell and must still count as a tap on the cell.
  figure!.querySelector('span')!.click();
  Object.assign(horse, { FavType: HORSE_FAV_TYPE.FAV, favColor: 0 });
  grid.detectChanges();
  Object.assign(horse, { HasRacingAlert: 1 });
  grid.detectChanges();
  // An empty place also reports its tap, with its column but without a cell.
  expect(taps.map(({ cell, column }) => [column.time, cell?.text])).toEqual([
    ['20:20', undefined],
    ['19:50', '8'],
  ]);
  expect(lines().map((line) => line.classList.contains('highlight'))).toEqual([false, true]);
  expect(lines()[1]!.classList).toContain('favourite-yellow');
  expect(lines().map((line) => !!line.querySelector('alert-mark'))).toEqual([false, true]);

  grid.nativeElement.scrollLeft = 50;
  // The same horse number and horse ID, but another race: the highlight must not carry over, and
  // the strip goes back to its start.
  grid.componentRef.setInput('rows', [{ runner: runner(2, { RaceID: 2 }), cells: cells({}) }]);
  grid.detectChanges();
  expect(lines()[0]!.classList).not.toContain('highlight');
  expect(grid.nativeElement.scrollLeft).toBe(0);
});

it('keeps older moments under the eye when a newer one comes in front of them', () => {
  // A fixed width of 50 px for all elements makes the shift by one column predictable.
  const width = vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(50);
  const { grid, host } = open([{ runner: runner(1), cells: cells({}) }]);
  const clocks = ['20:50', '20:20', '19:50', '18:40'];
  const show = (times: string[]) => {
    const columns = times.map((clock) => ({ time: clock, clock, before: '' }));
    grid.componentRef.setInput('columns', columns);
    grid.detectChanges();
    return host.scrollLeft;
  };
  // At the very start the strip stays at 0, so the new column comes into view.
  expect(show(clocks)).toBe(0);
  host.scrollLeft = 60;
  // One column of 50 px came in front, so 60 becomes 110 and the same moments stay under the eye.
  expect(show(['20:55', ...clocks])).toBe(110);
  // Another choice of moments is no news.
  expect(show(['20:55', '20:53', '20:50', '20:35', '20:20', '19:50', '18:40'])).toBe(110);
  // The spy sits on the prototype shared by all elements, so later tests would get the fixed width
  // too.
  width.mockRestore();
});

it.each([
  [0, 390, 24, 0, 12],
  [600, 390, 24, 4, 24],
  [0, 390, 3, 0, 3],
])('draws what is in sight from %i px on and a little more', (left, width, count, first, end) => {
  // With columns of 52 px, a step of four is 208 px. From 600 to 990 px are steps 2.9 to 4.8,
  // rounded outwards to 2 and 5; one more on each side gives columns 4 to 24. The first case stops
  // at 0 on the left, the last at its count of 3.
  expect(columnWindow(left, width, 52, count)).toEqual({ first, end });
});

/*
 * Runs the overseas win and place table on an actual OddsState and reads the results from the
 * rendered page. open() prepares two races of two runners, addItems puts ratings into the engine,
 * and show() sets the race and renders. Ratings added or horses changed after that appear with the
 * next detectChanges(). In the cells 3 reads Best, 2 Good, 1 Average and 0 Bad, win before place.
 */
import { TestBed } from '@angular/core/testing';
import { provideKit } from '#app/platform/kit';
import { provideTranslateService } from '@ngx-translate/core';
import { afterEach, expect, it } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { partOf } from '#app/providers/data/testing/part-of';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { OddsState } from '#app/providers/odds/odds-engine/odds-in-memory';
import { addItems } from '#app/providers/odds/odds-engine/overseas-odds';
import { setInstallationLists } from '#app/util/constants/run-time-values';
import { OverseasOddsWinPlaceComponent } from './overseas-odds-win-place.component';

/**
 * The storage stub answers every key with this value; the last test makes the user a listed one by
 * putting it among the frequent users.
 */
const PHONE = '85255500001';

// The lists outlive a single test, so they are emptied each time; otherwise a listed user would
// carry over into the next one.
afterEach(() => setInstallationLists({ frequentUsers: [], reportingUsers: [] }));

/** The ratings of a runner by seconds before the start. */
const ratings = (num: number, bySeconds: Record<number, [w: number, p: number]>) =>
  Object.entries(bySeconds).map(([seconds, [w, p]]) => {
    // Object.entries gives whole-number keys as strings in ascending order, so { 9000, 600 } is
    // handed on as 600, then 9000, whatever the order written.
    const secondsBefore = Number(seconds);
    // Times on a half minute get version 1, the others 2: 120 and 90 get 1, while 110, 95 and 85
    // get 2.
    return { num, secondsBefore, w, p, version: secondsBefore % 30 ? 2 : 1 };
  });

function open() {
  const engine = new OddsState();
  engine.raceIds = [901, 902];
  // One list for each race, at its number less one. The runners are new objects in each, so a mark
  // set on a horse of one race cannot show up in the other.
  engine.raceHorseNames = engine.raceIds.map(() =>
    [1, 2].map((HorseNum) => partOf<Runner>({ HorseID: HorseNum, HorseNum, HorseName: '' })),
  );
  // Must precede createComponent. The component shares the engine object with the test, which is
  // how later changes reach it; DbProvider is an empty object, so a call to one of its methods
  // would throw.
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService(),
      { provide: OddsChangeProvider, useValue: engine },
      { provide: DbProvider, useValue: {} },
      { provide: CustomStorageProvider, useValue: { get: () => PHONE } },
    ],
  });
  const table = TestBed.createComponent(OverseasOddsWinPlaceComponent);
  // Can be called again on the same component, which then has to switch races without being made
  // anew.
  const show = (raceNum: number, raceDateTime: string) => {
    table.componentRef.setInput('raceNum', raceNum);
    table.componentRef.setInput('raceDateTime', raceDateTime);
    table.detectChanges();
  };
  const host = table.nativeElement as HTMLElement;
  const clocks = () => [...host.querySelectorAll('.time b')].map((clock) => clock.textContent);
  /** Win and place of each cell, as the pictures have them. */
  const rows = () =>
    [...host.querySelectorAll('.row')].map((row) =>
      [...row.querySelectorAll('.cell')].map((cell) =>
        cell.textContent.trim() === '-'
          ? '-'
          : (cell.getAttribute('aria-label') ?? '').replace(/\w+: overseasLegend/g, ''),
      ),
    );
  // clocks and rows query the page at each call, so they tell the state as of the last
  // detectChanges().
  return { engine, table, show, clocks, rows };
}

it('counts the times of each race from its own start', () => {
  const { engine, show, clocks } = open();
  // Both races get the same seconds: 600 before 13:00 is 12:50 and 9000 before it is 10:30, while
  // a start at 13:30 gives 13:20 and 11:00.
  for (const raceNum of [1, 2]) addItems(engine, raceNum, ratings(1, { 9000: [3, 3], 600: [3, 3] }), []);
  show(1, '2026-03-01 13:00:00');
  expect(clocks()).toEqual(['12:50', '10:30']);
  show(2, '2026-03-01 13:30:00');
  expect(clocks()).toEqual(['13:20', '11:00']);
});

// Ratings an hour and a half old bring no note, those two and a half hours old bring one.
it.each([
  [5400, 0],
  [9000, 1],
])('says at the head of the times when the newest ratings are hours old: %i seconds', (secs, notes) => {
  const { engine, table, show } = open();
  addItems(engine, 1, ratings(1, { [secs]: [3, 3] }), []);
  show(1, '2026-03-01 13:00:00');
  const head = (table.nativeElement as HTMLElement).querySelector('.corner')!;
  // `match` returns null when nothing is found, hence the empty list for the case without a note.
  expect(head.textContent.match(/hourLeft/g) ?? []).toHaveLength(notes);
});

it('adds what the ratings were made of, as far as it is known, for whoever looks for a fault', () => {
  const { engine, table, show } = open();
  addItems(engine, 1, ratings(1, { 3600: [3, 2], 1800: [3, 2] }), []);
  const known = { wHorseScore: 71, wAdjustment: -2, wBidPercentage: 40, wAskPercentage: 45 };
  // Fills in one entry before the first rendering. Its score, adjustment and bid to ask appear in
  // the first cell as w71-2(40:45), and the other cell stays empty.
  Object.assign(engine.overseasOddsAll[0]!.horses[0]!.data[0]!, known);
  show(1, '2026-03-01 13:00:00');
  const cells = [...(table.nativeElement as HTMLElement).querySelector('.row')!.querySelectorAll('.cell')];
  expect(cells.map((cell) => cell.textContent.trim())).toEqual(['w71-2(40:45)', '']);
});

it('keeps each rating under its own time when the first runner lacks one, and takes new ones in', () => {
  const { engine, table, show, rows } = open();
  // Runner 1 has no rating at 1800, so the columns cannot be taken from the first runner: its 3600
  // rating must stand second, behind a dash.
  addItems(engine, 1, [...ratings(1, { 3600: [3, 2] }), ...ratings(2, { 3600: [0, 1], 1800: [2, 2] })], []);
  show(1, '2026-03-01 13:00:00');
  expect(rows()).toEqual([
    ['-', 'Best, Good'],
    ['Good, Good', 'Bad, Average'],
  ]);
  // No input changes here, so the table has to notice the new ratings itself; they open a column
  // at the front, where runner 2 gets the dash.
  addItems(engine, 1, ratings(1, { 600: [3, 3] }), []);
  table.detectChanges();
  expect(rows()).toEqual([
    ['Best, Best', '-', 'Best, Good'],
    ['-', 'Good, Good', 'Bad, Average'],
  ]);
});

it('follows the mark and the alert that the user gives to a horse, also while no odds come', () => {
  const { engine, table, show } = open();
  addItems(engine, 1, ratings(1, { 600: [3, 3] }), []);
  show(1, '2026-03-01 13:00:00');
  const row = (table.nativeElement as HTMLElement).querySelector('.row')!;
  // The very object that the engine holds. Its fields are changed in place, with no new ratings
  // and no new input, so a comparison of references would miss it.
  const horse = engine.raceHorseNames[0]![0]!;
  horse.HasRacingAlert = 1;
  table.detectChanges();
  expect(row.querySelector('alert-mark')).not.toBeNull();
  // Zero for both type and colour is a mark in its own right: the row is expected to turn yellow.
  Object.assign(horse, { HasRacingAlert: 0, FavType: 0, favColor: 0 });
  table.detectChanges();
  expect([row.querySelector('alert-mark'), row.classList.contains('favourite-yellow')]).toEqual([null, true]);
});

it('shows the highest rating since the column before, and what has come after it to listed users alone', () => {
  const { engine, table, show, clocks, rows } = open();
  // The columns stand at 90 and 120 seconds. The one at 90 takes the highest of 110, 95 and 90 for
  // each pool apart: win 3 from 110, place 2 from 95, so "Best, Good". The rating at 85 comes
  // after it and gets no column for an unlisted user.
  const lastMinutes = { 120: [1, 0], 110: [3, 0], 95: [1, 2], 90: [1, 1], 85: [2, 0] } as const;
  addItems(engine, 1, ratings(1, lastMinutes as never), []);
  show(1, '2026-03-01 13:00:00');
  expect(clocks()).toEqual(['12:58:30', '12:58']);
  expect(rows()[0]).toEqual(['Best, Good', 'Average, Bad']);
  table.destroy();

  // The second component comes from the same test bed and engine, so the ratings are the same and
  // just the user's place on the list differs.
  setInstallationLists({ frequentUsers: [PHONE], reportingUsers: [] });
  const listed = TestBed.createComponent(OverseasOddsWinPlaceComponent);
  listed.componentRef.setInput('raceNum', 1);
  listed.componentRef.setInput('raceDateTime', '2026-03-01 13:00:00');
  listed.detectChanges();
  const first = (listed.nativeElement as HTMLElement).querySelector('.cell')!;
  expect(first.getAttribute('aria-label')).toContain('Good');
});

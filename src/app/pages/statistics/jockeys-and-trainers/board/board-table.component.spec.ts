/*
 * Renders the board table with one row and reads back what its cells show. `open` builds that row
 * from lists of runners, sets the inputs and hands out the fixture along with `lines`, which turns
 * each line of the table body into a string with a bar between the cells. The tests use it for the
 * layout of runners and races, and go to the elements themselves for style classes. Odds and marks
 * are changed on the runner objects after the first rendering, since the table follows them in
 * place.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { afterEach, expect, it } from 'vitest';
import { type BoardRow, type BoardRunner } from '#app/model/board-row';
import { Odd } from '#app/model/odd';
import { Constants } from '#app/util/constants';
import { HORSE_FAV_TYPE, OddsChangeType } from '#app/util/enums/index';
import { type BoardRace } from './board-column';
import { BoardTableComponent, BoardView } from './board-table.component';

// The language is kept statically, so a test that changes it would otherwise pass it on to the
// next one.
afterEach(() => Constants.setLanguage('ZH_TW'));

/**
 * A negative number makes a reserve: -2 is displayed as R2. The horse's ID is worked out from race
 * and number, 211 for number 11 in race 2, so the keys by race and horse stay apart.
 */
const runner = (RaceID: number, HorseNum: number, more: Partial<BoardRunner> = {}) =>
  ({
    RaceID,
    HorseID: RaceID * 100 + HorseNum,
    HorseNum,
    DisplayHorseNum: HorseNum > 0 ? String(HorseNum) : `R${-HorseNum}`,
    HorseName: 'Horse',
    ShortHorseName: 'Horse',
    FavType: HORSE_FAV_TYPE.NORMAL,
    favColor: -1,
    ...more,
  }) as BoardRunner;

function open(races: readonly (readonly BoardRunner[])[], firstRace = 0) {
  // IDs count from 1 by position, and the races before `firstRace` get no column: three races from
  // 1 on give 2 and 3. The row keeps all its races, as the table cuts them itself.
  const ids = races.map((_, i) => i + 1).slice(firstRace);
  const row = { id: 1, name: 'T', odds: '', races, atCourse: [], recent: [], previous: [] };
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const table = TestBed.createComponent(BoardTableComponent);
  const inputs = {
    rows: [row as unknown as BoardRow],
    races: ids.map((RaceID) => ({ RaceID, RaceNum: RaceID, raceCourseDisplayed: {} }) as BoardRace),
    firstRace,
    view: BoardView.Odds,
    isSuper: false,
    isEntryCard: false,
  };
  // `setInput` makes Angular call `ngOnChanges` at the next detection, where the cells are built.
  for (const [name, value] of Object.entries(inputs)) table.componentRef.setInput(name, value);
  table.detectChanges();
  const host = table.nativeElement as HTMLElement;
  // A cell without a match gives an empty string, so '|4|7' is an empty first race beside numbers
  // 4 and 7.
  const lines = (cell: string) =>
    [...host.querySelectorAll('tbody tr')].map((line) =>
      [...line.querySelectorAll('td')]
        .map((td) => [...td.querySelectorAll(cell)].map((part) => part.textContent).join(' '))
        .join('|'),
    );
  return { table, lines };
}

it('takes as many lines as there are runners in one race, each below its own race', () => {
  const races = [[], [runner(2, 4), runner(2, 11), runner(2, -2)], [runner(3, 7)]];
  expect(open(races).lines('.cloth')).toEqual(['|4|7', '|11|', '|R2|']);
});

it('shows a window of the races from its first on', () => {
  expect(open([[runner(1, 1)], [runner(2, 2)], []], 1).lines('.cloth')).toEqual(['2|']);
});

it('takes a race as run once somebody has a place, not when a horse was withdrawn from it', () => {
  // The withdrawn horse has a place as well, so a place alone must not count as a result.
  const withdrawn = runner(1, 1, { Scratched: 1, FinishPlace: 24 });
  const { table } = open([[withdrawn], [runner(2, 2, { FinishPlace: 5 })]]);
  const races = [...(table.nativeElement as HTMLElement).querySelectorAll('tbody td')];
  expect(races.map(({ classList }) => classList.contains('run'))).toEqual([false, true]);
});

it('follows odds and marks that change on the runners themselves', () => {
  const horse = runner(1, 5);
  const { table, lines } = open([[horse]]);
  expect(lines('.odds > span')).toEqual(['-- --']);
  horse.Win = new Odd(35, '3.5', 0);
  // Odds need this call, because `ngDoCheck` compares marks only; the mark set next is found by
  // the detection itself.
  table.componentInstance.followOdds();
  Object.assign(horse, { FavType: HORSE_FAV_TYPE.FAV, favColor: 0 });
  table.detectChanges();
  expect(lines('.favourite-yellow .odds > span')).toEqual(['3.5 --']);
});

it.each([
  { isTrainers: false, language: 'ZH_TW', line: 'top' },
  { isTrainers: false, language: 'EN', line: 'top' },
  { isTrainers: true, language: 'ZH_CN', line: 'name' },
  { isTrainers: true, language: 'EN', line: undefined },
  { isTrainers: true, language: 'ZH_TW', isSuper: false, line: undefined },
] as const)('colours how far the odds came: $line', ({ isTrainers, language, line, ...options }) => {
  Constants.setLanguage(language);
  const { table } = open([[runner(1, 1, { move: OddsChangeType.Decreasing })]]);
  // The case's own options come last, so `isSuper: false` in the last one wins over the `true`
  // before it.
  for (const [name, value] of Object.entries({ isSuper: true, isTrainers, ...options }))
    table.componentRef.setInput(name, value);
  table.detectChanges();
  const coloured = (table.nativeElement as HTMLElement).querySelectorAll('td [data-move=drop]');
  expect([...coloured].map(({ className }) => className)).toEqual(line ? [line] : []);
});

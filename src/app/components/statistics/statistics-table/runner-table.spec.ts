/*
 * Tests what tables inherit from `RunnerTable` through a small heir with two columns and two
 * boxes. Its `read` hands out promises that a test settles by hand, so that answers can come late
 * or out of order. `show` creates a table and returns helpers to change inputs, tap, answer a read
 * and look at the page. No translations are loaded, so texts are found by their keys.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it } from 'vitest';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { DbProvider } from '#app/providers/data/db';
import { type StatisticsRow } from '#app/providers/data/racing-data/queries/statistics-row';
import { StatComponent } from '#app/util/enums/index';
import { RUNNER_TABLE_PARTS, RunnerTable, type StatColumn } from './runner-table';

interface Row extends StatisticsRow {
  /**
   * Null is a runner without a figure, which sorts below one with 0.
   */
  Wins: number | null;
  Places: number | null;
}

/** Answers wait until the test gives them. */
let answers: ((rows: Row[]) => void)[];

@Component({ selector: 'test-table', imports: RUNNER_TABLE_PARTS, templateUrl: './runner-table.html' })
class TestTable extends RunnerTable<Row> {
  readonly id = StatComponent.GoingFirm;
  protected override readonly orderKey = 'order';
  override readonly boxes = [
    { key: 'local', label: 'here' },
    { key: 'overseas', label: 'abroad' },
  ];
  override readonly columns: readonly StatColumn<Row>[] = [
    { head: 'wins', value: ({ Wins }) => Wins, order: { name: 'WIN', by: ['-Wins'] } },
    { head: 'places', value: ({ Places }) => Places, order: { name: 'PLACE', by: ['-Places'] } },
  ];
  protected read(): Promise<Row[]> {
    // The place in `answers` is the number of the read within the test, counted over all tables it
    // creates.
    return new Promise((answer) => answers.push(answer));
  }
}

const rowOf = (num: number, Wins: number | null, Places: number) =>
  ({
    ...{ HorseID: 100 + num, HorseNum: num, DisplayHorseNum: `${num}`, HorseTW: `馬${num}` },
    Wins,
    Places,
  }) as Row;
/**
 * By wins the order is 3, 5, 4, 2, 1: 3 and 5 tie on 2 wins, and 1 has none on record. By places
 * it is 1, 5, 2, 3, 4.
 */
const ROWS = [rowOf(1, null, 9), rowOf(2, 0, 1), rowOf(3, 2, 1), rowOf(4, 1, 1), rowOf(5, 2, 3)];

let stored: Map<string, unknown>;
beforeEach(() => {
  // Folding a table scrolls to it after the next render, which a simulated page may not be able to
  // do.
  Element.prototype.scrollIntoView = () => {};
  answers = [];
  stored = new Map();
  const storage = {
    // Null for an unknown key lets the defaults apply: the first order, and ticked boxes.
    get: (key: string) => stored.get(key) ?? null,
    set: (key: string, value: unknown) => stored.set(key, value),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: CustomStorageProvider, useValue: storage },
      { provide: DbProvider, useValue: {} },
    ],
  });
});

function show(raceId = 7) {
  const fixture = TestBed.createComponent(TestTable);
  const element: HTMLElement = fixture.nativeElement;
  const set = (name: string, value: unknown) => {
    fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
  };
  // The race has to be set before the first change detection, which starts the first read.
  set('raceId', raceId);
  const texts = (selector: string) =>
    [...element.querySelectorAll(selector)].map((cell) => cell.textContent!.trim());
  return {
    set,
    numbers: () => texts('.ui-cloth').join(),
    text: () => texts('tbody').join(),
    head: () => element.querySelector('stat-table-header'),
    tap: (text: string) => {
      const all = [...element.querySelectorAll<HTMLElement>('button, bramwix-checkbox')];
      // Needs the exact text; without a match the test fails here.
      all.find((one) => one.textContent!.trim() === text)!.click();
      fixture.detectChanges();
    },
    answer: async (load: number, rows: Row[]) => {
      answers[load]!(rows);
      // The rows are taken over asynchronously, so the page is drawn again only after that has
      // settled.
      await fixture.whenStable();
      fixture.detectChanges();
    },
  };
}

it('keeps the chosen order for the next race and the next visit', async () => {
  const table = show();
  await table.answer(0, ROWS);
  expect(table.numbers()).toBe('3,5,4,2');
  table.tap('places');
  expect(table.numbers()).toBe('1,5,2,3');
  table.set('raceId', 8);
  await table.answer(1, ROWS);
  expect(table.numbers()).toBe('1,5,2,3');
  // A second component with the same storage stands for the next visit.
  const next = show();
  await next.answer(2, ROWS);
  expect(next.numbers()).toBe('1,5,2,3');
});

it('has reserves below the runners that are their equals', async () => {
  const table = show();
  await table.answer(0, [rowOf(-2, 1, 1), rowOf(-1, 1, 1), rowOf(12, 1, 1), rowOf(3, 1, 1)]);
  // -1 and -2 are the reserves R1 and R2: a plain ascending sort would put them first, and in
  // reverse.
  expect(table.numbers()).toBe('3,12,-1,-2');
});

it('shows nothing of another race, whichever answer comes last', async () => {
  const table = show();
  await table.answer(0, ROWS);
  table.set('raceId', 8);
  expect(table.numbers()).toBe('');
  table.set('raceId', 9);
  // Read 2 belongs to race 9 and read 1 to race 8, whose late answer must be dropped.
  await table.answer(2, [rowOf(9, 1, 1)]);
  await table.answer(1, ROWS);
  expect(table.numbers()).toBe('9');
});

it('narrows to the selected runner, and has the first four or all again without it', async () => {
  const table = show();
  await table.answer(0, ROWS);
  table.tap('statExpandHorsesJockeyDraw');
  expect(table.numbers()).toBe('3,5,4,2,1');
  table.set('selectedHorse', { HorseID: 102 } as RaceCardHorse);
  expect(table.numbers()).toBe('2');
  table.set('selectedHorse', null);
  // Narrowing leaves `isShowAll` alone, so all five are back, not the first four.
  expect(table.numbers()).toBe('3,5,4,2,1');
  table.tap('statShowTopFour');
  expect(table.numbers()).toBe('3,5,4,2');
});

it('never leaves the user without the boxes that brought the rows away', async () => {
  const table = show();
  await table.answer(0, ROWS);
  table.tap('here');
  await table.answer(1, []);
  expect([table.numbers(), !!table.head()]).toEqual(['', true]);
  // "here" is already cleared, so this tap on the last ticked box stores nothing and starts no
  // read. The next read is therefore number 2.
  table.tap('abroad');
  expect(Object.fromEntries(stored)).toEqual({ local: '0' });
  table.tap('here');
  await table.answer(2, []);
  // With both boxes ticked again the reason is `statNoRecords`; with one cleared it would be
  // `statNoneChosen`.
  expect([stored.get('local'), !!table.head(), table.text()]).toEqual(['1', true, 'statNoRecords']);
});

it('says that nobody has a record, in place of an order of dashes', async () => {
  const table = show();
  // `rowOf` takes no null for places, hence the spread. The row is there, but without any figure
  // the table drops it.
  await table.answer(0, [{ ...rowOf(1, null, 0), Places: null }]);
  expect([table.numbers(), table.text()]).toEqual(['', 'statNoRecords']);
});

it('reads nothing while it is hidden, and what is new when it is shown again', async () => {
  const table = show();
  await table.answer(0, ROWS);
  table.set('visible', false);
  TestBed.inject(TempCustomEventService).publish('db:updated');
  // The update clears the rows without a read. That is why showing the table again starts one;
  // with its rows kept it would not.
  expect(answers).toHaveLength(1);
  table.set('visible', true);
  await table.answer(1, [rowOf(6, 1, 1)]);
  expect(table.numbers()).toBe('6');
});

/*
 * Renders the comparison table with four runners and checks what ends up on the page: the order of
 * the lines, the scores beside each number, the marked cells and the orders asked for by taps. The
 * runners and their scores are listed in different orders on purpose, so a match by position
 * instead of by HorseID would show up as wrong scores. Each test gets its table from render, which
 * also reduces the lines to short texts.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it } from 'vitest';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { partOf } from '#app/providers/data/testing/part-of';
import { type FinesseScoreTable } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { HorseOpener } from '#app/providers/horses/horse-opener/horse-opener';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { ProsAndConsWeightsOpener } from '#app/providers/tips/pros-and-cons-weights-opener/pros-and-cons-weights-opener';
import { OrderByType } from '#app/util/enums/index';
import { MarkPopover } from '#app/components/runners/mark-popover/open-mark-popover';
import { RaceCardFinesseSettingComponent } from './comparison-table.component';

const { OrderBy_Fav, OrderBy_FinesseJT, OrderBy_FinesseRun, OrderBy_FinesseScore, OrderBy_HorseNum } =
  OrderByType;

/** By `HorseID`, which are ten times the numbers. */
const horses = [4, 1, 3, 2].map((HorseNum) =>
  partOf<RaceCardHorse>({
    ...{ HorseNum, HorseID: HorseNum * 10, DisplayHorseNum: String(HorseNum), HorseName: '', JockeyName: '' },
    Scratched: Number(HorseNum === 4),
    // Nobody picked No. 1, and most No. 3.
    TipsGrade: [0, 4, 1, 2][HorseNum - 1],
  }),
);

/** In another order than the runners, and without runner 3, as after a reload of the rows alone. */
const scores = {
  horseFinesseScoresList: [
    { HorseID: 20, RunPro: 7, RunCon: 3, FinesseSettingWeightRunCon: 2, JockeyTrainerPro: 4 },
    { HorseID: 40, RunPro: 2, RunCon: 1, JockeyTrainerPro: 9 },
    { HorseID: 10, RunPro: 7, RunCon: 0, JockeyTrainerPro: 1, FinesseSettingWeightJockeyTrainerPro: 2 },
  ],
  highestScoreList: { runHighestPro: 7, jtHighestPro: 4 },
} as unknown as FinesseScoreTable;

// Empty objects will do for the openers as long as no test opens anything through them.
beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: MarkPopover, useValue: {} },
      { provide: HorseOpener, useValue: {} },
      { provide: ProsAndConsWeightsOpener, useValue: {} },
      { provide: HorseMarksProvider, useValue: {} },
    ],
  });
});

/** Each line as its number and its scores by running style. */
function render(sortOrder: OrderByType, finesseSetting: FinesseScoreTable | null = scores) {
  const table = TestBed.createComponent(RaceCardFinesseSettingComponent);
  // All inputs are set before the first detectChanges, so the table takes the scores and sorts the
  // runners in one go.
  table.componentRef.setInput('finesseSetting', finesseSetting);
  table.componentRef.setInput('raceCardList', horses);
  table.componentRef.setInput('sortOrder', sortOrder);
  table.detectChanges();
  const host = table.nativeElement as HTMLElement;
  const lines = [...host.querySelectorAll('finesse-line')];
  return { table, host, lines: lines.map((line) => textOf(line, '.num') + textOf(line, '.scores')) };
}

/**
 * No translations are loaded, so the pipe gives back the keys. The key becomes a colon, and "4"
 * with "runStyle21" reads "4:21": runner 4, 2 for and 1 against. A cell that is not there gives an
 * empty text.
 */
const textOf = (line: Element, cells: string) =>
  (line.querySelector(cells)?.textContent ?? '').replace('runStyle', ':').replace(/\s/g, '');

// No. 4 is scratched and comes last in every sorted order, even by jockey and trainer, where its 9
// is the highest number. Runners 1 and 2 tie at 7 by running style, so the number decides. No. 3
// has no scores and follows those that have. By the tips, grade 1 of No. 3 leads, then 4 of No. 2,
// and No. 1 with grade 0 counts as having none.
it.each([
  ['as the page has them', OrderBy_Fav, ['4:21', '1:70', '3', '2:73']],
  ['by running style, ties by number', OrderBy_FinesseRun, ['1:70', '2:73', '3', '4:21']],
  ['by jockey and trainer', OrderBy_FinesseJT, ['2:73', '1:70', '3', '4:21']],
  ['by the tips', OrderBy_FinesseScore, ['3', '2:73', '1:70', '4:21']],
])('lists the runners %s, each with its own scores', (_, order, expected) => {
  expect(render(order).lines).toEqual(expected);
});

it('sets all runners with the highest score apart, and what the user counts twice', () => {
  const { host } = render(OrderBy_HorseNum);
  const apart = [...host.querySelectorAll('finesse-line .highest, finesse-line .doubled')];
  const seen = apart.map(
    ({ className, textContent }) => `${textContent} ${/highest|doubled/.exec(className)}`,
  );
  // The lines stand in page order 4, 1, 3, 2. No. 4 adds nothing: its 9 is not equal to the listed
  // highest of 4. No. 1 gives 7 and the doubled 1, and No. 2 gives 7, the doubled 3 and 4. Both
  // sevens are marked, since a tie shares the highest score.
  expect(seen).toEqual(['7 highest', '1 doubled', '7 highest', '3 doubled', '4 highest']);
});

it('shows the runners without scores when there are none', () => {
  // Without any score to compare, only scratching and the number are left to sort by.
  expect(render(OrderBy_FinesseJT, null).lines).toEqual(['1', '2', '3', '4']);
});

it('sorts by the column that is tapped, and by number when it is tapped again', () => {
  const { table, host } = render(OrderBy_HorseNum);
  const asked: OrderByType[] = [];
  table.componentInstance.sortHorseByFinesse.subscribe((order) => asked.push(order));
  // The button is looked up at each tap, so the test does not hold on to an element from an
  // earlier rendering.
  const tap = () =>
    [...host.querySelectorAll('button')]
      .find(({ textContent }) => /JockeyTrainer/.test(textContent))!
      .click();
  tap();
  // Plays the part of the page, which hands the order asked for back as an input. The second tap
  // then meets its own order and asks for the numbers again.
  table.componentRef.setInput('sortOrder', asked[0]);
  tap();
  expect(asked).toEqual([OrderBy_FinesseJT, OrderBy_HorseNum]);
});

/*
 * Renders the component with various inputs and compares its visible text, then its style mark and
 * arrow as one string. Odds of 0 still show the runners; null shows nothing.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { OddsTrendHorseNameComponent } from './name-with-move.component';

it.each([
  [
    'a runner whose odds fall',
    { currentOdd: 21, color: 3, horseName1: 'Whirl' },
    '6 Whirl',
    'drop odds_down_arrow_green',
  ],
  [
    'a pair by its numbers, with no red for a rise',
    { currentOdd: 21, color: 1, horseNum2: '9' },
    '6 + 9',
    'riseDouble odds_up_arrow',
  ],
  ['a pair by its names', { currentOdd: 0, horseName1: 'A', horseNum2: 9, horseName2: 'B' }, '6 A + 9 B', ''],
  ['a forecast in its order', { currentOdd: 21, horseNum2: 9, isInOrder: true }, '6 → 9', ''],
  ['nothing without odds', { currentOdd: null, color: 5 }, '', ''],
])('shows %s', (_, inputs, text, look) => {
  const cell = TestBed.createComponent(OddsTrendHorseNameComponent);
  // Setting inputs by name also runs the setter of color, from which mark and arrow come. Each
  // case shares the first number '6'.
  for (const [name, value] of Object.entries({ horseNum1: '6', ...inputs }))
    cell.componentRef.setInput(name, value);
  cell.detectChanges();
  const shown = cell.nativeElement as HTMLElement;
  // The spans are trimmed and joined, so "6 A" and "+ 9 B" read "6 A + 9 B".
  expect([...shown.querySelectorAll('span')].map((part) => part.textContent.trim()).join(' ')).toBe(text);
  const classes = [...(shown.querySelector('.runners')?.classList ?? [])];
  const mark = classes.find((name) => name !== 'runners') ?? '';
  // Keeps the bare file name: "assets/imgs/odds_up_arrow.svg" gives "odds_up_arrow".
  const arrow = /(\w+)\.svg/.exec(shown.querySelector('img')?.getAttribute('src') ?? '')?.[1] ?? '';
  expect(`${mark} ${arrow}`.trim()).toBe(look);
});

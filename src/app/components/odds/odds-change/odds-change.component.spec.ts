/*
 * Renders the cell with given odds and compares its visible text and the style classes that mark
 * the move.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { OddsChangeComponent } from './odds-change.component';

// 62 to 47 is -15 / 62, so -24%; 121 tenths are cut to 12. From 9990 to 10000 the change rounds to
// 0 and no percentage shows. Without current odds there is no `.move` at all, hence undefined.
it.each([
  [62, 47, 5, '6.2→4.7 -24%', 'favourite'],
  [98, 121, 2, '9.8→12 +23%', 'rise'],
  [35, 35, 0, '3.5→3.5 =', ''],
  [9_990, 10_000, 1, '999→1000', 'four riseDouble'],
  [35, null, 5, '', undefined],
])('shows the move from %s to %s of kind %i', (prevOdd, currentOdd, color, text, marks) => {
  const cell = TestBed.createComponent(OddsChangeComponent);
  const inputs = { prevOdd, currentOdd, color, showPercentage: true };
  for (const [name, value] of Object.entries(inputs)) cell.componentRef.setInput(name, value);
  cell.detectChanges();
  const shown = cell.nativeElement as HTMLElement;
  expect(
    [...shown.querySelectorAll('.move, .percentage, .iconContainerEqual')]
      .map((part) => part.textContent.trim())
      .filter(Boolean)
      .join(' '),
  ).toBe(text);
  // Layout classes are dropped and the rest sorted, so only the marks count.
  const classes = shown
    .querySelector('.move')
    ?.className.split(' ')
    .filter((name) => name && !['move', 'oddsStack'].includes(name));
  expect(classes?.sort().join(' ')).toBe(marks);
});

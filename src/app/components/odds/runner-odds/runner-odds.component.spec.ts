/*
 * Tests what one runner's odds cell shows: its text and the style class of its span. The table of
 * cases covers marks and missing odds, and the last test runs a clock by hand to see a tint come
 * and go.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { Odd } from '#app/model/odd';
import { type RunnerWithOdds } from './tinted-odds';
import { RunnerOddsComponent } from './runner-odds.component';

const NONE = 99_999_999;

// Each case gives the win odds, the colour code, the user's mark type, then the text and class
// expected. Mark type 2 suppresses the class but not the odds.
it.each([
  ['live odds', new Odd(35, '3.5', 0), 0, 1, '3.5', ''],
  ['a hot runner', new Odd(35, '3.5', 0), 1, 1, '3.5', 'favourite'],
  ['odds that halved', new Odd(35, '3.5', 0), 3, 1, '3.5', 'dropFiftyPercent'],
  ['a hot runner that the user has hidden', new Odd(35, '3.5', 0), 1, 2, '3.5', ''],
  ['a scratched runner', new Odd(0, '0.0', 0), 0, 1, '--', ''],
  ['no odds yet', new Odd(NONE, '9999999', 0), 0, 1, '--', ''],
  ['an unknown pool', null, 0, 1, '--', ''],
])('shows %s', (_, Win, ColourCode, FavType, text, mark) => {
  const cell = TestBed.createComponent(RunnerOddsComponent);
  cell.componentRef.setInput('runner', { Win, WinExtra: { ColourCode }, FavType });
  cell.componentRef.setInput('pool', 'Win');
  cell.detectChanges();
  const shown = (cell.nativeElement as HTMLElement).querySelector('span')!;
  expect([shown.textContent, shown.className]).toEqual([text, mark]);
});

it('tints a change for a while, but no change of runner', () => {
  vi.useFakeTimers();
  const cell = TestBed.createComponent(RunnerOddsComponent);
  const runner: RunnerWithOdds = {};
  cell.componentRef.setInput('runner', runner);
  cell.componentRef.setInput('pool', 'Place');
  const show = (odds: number, after: number) => {
    vi.advanceTimersByTime(after);
    // The record changes in place, which sets off no `ngOnChanges`, so `follow` is called by hand.
    runner.Place = new Odd(odds, odds / 10, 0);
    cell.componentInstance.follow();
    cell.detectChanges();
    return (cell.nativeElement as HTMLElement).querySelector('span')!.className;
  };
  // The first odds have nothing to compare with. The rise to 40 still glows after 7000 ms, but
  // after 9000 ms it is past the limit of 8000.
  expect([show(35, 0), show(32, 1000), show(40, 1000), show(40, 7000), show(40, 2000)]).toEqual([
    '',
    'shorter',
    'longer',
    'longer',
    '',
  ]);
  // From 40 to 20 would be "shorter", but a new runner starts without an earlier value.
  cell.componentRef.setInput('runner', { Place: new Odd(20, '2.0', 0) });
  expect(show(20, 0)).toBe('');
  vi.useRealTimers();
});

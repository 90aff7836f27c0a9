/*
 * Tests the behaviour of the pair grid through the forecast table, whose cells hold two figures,
 * one for each order of a pair. `showForecast` builds a race with odds for every order and hands
 * back helpers that find a cell, collect popup requests, end the race or renew odds. Renewed odds
 * go the way of live ones: the record is replaced in the list, then an event tells the grid.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { afterEach, expect, it, vi } from 'vitest';
import { type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { LastOdds } from '#app/model/last-odds';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { OddsChangeType } from '#app/util/enums/odds';
import { LastOddsFctTableComponent } from './forecast-table.component';

/**
 * Six runners give 30 orders, two for each of the 15 pairs.
 */
const RUNNERS = 6;

// Without this, the stubbed `IntersectionObserver` would stay in place for the tests that follow.
afterEach(() => vi.unstubAllGlobals());

/** Forecast odds by order; all others are 5.0. */
function showForecast(special: Record<string, number>, raceHorseNames: unknown[] = []) {
  const line = (order: string) => {
    // Odds go in as tenths, so 50 is shown as 5.0. All records carry a decreasing move, which the
    // test of the ended race counts.
    const odds = new LastOdds(order, special[order] ?? 50, 0, 0, OddsChangeType.Decreasing, 0);
    odds.process();
    return odds;
  };
  const numbers = Array.from({ length: RUNNERS }, (_, i) => i + 1);
  const orders = numbers.flatMap((a) => numbers.filter((b) => b !== a).map((b) => `${a}-${b}`));
  const list = orders.map(line);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: OddsChangeProvider, useValue: { raceHorseNames, racesOdds: [] } },
    ],
  });
  const fixture = TestBed.createComponent(LastOddsFctTableComponent);
  fixture.componentRef.setInput('tableHeaderKey', 'forecast');
  fixture.componentRef.setInput('raceNum', 1);
  fixture.componentRef.setInput('fctOddsList', list);
  fixture.detectChanges();
  const requests: OddsPopupRequest[] = [];
  fixture.componentInstance.showPopup.subscribe((request) => requests.push(request));
  const host = fixture.nativeElement as HTMLElement;
  return {
    cell: (pair: string) => host.querySelector<HTMLElement>(`[aria-label^="${pair}:"]`)!,
    // `splice(0)` also empties the list, so each call tells only of the requests since the last
    // one.
    asked: () => requests.splice(0).map(({ odds1, odds2 }) => [odds1?.horse, odds2?.horse]),
    end: () => {
      fixture.componentRef.setInput('isRaceEnded', true);
      fixture.detectChanges();
    },
    renew: (order: string, odds: number) => {
      special[order] = odds;
      // The list stays the same array, so no input changes: only the event makes the grid read it
      // again.
      list[orders.indexOf(order)] = line(order);
      TestBed.inject(TempCustomEventService).publish('odds:updated');
      fixture.detectChanges();
    },
  };
}

it('asks for the lower number in front first, and for nothing that is not on offer', () => {
  // Neither 0 nor 9999 counts as on offer. Pair 1-3 lacks only its first order, so 3-1 moves to
  // the front and the second place stays empty.
  const grid = showForecast({ '1-2': 0, '2-1': 0, '2-4': 9999, '4-2': 9999, '1-3': 0 });
  for (const pair of ['3-6', '1-2', '2-4', '1-3']) grid.cell(pair).click();
  expect(grid.asked()).toEqual([
    ['3-6', '6-3'],
    ['3-1', undefined],
  ]);
});

it('shows no odds for the pairs of a runner that is out, while the pool still has them', () => {
  const runners: { Scratched?: number }[] = Array.from({ length: RUNNERS }, () => ({}));
  const grid = showForecast({}, [runners]);
  const shown = () => ['2-3', '3-6', '2-6'].map((pair) => grid.cell(pair).getAttribute('aria-label'));
  expect(shown()).toEqual(['2-3: 5.0, 5.0', '3-6: 5.0, 5.0', '2-6: 5.0, 5.0']);
  // Set on the runner's own record, with no new input: the grid has to notice it when it is
  // checked. Runner 3 is in 2-3 and 3-6, so 2-6 keeps its odds, and the new 7.0 for 3-6 must not
  // show.
  runners[2]!.Scratched = 1;
  grid.renew('3-6', 70);
  grid.cell('3-6').click();
  expect(shown()).toEqual(['2-3: --, --', '3-6: --, --', '2-6: 5.0, 5.0']);
  expect(grid.asked()).toEqual([]);
});

it('shows new odds, and asks with them', () => {
  const grid = showForecast({});
  grid.renew('6-3', 70);
  // Only the order 6-3 was renewed, so the upper figure stays 5.0 and the lower one becomes 7.0.
  expect(grid.cell('3-6').innerHTML).toMatch(/>5.0<.*>7.0</);
  grid.renew('3-6', 0);
  grid.cell('3-6').click();
  expect(grid.asked()).toEqual([['6-3', undefined]]);
});

it('draws new odds of a row out of sight when it comes into sight', () => {
  const rows: Element[] = [];
  // Receives the grid's own callback, so that the test decides when a row comes into sight.
  let tell!: (changes: { target: Element; isIntersecting: boolean }[]) => void;
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(changed: typeof tell) {
        tell = changed;
      }
      observe = (row: Element) => rows.push(row);
      disconnect = () => {};
    },
  );
  const grid = showForecast({});
  const last = rows.at(-1)!;
  // Pair 3-6 is in this last row and has to wait with its new odds, while 2-3 is in another row
  // and is drawn at once.
  tell([{ target: last, isIntersecting: false }]);
  grid.renew('3-6', 70);
  grid.renew('2-3', 80);
  const shown = () => ['3-6', '2-3'].map((pair) => grid.cell(pair).textContent!.replace(/\s/g, ''));
  const before = shown();
  // No `detectChanges` of the fixture follows: the grid has to draw the row by itself once it is
  // told. With spaces removed, "7.05.0" is 7.0 above 5.0.
  tell([{ target: last, isIntersecting: true }]);
  expect([before, shown()]).toEqual([
    ['5.05.0', '8.05.0'],
    ['7.05.0', '8.05.0'],
  ]);
});

it('shows no moves any more once the race is over', () => {
  const grid = showForecast({});
  const moves = () => grid.cell('3-6').querySelectorAll('.drop').length;
  // Two, as both orders in the cell are decreasing.
  const before = moves();
  grid.end();
  expect([before, moves()]).toEqual([2, 0]);
});

it('has one cell for the tab key, from which the arrows lead on', () => {
  const grid = showForecast({});
  const press = (key: string) =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  grid.cell('1-2').focus();
  // From 1-2 the way leads down to 1-3, right to 2-3 and down to 2-4, where Enter asks as a tap
  // would.
  for (const key of ['ArrowDown', 'ArrowRight', 'ArrowDown', 'Enter']) press(key);
  expect(grid.asked()).toEqual([['2-4', '4-2']]);
});

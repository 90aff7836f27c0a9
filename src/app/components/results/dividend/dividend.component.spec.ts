/*
 * Renders DividendComponent with a made-up DbProvider and compares the names on screen. No
 * translations are loaded, so the translate pipe gives back the keys, and the tests see which name
 * was chosen rather than its wording. The clock stands at the evening of the race in `untimed`, as
 * the message for missing dividends depends on the day.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { DividendComponent } from './dividend.component';

beforeEach(() => void vi.setSystemTime('2026-01-08T20:40:00+08:00'));

const LABELS = 'tbody th, p, h3';

/** What the component names, in the order on screen, as translation keys. */
async function render(pools: [dividend: number, RaceNum: number][], race: object | null, inputs = {}) {
  const row = { Combination: '3', FormattedAmount: '$25.5' };
  const dividendList = pools.map(([dividend, RaceNum]) => ({
    dividend,
    dividendList: [{ ...row, RaceNum }],
  }));
  const db = {
    getDividends: async () => ({ mainDividends: { dividendList }, otherDividends: { dividendList: [] } }),
    getRaceHistoryInfo: async () => race,
  };
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: DbProvider, useValue: db }],
  });
  const fixture = TestBed.createComponent(DividendComponent);
  for (const [name, value] of Object.entries({ raceId: 1, ...inputs }))
    fixture.componentRef.setInput(name, value);
  // This pass sets off the loading through ngOnChanges; the second one draws what came.
  fixture.detectChanges();
  await fixture.whenStable();
  fixture.detectChanges();
  const labels = (fixture.nativeElement as HTMLElement).querySelectorAll(LABELS);
  return Array.from(labels, ({ textContent }) => textContent.trim());
}

/**
 * Empty strings, not null: the component hides a row of times when the first of them is ''.
 */
const untimed = { RaceDate: '2026-01-08', FormattedCumulativeTime1: '', FormattedSectionTime1: '' };

it('names doubles by their place in the meeting, and lists a pool that it has no name for', async () => {
  // RaceNum less one picks the name of a double: race 2 takes entry 1, race 11 entry 10. Race 12
  // finds none, so its label is empty.
  const pools: [number, number][] = [[1, 2], [10, 2], [10, 11], [10, 12], [17, 2]]; // prettier-ignore
  expect(await render(pools, untimed)).toEqual(['Dividend_Win', 'firstDouble', 'tenthDouble', '', '']);
});

it.each([
  ['of today', {}, 'noDividendTemp'],
  ['that was voided', { Censored: 1 }, 'noDividend'],
  ['of another day', { RaceDate: '2026-01-04' }, 'noDividend'],
])('says whether dividends of a race %s are still to come', async (_, race, message) => {
  expect(await render([], { ...untimed, ...race })).toEqual([message]);
});

it('shows the times that a race has, but not beside the table of the results page', async () => {
  const race = { ...untimed, FormattedCumulativeTime1: '24.11' };
  expect(await render([[1, 2]], race)).toEqual(['Dividend_Win', 'leaderTimes']);
  // TestBed cannot be configured again once a component was made from it, and render configures it
  // at each call.
  TestBed.resetTestingModule();
  expect(await render([[1, 2]], race, { isRaceResultPage: true })).toEqual(['Dividend_Win']);
});

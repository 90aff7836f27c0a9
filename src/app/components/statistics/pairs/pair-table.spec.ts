/*
 * Runs the shared table of pairs through its version for trainers, with a single pair in a race of
 * three runners. `show` puts fakes in place of the database, the odds, the storage and the opener,
 * renders the table and hands back what the tests look at. The tests then cover the odds shown,
 * the taps on horses and records, and the queries made for the ticked seasons.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { StatRecordsOpener } from '#app/providers/statistics/stat-records-opener/stat-records-opener';
import { StatQuinellaTrainerComboComponent } from './trainer-pairs.component';

/**
 * The first horse is scratched and the second runs, so one row shows both cases. The stored odds
 * differ from the current ones below, which tells a test where a figure came from.
 */
const PAIR = {
  ...{ HorseId1: 101, HorseNum1: 1, Trainer1: 11, TrainerName1: '高達普', TrainerNameAbbr1: '高' },
  ...{ HorseId2: 103, HorseNum2: 3, Trainer2: 13, TrainerName2: '高志高', TrainerNameAbbr2: '高' },
  ...{
    RaceHorse1Scratched: 1,
    RaceHorse2Scratched: 0,
    QCount: 2,
    QPercentage: 20,
    QpCount: 3,
    QpPercentage: 30,
  },
  ...{ displayedQOddsValue: '8.5', displayedQPOddsValue: '3.1' },
};

async function show() {
  const read = {
    // With 10 as the latest season, the one before it must be asked for as 9.
    getLatestRaceSeason: async () => 10,
    getQuinellaTrainerCombo: vi.fn(async () => [PAIR]),
    getQuinellaTrainerComboMoreSeason: vi.fn(async () => [PAIR]),
  };
  // Runners 1 and 3 are looked up at index 1, so the hole at 0 stays unused. The list for the
  // other pool is empty, which makes that pool fall back on the stored odds.
  const oddQ = [, { odd: 92, oddFormatted: '9.2' }];
  const odds = { racesOdds: [{ raceID: 7, oddW: [{}, {}, {}], oddQ, oddQP: [] }] };
  const openPair = vi.fn();
  const stored = new Map<string, unknown>();
  const storage = {
    get: (key: string) => stored.get(key),
    set: (key: string, to: unknown) => stored.set(key, to),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: CustomStorageProvider, useValue: storage },
      { provide: DbProvider, useValue: read },
      { provide: OddsChangeProvider, useValue: odds },
      { provide: StatRecordsOpener, useValue: { openPair } },
    ],
  });
  const fixture = TestBed.createComponent(StatQuinellaTrainerComboComponent);
  const tapped = vi.fn();
  fixture.componentInstance.showFavPopover.subscribe(({ horseID }) => tapped(horseID));
  fixture.componentRef.setInput('raceId', 7);
  // The first pass starts the reading, the wait lets its promises finish, and the second pass
  // draws the rows that came. Without the second one a test would look at the table as it was
  // before.
  const settle = async () => {
    fixture.detectChanges();
    await fixture.whenStable();
    fixture.detectChanges();
  };
  await settle();
  const element: HTMLElement = fixture.nativeElement;
  const all = (selector: string) => [...element.querySelectorAll<HTMLElement>(selector)];
  return { all, read, openPair, tapped, settle };
}

// The first pool has a current line and shows 9.2 instead of the stored 8.5; the second has none
// and shows the stored 3.1.
it('shows the odds of the two runners as they are now, and the stored ones where there are none', async () => {
  const { all } = await show();
  expect(all('.odds').map((cell) => cell.textContent)).toEqual([
    'Dividend_Quinella_Short9.2',
    'Dividend_QuinellaPlace_Short3.1',
  ]);
});

it('leads to the horse that runs, and to the races of the two trainers', async () => {
  const { all, tapped, openPair } = await show();
  // Clicks all the buttons of the only row at once. Horse 101 is scratched and must not be
  // reported, so 103 is the only tap.
  for (const button of all('tbody button')) button.click();
  expect(tapped.mock.calls).toEqual([[103]]);
  // Nothing is stored yet and both seasons start ticked, hence both labels.
  expect(openPair).toHaveBeenCalledWith({
    ...{ raceID: 7, isJockey: false, id1: 11, id2: 13 },
    ...{ nameLeft: '高達普', nameRight: '高志高' },
    tapped: { seasons: ['statThisSeason', 'statLastSeason'], QCount: 2, QpCount: 3 },
  });
  expect(all('.short').map((part) => part.textContent)).toEqual(['高', '高', '高']);
});

it('counts the seasons that are ticked', async () => {
  const { all, read, settle } = await show();
  // Two ticked seasons make one query that starts from the latest season, not one query for each.
  expect(read.getQuinellaTrainerComboMoreSeason).toHaveBeenCalledExactlyOnceWith(10, 7);
  const [thisSeason, lastSeason] = all('[role=checkbox]');
  thisSeason!.click();
  await settle();
  expect(read.getQuinellaTrainerCombo).toHaveBeenLastCalledWith(9, 7);
  // The last one stays.
  lastSeason!.click();
  await settle();
  // Still the one call from the step before: the refused click must not lead to another reading.
  expect(read.getQuinellaTrainerCombo).toHaveBeenCalledOnce();
});

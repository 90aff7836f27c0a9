/*
 * Drives the race page base class through a small subclass that records which races it is told to
 * open. Each test calls open() for fresh providers, then moves through the navigation service as
 * the app would and reads back the opened races, the header's race or the day. The stubs hold race
 * 9 as the one at hand and race 5 as one whose day must be looked up.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideKit } from '#app/platform/kit';
import { expect, it } from 'vitest';
import { type MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { DayOnScreen } from '#app/providers/races/day-on-screen/day-on-screen';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { StackChildrenType } from '#app/util/enums/index';
import { RaceDayPage } from './race-day.page';

@Component({ template: '' })
class OddsPage extends RaceDayPage {
  /**
   * Empty is enough here: changedRace only writes selectedRaceId on it, and the Back test reads
   * that value again.
   */
  readonly header = {} as MainHeaderComponent;
  readonly opened: number[] = [];

  ionViewWillEnter(): void {
    const raceId = this.takeRace();
    if (raceId) this.openRace(raceId);
  }

  /**
   * Widened from protected, so that the tests can call it directly.
   */
  override goToDayOf(raceId: number): Promise<boolean> {
    return super.goToDayOf(raceId);
  }

  protected openRace(raceId: number): void {
    this.opened.push(raceId);
  }
}

/**
 * Async, so even a known day arrives after the caller has gone on; an unknown race gives null, not
 * a rejection.
 */
const dayOf = (days: Record<number, string>) => async (id: number) => days[id] ?? null;
const db = {
  getRaceDateByRaceID: dayOf({ 5: '2025-12-21' }),
  getEntryDateByRaceID: dayOf({ 5: '2026-01-04' }),
};

function open() {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      provideKit(),
      { provide: DbAtStart, useValue: db },
      { provide: RaceCardManagerProvider, useValue: { raceDate: '2025-12-25', races: [{ RaceID: 9 }] } },
    ],
  });
  const navParams = TestBed.inject(CustomNavParamService);
  return { navParams, page: TestBed.createComponent(OddsPage).componentInstance };
}

// The return puts the very same stack entry back, and takeRace compares entries by identity, so it
// yields null and race 5 is not opened twice. The last visit is a new entry and opens 7.
it('shows the race that it is opened with, and on a return the one that it was left with', async () => {
  const { navParams, page } = open();
  await navParams.navigateByUrl('/odds', { state: { raceID: 5 } });
  page.ionViewWillEnter();
  const [visit] = navParams.routeStacks;
  await navParams.navigateByUrl('/horse', { state: { raceId: 6 } });
  navParams.routeStacks = [visit!];
  page.ionViewWillEnter();
  await navParams.navigateByUrl('/odds', { state: { selectedRaceId: 7 } });
  page.ionViewWillEnter();
  expect(page.opened).toEqual([5, 7]);
});

// Race 3 is on screen at the end. The Category step carries a raceId as well, but its type keeps
// it from opening a race; then 2 and 1 follow.
it('goes back to a race in either form, and leaves other steps to the page', async () => {
  const { navParams, page } = open();
  const { Races, Category } = StackChildrenType;
  await navParams.navigateByUrl('/odds-hot-trend');
  await navParams.setStackChildren(Races, { payload: { RaceID: 1 } });
  await navParams.setStackChildren(Races, { payload: { raceId: 2 } });
  await navParams.setStackChildren(Races, { payload: { raceId: 3 } });
  await navParams.setStackChildren(Category, { payload: { raceId: 3, tab: 1 } });
  while (!navParams.executeStackChildren());
  expect([page.opened, page.header.selectedRaceId]).toEqual([[2, 1], 1]);
});

it.each([
  ['of the race cards', 9, {}, '2025-12-25'],
  ['of a past day, whatever day is named beside it', 5, { raceDate: '2025-12-25' }, '2025-12-21'],
  ['that is an entry', 5, { isEntryCard: true }, '2026-01-04'],
  ['that nobody knows', 1, {}, '2025-12-25'],
  ['that is none, on the board of a new meeting', -1, { raceDate: '2025-12-28' }, '2025-12-28'],
])('goes to the day of a race %s', async (_, raceId, state, day) => {
  const { navParams } = open();
  await navParams.navigateByUrl('/odds', { state });
  // Created after the navigation, because isEntryCard is read from the parameters once, while the
  // page is constructed.
  const page = TestBed.createComponent(OddsPage).componentInstance;
  expect(await page.goToDayOf(raceId)).toBe(true);
  expect([page.raceDate, TestBed.inject(DayOnScreen).day]).toEqual([day, day]);
});

it('stays with the race that was asked for last, however late the day of another is known', async () => {
  const { page } = open();
  // Not awaited: the lookup for race 5 is still pending when changedRace drops it, so it resolves
  // to false and the day stays empty.
  const late = page.goToDayOf(5);
  await page.changedRace({ payload: { RaceID: 9 } });
  expect([await late, page.raceDate]).toEqual([false, '']);
});

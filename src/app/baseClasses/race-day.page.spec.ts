import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideKit } from '#app/platform/kit';
import { expect, it } from 'vitest';
import { type MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { StackChildrenType } from '#app/util/enums/index';
import { RaceDayPage } from './race-day.page';

@Component({ template: '' })
class OddsPage extends RaceDayPage {
  readonly header = {} as MainHeaderComponent;
  readonly opened: number[] = [];

  ionViewWillEnter(): void {
    const raceId = this.takeRace();
    if (raceId) this.openRace(raceId);
  }

  protected openRace(raceId: number): void {
    this.opened.push(raceId);
  }
}

function open() {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      provideKit(),
      { provide: RaceCardManagerProvider, useValue: {} },
    ],
  });
  const navParams = TestBed.inject(CustomNavParamService);
  return { navParams, page: TestBed.createComponent(OddsPage).componentInstance };
}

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

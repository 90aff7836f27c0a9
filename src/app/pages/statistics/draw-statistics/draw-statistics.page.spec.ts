/*
 * Checks which race the page opens for the parameters it is given. RaceInView is replaced by a
 * stub that records the calls of open(), and the lookup from id to number by a small function.
 */
import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideKit } from '#app/platform/kit';
import { provideTranslateService, TranslatePipe } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { RaceInView } from '#app/providers/statistics/race-in-view/race-in-view';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { DrawStatisticsPage } from './draw-statistics.page';

const raceList = [1, 2, 3].map((RaceNum) => ({ RaceNum, RaceID: 100 + RaceNum }));

it.each([
  ['the race that it was opened with', { raceList, selectedRaceId: 103 }, 3, [103]],
  ['the first race when none was named', { raceList }, 1, [101]],
  ['nothing of a race that there is not', { raceList, selectedRaceId: 999 }, 1, []],
])('shows %s', async (_, params: Record<string, unknown>, raceNum, opened) => {
  // The last case fails on purpose, and its message should not fill the output of the test.
  vi.spyOn(console, 'error').mockReturnValue();
  const race = { raceId: -1, horses: [], open: vi.fn() };
  // Id 103 gives race 3, and a negative id, which means that none was named, gives race 1.
  const getRaceNumByRaceId = async (id: number) => {
    if (id === 999) throw new Error('No such Race ID');
    return id < 0 ? 1 : id - 100;
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideKit(),
      provideTranslateService(),
      { provide: CustomNavParamService, useValue: { init() {}, get: (key: string) => params[key] ?? null } },
      { provide: RaceCardManagerProvider, useValue: { getRaceNumByRaceId } },
    ],
  });
  // RaceInView is provided by the component itself, so a stub in the module's providers would not
  // reach it. The schema lets the template keep the tags of the components that are no longer
  // imported.
  TestBed.overrideComponent(DrawStatisticsPage, {
    set: {
      imports: [TranslatePipe],
      providers: [{ provide: RaceInView, useValue: race }],
      schemas: [CUSTOM_ELEMENTS_SCHEMA],
    },
  });
  const page = TestBed.createComponent(DrawStatisticsPage).componentInstance;
  page.ionViewWillEnter();
  // Entering the page returns no promise to wait for; a timeout lets the pending promise steps
  // finish first.
  await new Promise((resolve) => setTimeout(resolve));
  expect(race.open.mock.calls.flat()).toEqual(opened);
  expect(page.selectedRaceNum).toBe(raceNum);
});

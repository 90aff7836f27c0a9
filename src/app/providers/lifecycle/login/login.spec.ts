import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { provideKit } from '#app/platform/kit';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { AwakeBetweenRaces } from './awake-between-races';
import { LoginProvider } from './login';
import { SignedInData } from './signed-in-data';

const STEPS = ['open', 'navigateRoot', 'lookThrough', 'startFloatingBar', 'finish', 'loadRaces'] as const;

it.each(STEPS.slice(0, -1))('goes no further for a sign-in that ends during "%s"', async (end) => {
  const done: string[] = [];
  const step = (name: (typeof STEPS)[number]) => async () => {
    done.push(name);
    if (name === end) TestBed.inject(LoginProvider).beginSignOut();
  };
  const [open, navigateRoot, lookThrough, startFloatingBar, finish, loadRaces] = STEPS.map(step);
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService(),
      { provide: SignedInData, useValue: { open, lookThrough, startFloatingBar, finish } },
      {
        provide: CustomNavParamService,
        useValue: { navigateRoot, getNavigationStack: () => ({ views: [] }) },
      },
      { provide: RaceCardManagerProvider, useValue: { loadRaces } },
      { provide: AwakeBetweenRaces, useValue: { letSleep: () => {} } },
    ],
  });
  await TestBed.inject(LoginProvider).postLogin();
  expect(done).toEqual(STEPS.slice(0, STEPS.indexOf(end) + 1));
});

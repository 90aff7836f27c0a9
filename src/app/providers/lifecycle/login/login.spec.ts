/*
 * Checks two promises of the sign-in with its collaborators replaced by stubs. The first test ends
 * the sign-in from within one step of `postLogin` after another and looks at which steps still
 * ran. The second signs in three times over one stored map, and follows what becomes of a setting
 * when the phone number stays the same or changes.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { provideKit } from '#app/platform/kit';
import { SecureStore } from '#app/platform/storage/secure-store';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { RestService } from '#app/services/account-calls.service';
import { Constants } from '#app/util/constants';
import { AwakeBetweenRaces } from './awake-between-races';
import { LoginProvider } from './login';
import { SignedInData } from './signed-in-data';

/**
 * In the order in which `postLogin` calls them; the expected result is cut from this list, so a
 * changed order there has to be followed here.
 */
const STEPS = ['open', 'navigateRoot', 'lookThrough', 'startFloatingBar', 'finish', 'loadRaces'] as const;

// `loadRaces` is left out as the place to end, since no later step in the list could be held back.
it.each(STEPS.slice(0, -1))('goes no further for a sign-in that ends during "%s"', async (end) => {
  const done: string[] = [];
  const step = (name: (typeof STEPS)[number]) => async () => {
    done.push(name);
    // Raises the provider's run counter while `postLogin` still awaits this step, so its next
    // `isCurrent()` is false.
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
  // The stubbed page stack has no views, so the races do not count as open and `navigateRoot` gets
  // its turn.
  await TestBed.inject(LoginProvider).postLogin();
  // The step that ended the sign-in is itself recorded: for `lookThrough`, at index 2, the first
  // three names are expected.
  expect(done).toEqual(STEPS.slice(0, STEPS.indexOf(end) + 1));
});

it("keeps a member's choice not to load race cards for them, and not for another one", async () => {
  const stored = new Map<string, unknown>();
  const storage = {
    get: (key: string) => stored.get(key) ?? null,
    set: (key: string, value: unknown) => stored.set(key, value),
    remove: (key: string) => stored.delete(key),
  };
  // Empty objects will do because the reply holds only an `id`. Without a web secret
  // `isSignedIn()` stays false, so the later logins never go through `signOut`, which would call
  // into these.
  const unused = [AwakeBetweenRaces, RaceCardManagerProvider, SignedInData];
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService(),
      ...unused.map((provide) => ({ provide, useValue: {} })),
      { provide: CustomNavParamService, useValue: { navigateRoot: async () => {} } },
      { provide: CustomStorageProvider, useValue: storage },
      { provide: RestService, useValue: { login: async () => ({ id: '7' }) } },
      { provide: SecureStore, useValue: { remove: async () => {} } },
    ],
  });
  const login = TestBed.inject(LoginProvider);
  const isPausedAfter = async (number: string) => {
    // Quiet, so a failure shows no alert, and without remembering the password, which is why the
    // secure store needs `remove` alone.
    expect(await login.login(false, number, 'secret', true, false)).toBe(true);
    return stored.get(Constants.STORAGE_KEY_PAUSE_DB_SYNC) ?? false;
  };
  // Chosen on the start-up page, before anybody signs in.
  stored.set(Constants.STORAGE_KEY_PAUSE_DB_SYNC, true);
  // No number is stored yet, so there is no former member whose settings would have to go.
  expect(await isPausedAfter('85255500001')).toBe(true);
  expect(await isPausedAfter('85255500001')).toBe(true);
  // The stored number ends in 1 and this one in 2, so `keepNumber` removes the keys of
  // `OF_ONE_MEMBER`, and the missing entry reads as false.
  expect(await isPausedAfter('85255500002')).toBe(false);
});

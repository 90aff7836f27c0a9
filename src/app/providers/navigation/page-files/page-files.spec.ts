/*
 * Takes a real router through the routes of `providePages`, with the page files, updates, first
 * paint and toasts replaced. The tests check when pages are fetched ahead of need, and what the
 * user is told when a fetch fails. Each starts from `open`, whose `said` gathers the toasts in the
 * order in which they are presented.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type Route, Router, RouterPreloader } from '@angular/router';
import { ToastController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, onTestFinished, vi } from 'vitest';
import { AppUpdates } from '#app/platform/updates/app-updates';
import { FirstPaint } from '#app/providers/base/first-paint/first-paint';
import { providePages } from './page-files';

@Component({ selector: 'app-some-page', template: '' })
class SomePage {}

// The route has no guard, so at `/start-up` `preload` gives up at once; at `/login` the address
// alone is reason enough to fetch.
it('fetches the other pages during sign-in, not before', async () => {
  const fetch = vi.fn(async () => SomePage);
  const { router } = open(fetch);
  await router.navigateByUrl('/start-up');
  expect(fetch).not.toHaveBeenCalled();
  await router.navigateByUrl('/login');
  expect(fetch).toHaveBeenCalledTimes(1);
});

it.each([
  { isStored: false, fetched: 1 },
  { isStored: true, fetched: 0 },
])("fetches the members' pages after the first one, unless they are stored: $isStored", async (device) => {
  // The pause of 3,000 ms after the first paint then passes without real waiting.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const fetch = vi.fn(async () => SomePage);
  // The guard lets everyone in; it is there because `preload` takes only guarded routes outside
  // sign-in.
  const { router } = open(fetch, { isStored: device.isStored, canActivate: [() => true] });
  await router.navigateByUrl('/start-up');
  expect(fetch).not.toHaveBeenCalled();
  await vi.runAllTimersAsync();
  expect(fetch).toHaveBeenCalledTimes(device.fetched);
});

it('says that a page could not be fetched, and starts the app again once there is a server', async () => {
  // `tellOfMissingFile` acts only on errors whose text contains "module", as this one does.
  const missing = new TypeError('Failed to fetch dynamically imported module: https://racing.example/a.js');
  // The call under way is already counted, so the first answers false and the second true.
  const startAgain = vi.fn(async () => startAgain.mock.calls.length > 1);
  const { router, said } = open(() => Promise.reject(missing), { startAgain });
  await expect(router.navigateByUrl('/member-reg')).rejects.toBe(missing);
  await vi.waitFor(() => expect(said).toHaveLength(1));
  said[0]!.buttons[0]!.handler();
  // One press adds two toasts: "newVersionComes", then "noInternet" once `startAgain` has answered
  // false. The button of the latter tries again.
  await vi.waitFor(() => expect(said).toHaveLength(3));
  said[2]!.buttons[0]!.handler();
  await vi.waitFor(() => expect(startAgain).toHaveBeenCalledTimes(2));
  const messages = said.map(({ message }) => message);
  expect(messages).toEqual(['fileNotLoaded', 'newVersionComes', 'noInternet', 'newVersionComes']);
});

interface Told {
  message: string;
  buttons: { handler: () => void }[];
}

/**
 * `canActivate` goes to the route; whatever else is handed in becomes the whole `AppUpdates`.
 */
function open(
  fetch: () => Promise<typeof SomePage>,
  { canActivate, ...updates }: Partial<AppUpdates> & Pick<Route, 'canActivate'> = {},
) {
  const said: Told[] = [];
  const create = async (toast: Told) => ({
    present: async () => said.push(toast),
    dismiss: async () => true,
  });
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      providePages([
        { path: 'start-up', component: SomePage },
        { path: 'login', component: SomePage },
        { path: 'member-reg', loadComponent: fetch, canActivate },
      ]),
      { provide: ToastController, useValue: { create } },
      { provide: AppUpdates, useValue: updates },
      { provide: FirstPaint, useValue: { done: Promise.resolve() } },
    ],
  });
  // Nothing is bootstrapped here, which would otherwise start the preloader; without this call no
  // page would be fetched ahead.
  TestBed.inject(RouterPreloader).setUpPreloading();
  return { router: TestBed.inject(Router), said };
}

/*
 * Follows the offer of a newer app version through two calls, one made before the first look for
 * data has ended and one after it. Stubs decide whether this is an app, which page is open and
 * what the update check answers; the event bus is the real one.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { LiveUpdates } from '#app/platform/updates/live-updates';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { NewerVersion } from './newer-version';

const newer = async () => true;

it.each([
  ['leads to a newer version once', { isApp: true, route: 'race-cards', isNewerThere: newer }, 1],
  ['stays with the newest version', { isApp: true, route: 'race-cards', isNewerThere: async () => false }, 0],
  [
    'stays when nobody can tell',
    { isApp: true, route: 'race-cards', isNewerThere: () => Promise.reject() },
    0,
  ],
  ['leaves who has gone on alone', { isApp: true, route: 'edit-racing-notes', isNewerThere: newer }, 0],
  ['asks nothing in a browser', { isApp: false, route: 'race-cards', isNewerThere: newer }, 0],
])('%s', async (_, { isApp, route, isNewerThere }, times) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const navigate = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: DeviceFacts, useValue: { isApp } },
      { provide: LiveUpdates, useValue: { isNewerThere } },
      { provide: CustomNavParamService, useValue: { navigate, currentStack: () => ({ route }) } },
    ],
  });
  // Has to come before the event is published, as the provider subscribes to it while it is being
  // constructed.
  const version = TestBed.inject(NewerVersion);
  const atStart = version.performManualUpdate();
  await Promise.resolve();
  // Even with a newer version there, the first call is still waiting for `db:completed`.
  expect(navigate).not.toHaveBeenCalled();
  TestBed.inject(TempCustomEventService).publish('db:completed');
  await atStart;
  // A second call after a lead must add nothing, which is why the first row expects 1 and not 2.
  await version.performManualUpdate();
  // Each recorded call is its list of arguments, here a single array of route parts; with 0 times
  // the list is empty.
  expect(navigate.mock.calls).toEqual(Array(times).fill([['/update-app']]));
});

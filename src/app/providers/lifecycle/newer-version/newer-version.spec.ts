import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { LiveUpdates } from '#app/platform/updates/live-updates';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';
import { NewerVersion } from './newer-version';

it.each([
  ['leads to a newer version once', true, async () => true, [[['/update-app']]]],
  ['stays with the newest version', true, async () => false, []],
  ['stays when nobody can tell', true, () => Promise.reject(new Error('offline')), []],
  ['asks nothing in a browser', false, async () => true, []],
])('%s', async (_, isApp, isNewerThere, led) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const navigate = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: DeviceFacts, useValue: { isApp } },
      { provide: LiveUpdates, useValue: { isNewerThere } },
      { provide: CustomNavParamService, useValue: { navigate } },
    ],
  });
  const version = TestBed.inject(NewerVersion);
  await version.performManualUpdate();
  await version.performManualUpdate();
  expect(navigate.mock.calls).toEqual(led);
});

/*
 * Checks when a device's push token goes to the server, and when no more are sent. A Subject plays
 * the device's token stream and a mock stands for the server call, so each test decides when
 * tokens come and whether sending works.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { PushRegistration } from '#app/platform/device/push-registration';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { PushNoticesProvider } from './push-notices';

/**
 * Builds the provider for one platform with member 1 signed in. `signIn` only writes the stored
 * user id; the provider notices it at the next `register`.
 */
function open(platform: string) {
  const tokens = new Subject<string>();
  const regNotification = vi.fn(async (..._fields: string[]) => ({}));
  const device = { platform, osVersion: '14', model: 'Pixel', uniqueId: 'u1', manufacturer: 'Google' };
  TestBed.configureTestingModule({
    providers: [
      { provide: DeviceFacts, useValue: device },
      { provide: PushRegistration, useValue: { tokens: () => tokens } },
      { provide: RaceCardManagerProvider, useValue: {} },
      { provide: WebSocketService, useValue: { regNotification } },
    ],
  });
  const signIn = (id: string) => TestBed.inject(CustomStorageProvider).set(Constants.STORAGE_KEY_USER_ID, id);
  signIn('1');
  return { tokens, regNotification, signIn, pushes: TestBed.inject(PushNoticesProvider) };
}

it('sends tokens until the server has taken one, and begins anew for the next member', async () => {
  const { tokens, regNotification, signIn, pushes } = open('android');
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // Only the first call fails, so "lost" must be followed by another attempt.
  regNotification.mockRejectedValueOnce(new Error('no connection'));
  pushes.register();
  for (const token of ['lost', 'taken', 'late']) {
    tokens.next(token);
    // Registering again for the same member must neither subscribe twice nor restart a finished
    // stream.
    pushes.register();
    // Lets the pending send settle before the next token, which would otherwise replace it in
    // switchMap.
    await new Promise((resolve) => setTimeout(resolve));
  }
  expect(regNotification.mock.calls.map((fields) => fields.at(-1))).toEqual(['lost', 'taken']);
  expect(regNotification).toHaveBeenLastCalledWith('s_android', '14', 'Pixel', 'u1', 'Google', 'taken');

  signIn('2');
  pushes.register();
  tokens.next('of another');
  // No wait is needed, as `send` reaches the server call before its first await.
  expect(regNotification).toHaveBeenCalledTimes(3);
});

it('asks for no pushes where there are none', () => {
  const { tokens, pushes } = open('browser');
  pushes.register();
  expect(tokens.observed).toBe(false);
});

/*
 * Registers the phone's push token with the server for the member who is signed in. `register`
 * follows the device's token stream and passes each token to `send`, whose answer decides whether
 * to go on listening. The member of the last registration is remembered, so repeated calls do
 * nothing until another one signs in.
 */
import { inject, Injectable } from '@angular/core';
import { switchMap, takeWhile, type Subscription } from 'rxjs';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { PushRegistration, type PushOptions } from '#app/platform/device/push-registration';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { FbConfig } from '#app/util/constants/build-settings';

/**
 * Handed to the device's registration as one object, with a part for each platform.
 */
const OPTIONS: PushOptions = {
  android: { senderID: Constants.PUSH_SENDER_ID },
  ios: { sandbox: FbConfig.DEBUG, alert: 'true', badge: true, sound: 'true' },
  windows: {},
};

/** Tells the server where the signed-in member's phone gets its pushes. */
@Injectable({ providedIn: 'root' })
export class PushNoticesProvider {
  private readonly device = inject(DeviceFacts);
  private readonly pushes = inject(PushRegistration);
  private readonly server = inject(WebSocketService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly raceCards = inject(RaceCardManagerProvider);
  private member?: string | null;
  private registration?: Subscription;

  /** Once for each member: whoever signs in next on this phone gets pushes of their own. */
  register(): void {
    const member = this.storage.get<string>(Constants.STORAGE_KEY_USER_ID);
    if (!['ios', 'android'].includes(this.device.platform) || member === this.member) return;
    this.member = member;
    // The former member's stream may still be waiting for a token that the server takes; left
    // open, it would send each new token a second time.
    this.registration?.unsubscribe();
    // A true from `send` ends the stream, a false keeps it open for the next token. If a token
    // comes while one is being sent, switchMap drops the older result and only the newer counts.
    this.registration = this.pushes
      .tokens(OPTIONS)
      .pipe(
        switchMap((token) => this.send(token)),
        takeWhile((isKnown) => !isKnown),
      )
      .subscribe({ error: (error) => console.error('[PushNotices.register]', error) });
  }

  /** When it fails, the next token is another chance. */
  private async send(token: string): Promise<boolean> {
    const { platform, osVersion, model, uniqueId, manufacturer } = this.device;
    this.raceCards.isPushNotificationRegistered = true;
    try {
      await this.server.regNotification(`s_${platform}`, osVersion, model, uniqueId, manufacturer, token);
      return true;
    } catch (error) {
      console.error('[PushNotices.send]', error);
      // Returned instead of thrown, because an error would end the stream and with it the next
      // chance.
      return false;
    }
  }
}

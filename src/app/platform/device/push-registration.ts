import { Injectable } from '@angular/core';
import { EMPTY, type Observable } from 'rxjs';

/** What each system wants to know of an app that asks for its pushes. */
export interface PushOptions {
  android: { senderID: string };
  ios: { sandbox: boolean; alert: 'true'; badge: true; sound: 'true' };
  windows: object;
}

/** The tokens by which this device gets pushes. A browser's page has none; a native shell brings its own answer. */
@Injectable({ providedIn: 'root' })
export class PushRegistration {
  /** Goes on for as long as someone listens: the system may give the device another token at any time. */
  tokens(_options: PushOptions): Observable<string> {
    return EMPTY;
  }
}

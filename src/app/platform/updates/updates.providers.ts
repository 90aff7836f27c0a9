import {
  type EnvironmentProviders,
  inject,
  isDevMode,
  makeEnvironmentProviders,
  provideAppInitializer,
} from '@angular/core';
import { provideServiceWorker } from '@angular/service-worker';
import { AppUpdates } from './app-updates';

/** The app itself is kept on the device, so that it starts without a network. */
export function provideUpdates(): EnvironmentProviders {
  return makeEnvironmentProviders([
    // Storing the app waits for the first screen, which needs the network more. It can't wait for a quiet
    // moment: the countdown and the jobs never leave one.
    provideServiceWorker('app-worker.js', {
      enabled: !isDevMode(),
      registrationStrategy: 'registerWithDelay:4000',
    }),
    provideAppInitializer(() => inject(AppUpdates).start()),
  ]);
}

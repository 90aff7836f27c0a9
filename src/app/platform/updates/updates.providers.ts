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
    provideServiceWorker('app-worker.js', {
      enabled: !isDevMode(),
      registrationStrategy: () => inject(AppUpdates).timeToStore,
    }),
    provideAppInitializer(() => inject(AppUpdates).start()),
  ]);
}

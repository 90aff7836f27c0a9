import { inject, provideAppInitializer, type EnvironmentProviders } from '@angular/core';
import { KeyValueStore } from './key-value-store';
import { SecureStore } from './secure-store';

/** Stored values and secrets are in memory before the first page is built, so reading them never waits. */
export function provideStores(): EnvironmentProviders {
  return provideAppInitializer(async () => {
    const stores = [inject(KeyValueStore), inject(SecureStore)];
    await Promise.all(stores.map((store) => store.load().catch((error) => console.error('[load]', error))));
  });
}

import { inject, provideAppInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from '#app/app.component';
import { appConfig } from '#app/app.config';
import { loadRaceCards, routes } from '#app/app.routes';
import { KeyValueStore } from '#app/platform/storage/key-value-store';
import { SqliteBridge } from '#app/platform/sqlite/sqlite.types';
import { providePages } from '#app/providers/navigation/page-files/page-files';
import { Constants } from '#app/util/constants';

bootstrapApplication(AppComponent, {
  ...appConfig,
  providers: [
    ...appConfig.providers,
    providePages(routes),
    // The databases take the longest, so they start before anything is on screen. Whoever opens one hears of a failure.
    provideAppInitializer(
      () =>
        void inject(SqliteBridge)
          .ready()
          .catch(() => undefined),
    ),
    // A member's first page comes in while the stored values are read. The router tells when it cannot be had.
    provideAppInitializer(() => {
      const isMember = inject(KeyValueStore).get(Constants.STORAGE_KEY_USER_DATA_READY);
      if (isMember) loadRaceCards().catch(() => undefined);
    }),
  ],
}).catch((error) => console.error('[main]', error));

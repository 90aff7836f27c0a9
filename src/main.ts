import { inject, provideAppInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from '#app/app.component';
import { appConfig } from '#app/app.config';
import { raceCards, routes } from '#app/app.routes';
import { fetchDictionary } from '#app/platform/languages/languages.loader';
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
    // Words, and a member's first page, come in while the stored values are read. Whoever needs them hears of a failure.
    provideAppInitializer(() => {
      const stored = inject(KeyValueStore);
      fetchDictionary(stored.get(Constants.STORAGE_KEY_LANG) ?? Constants.LANG_ZH_TW).catch(() => undefined);
      if (stored.get(Constants.STORAGE_KEY_USER_DATA_READY)) raceCards.fetch().catch(() => undefined);
    }),
  ],
}).catch((error) => console.error('[main]', error));

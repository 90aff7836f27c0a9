import { inject, provideAppInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from '#app/app.component';
import { appConfig } from '#app/app.config';
import { routes } from '#app/app.routes';
import { SqliteBridge } from '#app/platform/sqlite/sqlite.types';
import { providePages } from '#app/providers/navigation/page-files/page-files';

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
  ],
}).catch((error) => console.error('[main]', error));

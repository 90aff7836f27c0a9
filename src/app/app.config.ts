import { LocationStrategy } from '@angular/common';
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { provideZoneChangeDetection, type ApplicationConfig } from '@angular/core';
import { EVENT_MANAGER_PLUGINS, REMOVE_STYLES_ON_COMPONENT_DESTROY } from '@angular/platform-browser';
import { RouteReuseStrategy } from '@angular/router';
import { IonicRouteStrategy, provideKit } from '#app/platform/kit';
import { provideTranslateLoader, provideTranslateService } from '@ngx-translate/core';
import { CustomHammerConfig } from './directives/custom-hammer.config';
import { AppLocationStrategy } from './platform/history/app-location.strategy';
import { LanguagesLoader } from './platform/languages/languages.loader';
import { provideSqlite } from './platform/sqlite/sqlite.providers';
import { provideStores } from './platform/storage/stores.providers';
import { direct } from './platform/transfer/direct.interceptor';
import { provideUpdates } from './platform/updates/updates.providers';
import { DbAtStart } from './providers/data/db-at-start';
import { pageAnimation } from './providers/navigation/page-animation/page-animation';
import { OddsStore } from './providers/odds/odds-engine/odds-on-device';

/** All but the routes: the app and the gallery each bring their own. */
export const appConfig: ApplicationConfig = {
  providers: [
    provideZoneChangeDetection({ eventCoalescing: true }),
    // Each sheet of styles that comes or goes has the browser look at the whole document again, while pages change.
    { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideKit({
      mode: 'md',
      navAnimation: pageAnimation,
      animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
    }),
    { provide: LocationStrategy, useExisting: AppLocationStrategy },
    { provide: EVENT_MANAGER_PLUGINS, useClass: CustomHammerConfig, multi: true },
    provideHttpClient(withInterceptors([direct])),
    provideStores(),
    provideSqlite(),
    provideUpdates(),
    { provide: OddsStore, useExisting: DbAtStart },
    provideTranslateService({
      loader: provideTranslateLoader(LanguagesLoader),
      lang: 'ZH_TW',
      fallbackLang: 'ZH_TW',
    }),
  ],
};

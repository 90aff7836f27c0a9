/*
 * Starts the gallery on the app's own configuration with its own routes. void discards what show
 * returns, since Angular would hold up the start for a promise from an initializer.
 */
import { inject, provideAppInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { appConfig } from '#app/app.config';
import { FirstPaint } from '#app/providers/base/first-paint/first-paint';
import { GalleryAppComponent } from './gallery-app.component';
import { routes } from './gallery.routes';

bootstrapApplication(GalleryAppComponent, {
  ...appConfig,
  providers: [
    ...appConfig.providers,
    provideRouter(routes),
    provideAppInitializer(() => void inject(FirstPaint).show()),
  ],
}).catch((error) => console.error('[gallery]', error));

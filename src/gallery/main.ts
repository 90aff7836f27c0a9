import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { appConfig } from '#app/app.config';
import { GalleryAppComponent } from './gallery-app.component';
import { routes } from './gallery.routes';

bootstrapApplication(GalleryAppComponent, {
  ...appConfig,
  providers: [...appConfig.providers, provideRouter(routes)],
}).catch((error) => console.error('[gallery]', error));

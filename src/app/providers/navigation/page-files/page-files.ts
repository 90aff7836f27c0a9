import { type EnvironmentProviders, inject, Injectable, type Type } from '@angular/core';
import {
  type NavigationError,
  type PreloadingStrategy,
  provideRouter,
  type Route,
  Router,
  type Routes,
  withDisabledInitialNavigation,
  withNavigationErrorHandler,
  withPreloading,
} from '@angular/router';
import { ToastController } from '@ionic/angular';
import { TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, type Observable } from 'rxjs';

/** The app's pages, each in a file of its own that comes when it is needed, or a little earlier. */
export function providePages(routes: Routes): EnvironmentProviders {
  return provideRouter(
    routes,
    // The first page is not the one that the browser's address names.
    withDisabledInitialNavigation(),
    withPreloading(FetchAhead),
    withNavigationErrorHandler(tellOfMissingFile),
  );
}

/** A page to be shown in a dialog, by the name in its address: what opens it stands below the pages. */
export function fetchPage({ config }: Router, name: string): Promise<Type<unknown>> {
  const route = config.find(({ path }) => path?.split('/')[0] === name);
  return route!.loadComponent!() as Promise<Type<unknown>>;
}

const SIGN_IN: readonly string[] = ['/login', '/mobile-login-phone'];

/** While the user types their number, the other pages come in. Once at the races, the device stores them all. */
@Injectable({ providedIn: 'root' })
class FetchAhead implements PreloadingStrategy {
  private readonly router = inject(Router);

  preload(_route: Route, fetch: () => Observable<unknown>): Observable<unknown> {
    return SIGN_IN.includes(this.router.url) ? fetch().pipe(catchError(() => EMPTY)) : EMPTY;
  }
}

/** Without a word, the tap would seem to have missed. */
async function tellOfMissingFile({ error }: NavigationError): Promise<void> {
  // Each browser puts it differently, and all speak of the "module".
  if (!/module/i.test(String(error))) return;
  const toasts = inject(ToastController);
  const message = inject(TranslateService).instant('noInternet') as string;
  const toast = await toasts.create({ message, duration: 4000, position: 'bottom' });
  await toast.present();
}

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
import { catchError, defer, EMPTY, from, type Observable, switchMap } from 'rxjs';
import { AppUpdates } from '#app/platform/updates/app-updates';
import { FirstPaint } from '#app/providers/base/first-paint/first-paint';
import { StartAgain } from '#app/providers/base/start-again/start-again';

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

/** After the first page has been painted, odds and alerts come before the pages that nobody has asked for yet. */
const AFTER_PAINT_MS = 3_000;

/**
 * While the user types their number, the other pages come in. A device that has not stored the app gets those of the
 * races a little after its first one: then they open without a connection, too.
 */
@Injectable({ providedIn: 'root' })
class FetchAhead implements PreloadingStrategy {
  private readonly router = inject(Router);
  private readonly updates = inject(AppUpdates);
  private readonly painted = inject(FirstPaint).done;

  preload({ canActivate }: Route, fetch: () => Observable<unknown>): Observable<unknown> {
    const quietly = defer(fetch).pipe(catchError(() => EMPTY));
    if (SIGN_IN.includes(this.router.url)) return quietly;
    // Only members' pages are guarded.
    if (!canActivate || this.updates.isStored) return EMPTY;
    const aLittleLater = this.painted.then(
      () => new Promise((resolve) => setTimeout(resolve, AFTER_PAINT_MS)),
    );
    return from(aLittleLater).pipe(switchMap(() => quietly));
  }
}

function tellOfMissingFile({ error }: NavigationError): void {
  // Each browser puts it differently, and all speak of the "module".
  if (/module/i.test(String(error))) void inject(StartAgain).offerForFile();
}

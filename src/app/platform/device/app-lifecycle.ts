import { Injectable } from '@angular/core';
import {
  distinctUntilChanged,
  filter,
  fromEvent,
  map,
  merge,
  type Observable,
  share,
  skip,
  startWith,
} from 'rxjs';

/** The app goes to the background, and comes back. */
@Injectable({ providedIn: 'root' })
export class AppLifecycle {
  private readonly shown = merge(
    fromEvent(document, 'visibilitychange').pipe(map(() => document.visibilityState === 'visible')),
    // A page that is put aside whole reports no change of visibility on every phone.
    fromEvent(window, 'pagehide').pipe(map(() => false)),
    fromEvent(window, 'pageshow').pipe(map(() => document.visibilityState === 'visible')),
  ).pipe(startWith(document.visibilityState === 'visible'), distinctUntilChanged(), skip(1), share());

  readonly pause: Observable<unknown> = this.shown.pipe(filter((isShown) => !isShown));
  readonly resume: Observable<unknown> = this.shown.pipe(filter((isShown) => isShown));
  /** The user closes the tab or loads it anew. Whoever prevents the event has the browser ask them first. */
  readonly closing: Observable<Event> = fromEvent(window, 'beforeunload');

  get isShown(): boolean {
    return document.visibilityState === 'visible';
  }
}

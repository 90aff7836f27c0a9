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
  Subject,
} from 'rxjs';

/** Until what is to be kept is on its way to the databases, a memo in the making too. */
const KEEP_MS = 300;

/** The app goes to the background, and comes back. */
@Injectable({ providedIn: 'root' })
export class AppLifecycle {
  private readonly resting = new Subject<void>();
  private isRestarting = false;
  private readonly shown = merge(
    fromEvent(document, 'visibilitychange').pipe(map(() => document.visibilityState === 'visible')),
    // A page that is put aside whole reports no change of visibility on every phone.
    fromEvent(window, 'pagehide').pipe(map(() => false)),
    this.resting.pipe(map(() => false)),
    fromEvent(window, 'pageshow').pipe(map(() => document.visibilityState === 'visible')),
  ).pipe(startWith(document.visibilityState === 'visible'), distinctUntilChanged(), skip(1), share());

  readonly pause: Observable<unknown> = this.shown.pipe(filter((isShown) => !isShown));
  readonly resume: Observable<unknown> = this.shown.pipe(filter((isShown) => isShown));
  /** The user closes the tab or loads it anew. Whoever prevents the event has the browser ask them first. */
  readonly closing = fromEvent(window, 'beforeunload').pipe(filter(() => !this.isRestarting));

  get isShown(): boolean {
    return document.visibilityState === 'visible';
  }

  /** Has everybody keep what a pause would take from them, also while the user looks at the app. */
  async rest(): Promise<void> {
    if (!this.isShown) return;
    this.resting.next();
    await new Promise((resolve) => setTimeout(resolve, KEEP_MS));
  }

  /** Loads the app anew. Nobody is asked: there may be no way back. */
  restart(): void {
    this.isRestarting = true;
    location.reload();
  }
}

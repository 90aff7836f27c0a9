import { Injectable } from '@angular/core';
import { fromEvent, map, merge, type Observable, share } from 'rxjs';

/** Whether the device has a network. */
@Injectable({ providedIn: 'root' })
export class NetworkStatus {
  /** The device has come online (true) or lost every network (false). */
  readonly changes: Observable<boolean> = merge(
    fromEvent(window, 'online').pipe(map(() => true)),
    fromEvent(window, 'offline').pipe(map(() => false)),
  ).pipe(share());

  /** True says only that there is a network, not that the server answers. */
  get isOnline(): boolean {
    return navigator.onLine;
  }
}

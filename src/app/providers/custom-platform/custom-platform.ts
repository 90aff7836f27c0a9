import { DOCUMENT, inject, Injectable, NgZone } from '@angular/core';
import { Platform } from '@ionic/angular';
import { filter, fromEvent, map, merge, Observable, share } from 'rxjs';

type PlatformName = Parameters<Platform['is']>[0];

/** Where the app runs, how big its window is, and when it goes to the background and comes back. */
@Injectable({ providedIn: 'root' })
export class CustomPlatformService {
  private readonly platform = inject(Platform);
  private readonly document = inject(DOCUMENT);
  private readonly zone = inject(NgZone);

  readonly pause = merge(this.platform.pause, this.visibility('hidden')).pipe(share());
  readonly resume = merge(this.platform.resume, this.visibility('visible')).pipe(share());

  is(name: PlatformName): boolean {
    return this.platform.is(name);
  }

  width(): number {
    return this.platform.width();
  }

  height(): number {
    return this.platform.height();
  }

  /** Only a native shell reports pause and resume itself; in a browser the tab's visibility stands for them. */
  private visibility(state: DocumentVisibilityState): Observable<void> {
    return fromEvent(this.document, 'visibilitychange').pipe(
      filter(() => !this.is('hybrid') && this.document.visibilityState === state),
      map(() => undefined),
    );
  }
}

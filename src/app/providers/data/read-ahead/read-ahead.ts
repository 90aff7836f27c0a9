import { DestroyRef, inject, Injectable, NgZone } from '@angular/core';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { painted } from '#app/util/painted';

/**
 * Reads what the next tap may want: one after the other, as the databases answer in turn and a tap must not wait for more
 * than one of them, and each after a paint, as what is on screen comes first. It waits while the page that provides it is
 * covered, and ends with it.
 */
@Injectable()
export class ReadAhead {
  private readonly zone = inject(NgZone);
  private readonly shown = whileShown();
  private round = 0;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  /** The latest call alone goes on. */
  run<K>(keys: readonly K[], load: (key: K) => Promise<unknown>): Promise<void> {
    const round = ++this.round;
    // Nothing on screen changes by it: no page need be looked through.
    return this.zone.runOutsideAngular(async () => {
      for (const key of keys) {
        await load(key).catch((error) => console.error('[ReadAhead]', error));
        await painted();
        await this.shown.onScreen();
        if (round !== this.round) return;
      }
    });
  }

  stop(): void {
    this.round++;
  }
}

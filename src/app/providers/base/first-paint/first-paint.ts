import { Injectable, signal } from '@angular/core';
import { painted } from '#app/util/painted';

/** After a start, what the first page is for is painted first. What stands around and below it follows. */
@Injectable({ providedIn: 'root' })
export class FirstPaint {
  readonly isPainted = signal(false);
  private tell!: () => void;
  /** For work that can wait until then. In a tab that nobody looks at it waits for the user. */
  readonly done = new Promise<void>((resolve) => (this.tell = resolve));

  /** The first page has its content, or says why there is none. Later calls change nothing. */
  async show(): Promise<void> {
    if (this.isPainted()) return;
    await painted();
    this.isPainted.set(true);
    this.tell();
  }
}

import { DestroyRef, inject, Injectable } from '@angular/core';
import { type WhileShown } from '#app/providers/navigation/while-shown/while-shown';

interface RaceDay {
  shown: WhileShown;
  day: () => string;
}

/** Of which race day the page on screen speaks, for what stands around all pages. */
@Injectable({ providedIn: 'root' })
export class DayOnScreen {
  private readonly pages = new Set<RaceDay>();

  /** "YYYY-MM-DD"; empty on a page that is about none. */
  get day(): string {
    return [...this.pages].findLast(({ shown }) => shown.isOnScreen)?.day() ?? '';
  }

  /** For the constructor of a page. */
  follow(shown: WhileShown, day: () => string): void {
    const page = { shown, day };
    this.pages.add(page);
    inject(DestroyRef).onDestroy(() => this.pages.delete(page));
  }
}

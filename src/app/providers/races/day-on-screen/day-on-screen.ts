import { DestroyRef, inject, Injectable } from '@angular/core';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { type WhileShown } from '#app/providers/navigation/while-shown/while-shown';

interface RaceDay {
  shown: WhileShown;
  day: () => string;
}

/** Of which race day the page on screen speaks, for what stands around all pages. */
@Injectable({ providedIn: 'root' })
export class DayOnScreen {
  private pages: readonly RaceDay[] = [];

  /** "YYYY-MM-DD"; empty on a page that is about none. */
  get day(): string {
    return this.pages.findLast(({ shown }) => shown.isOnScreen)?.day() ?? '';
  }

  /** For the constructor of a page. What stands around the pages stays behind a dialog, and so does the day. */
  follow(shown: WhileShown, day: () => string): void {
    if (inject(OpenModal, { optional: true })) return;
    const page = { shown, day };
    this.pages = [...this.pages, page];
    inject(DestroyRef).onDestroy(() => (this.pages = this.pages.filter((other) => other !== page)));
  }
}

import { DestroyRef, inject } from '@angular/core';

/** Rows this near the screen count as well, so that a scroll finds them drawn. */
const NEAR = '64px';

/** Which rows of a grid somebody sees. Those not watched yet count as seen. */
export class RowsInSight {
  private rows: readonly Element[] = [];
  private readonly unseen = new Set<Element>();
  private readonly sight: IntersectionObserver;

  constructor(appeared: () => void) {
    // The margin of the page's own scroller has a name of its own, which some browsers do not know yet.
    const margins: IntersectionObserverInit & { scrollMargin: string } = {
      rootMargin: NEAR,
      scrollMargin: NEAR,
    };
    this.sight = new IntersectionObserver((changes) => {
      for (const { target, isIntersecting } of changes) {
        if (isIntersecting) this.unseen.delete(target);
        else this.unseen.add(target);
      }
      if (changes.some(({ isIntersecting }) => isIntersecting)) appeared();
    }, margins);
    inject(DestroyRef).onDestroy(() => this.sight.disconnect());
  }

  /** From the top. */
  watch(rows: Iterable<Element>): void {
    this.sight.disconnect();
    this.unseen.clear();
    this.rows = [...rows];
    for (const row of this.rows) this.sight.observe(row);
  }

  has(row: number): boolean {
    const element = this.rows[row];
    return !element || !this.unseen.has(element);
  }
}

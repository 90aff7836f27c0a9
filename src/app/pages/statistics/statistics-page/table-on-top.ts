import { ElementRef, inject, Injectable, type OnDestroy } from '@angular/core';

/** By any of these the user takes over. */
const TOUCHES = ['pointerdown', 'wheel', 'keydown'] as const;

/**
 * The page was opened for one of its tables. It stands on top while the others get their rows above it, until the user
 * does something.
 */
@Injectable()
export class TableOnTop implements OnDestroy {
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly size = new ResizeObserver(() => this.place?.());
  private place?: () => void;
  private tables?: HTMLElement;

  /** Below the header. `scroll` moves the page down by so many pixels. */
  hold(tables: HTMLElement, id: string, header: Element, scroll: (by: number) => void): void {
    this.leave();
    this.tables = tables;
    this.place = () => {
      const table = tables.querySelector(`#${id}`);
      const bottom = () => header.getBoundingClientRect().bottom;
      const missing = () => Math.round(table!.getBoundingClientRect().top - bottom());
      if (!table || !missing()) return;
      scroll(missing());
      // One of the last has too little below it to get there.
      const room = missing();
      if (room <= 0) return;
      tables.style.paddingBottom = `${room + parseFloat(tables.style.paddingBottom || '0')}px`;
      scroll(room);
    };
    // The browser's own way to keep the place would move the page's header.
    tables.style.setProperty('overflow-anchor', 'none');
    this.size.observe(tables);
    this.size.observe(header);
    for (const touch of TOUCHES) this.page.addEventListener(touch, this.release, { passive: true });
  }

  /** The user reads on from here. */
  readonly release = (): void => {
    this.size.disconnect();
    this.tables?.style.removeProperty('overflow-anchor');
    for (const touch of TOUCHES) this.page.removeEventListener(touch, this.release);
  };

  /** For another race, whose tables are seen from the first one on. */
  leave(): void {
    this.release();
    this.tables?.style.removeProperty('padding-bottom');
  }

  ngOnDestroy(): void {
    this.release();
  }
}

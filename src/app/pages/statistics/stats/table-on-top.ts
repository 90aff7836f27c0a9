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

  /** `place` scrolls to the table: now, and whenever `tables` have another height. */
  hold(tables: Element, place: () => void): void {
    this.place = place;
    this.size.observe(tables);
    for (const touch of TOUCHES) this.page.addEventListener(touch, this.release, { passive: true });
  }

  readonly release = (): void => {
    this.size.disconnect();
    for (const touch of TOUCHES) this.page.removeEventListener(touch, this.release);
  };

  ngOnDestroy(): void {
    this.release();
  }
}

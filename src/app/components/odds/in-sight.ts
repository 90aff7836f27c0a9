import { DestroyRef, ElementRef, inject } from '@angular/core';

/**
 * Whether a part of the page is on screen. Where nobody sees it, new odds need not be drawn: it catches up when it
 * comes into sight.
 */
export class InSight {
  isOn = true;

  constructor(catchUp: () => void) {
    const sight = new IntersectionObserver((changes) => {
      this.isOn = changes.at(-1)!.isIntersecting;
      if (this.isOn) catchUp();
    });
    sight.observe(inject<ElementRef<Element>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => sight.disconnect());
  }
}

import { Directive, ElementRef, inject, Input, NgZone } from '@angular/core';

/**
 * While it is true, a finger that came down on the element slides without scrolling the page:
 * `<button [appStillPage]="picker.isPopup">`. Until then, it scrolls as ever.
 */
@Directive({ selector: '[appStillPage]' })
export class StillPageDirective {
  @Input() appStillPage = false;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const hold = (event: Event) => this.appStillPage && event.cancelable && event.preventDefault();
    // Outside the zone, for a finger that scrolls would have the app checked all the time.
    inject(NgZone).runOutsideAngular(() => element.addEventListener('touchmove', hold, { passive: false }));
  }
}

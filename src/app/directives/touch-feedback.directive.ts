import { Directive, ElementRef, inject, NgZone } from '@angular/core';

/** Dims its element while a finger is on it. */
// eslint-disable-next-line @angular-eslint/directive-selector -- stands on nearly every control: short and plain
@Directive({ selector: '[touch-feedback]' })
export class TouchFeedbackDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    // Outside the zone: lists have hundreds of these, and a touch alone changes nothing that needs checking.
    inject(NgZone).runOutsideAngular(() => {
      // "touchcancel" comes in place of "touchend" when the page starts to scroll.
      for (const type of ['touchstart', 'touchend', 'touchcancel']) {
        this.element.addEventListener(type, (event) => this.touchStartFeedback(event), { passive: true });
      }
    });
  }

  touchStartFeedback(event: Event): void {
    this.element.style.opacity = event.type === 'touchstart' ? '0.75' : '1';
  }
}

import { Directive, ElementRef, EventEmitter, inject, type OnDestroy, Output } from '@angular/core';
import { listenForTaps } from './taps';

/** `appTap` tells of taps on the element, which plain clicks by script or key are not. */
@Directive({ selector: '[appTap]' })
export class TapDirective implements OnDestroy {
  @Output() readonly appTap = new EventEmitter<Event>();

  private readonly stop = listenForTaps(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, (tap) =>
    this.appTap.emit(tap),
  );

  ngOnDestroy(): void {
    this.stop();
  }
}

/*
 * Listens for taps in the document from the moment the directive is made until it is destroyed,
 * and passes on those whose target lies outside its element.
 */
import { Directive, DOCUMENT, ElementRef, EventEmitter, inject, type OnDestroy, Output } from '@angular/core';
import { listenForTaps } from './taps';

/** `clickOutside` tells of every tap in the document that misses the element. */
@Directive({ selector: '[appClickOutside]' })
export class ClickOutsideDirective implements OnDestroy {
  @Output() readonly clickOutside = new EventEmitter<Event>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly stop = listenForTaps(inject(DOCUMENT), (tap) => this.onClick(tap.target as Node, tap));

  onClick(targetElement: Node, event: Event): void {
    // An element contains itself, so a tap right on it is not outside.
    if (!this.element.contains(targetElement)) this.clickOutside.emit(event);
  }

  ngOnDestroy(): void {
    this.stop();
  }
}

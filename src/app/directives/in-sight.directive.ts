import { Directive, ElementRef, EventEmitter, inject, NgZone, type OnDestroy, Output } from '@angular/core';

/** At the end of a list that grows: `<p (appInSight)="showMore()">`. It tells again while it stays in sight. */
@Directive({ selector: '[appInSight]' })
export class InSightDirective implements OnDestroy {
  @Output() readonly appInSight = new EventEmitter<void>();

  private readonly element = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private readonly sight = new IntersectionObserver((changes) => {
    if (!changes.at(-1)!.isIntersecting) return;
    this.zone.run(() => this.appInSight.emit());
    // Asked anew, the observer answers even when nothing has changed.
    this.sight.unobserve(this.element);
    this.sight.observe(this.element);
  });

  constructor() {
    this.sight.observe(this.element);
  }

  ngOnDestroy(): void {
    this.sight.disconnect();
  }
}

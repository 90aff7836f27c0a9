import { DestroyRef, Directive, ElementRef, inject, type OnInit } from '@angular/core';

/**
 * When a result comes or goes, or the next runner, the rows are made anew. Safari first lays them out without what goes by
 * the width of its container, finds the page short, and jumps up. So rows, and what stands below them, stay as high
 * together as they were until all is back. The first element inside is what gives the height.
 *
 * Not for other browsers: where a height is set, they don't hold the row that is looked at in its place.
 */
@Directive({ selector: '[appSteadyHeight]' })
export class SteadyHeightDirective implements OnInit {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyed = inject(DestroyRef);

  ngOnInit(): void {
    if (CSS.supports('overflow-anchor', 'auto')) return;
    const size = new ResizeObserver(([list]) => {
      this.host.style.minHeight = `${list!.contentRect.height}px`;
    });
    size.observe(this.host.firstElementChild!);
    this.destroyed.onDestroy(() => size.disconnect());
  }
}

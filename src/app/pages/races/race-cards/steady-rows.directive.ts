import { DestroyRef, Directive, ElementRef, inject, type OnInit } from '@angular/core';
import { IonContent } from '#app/platform/kit';

/**
 * What stands above the rows may grow while somebody aims at one of them, as when a race ends and its replay comes. Most
 * browsers then scroll on by as much. For Safari, this does.
 */
@Directive({ selector: '[appSteadyRows]' })
export class SteadyRowsDirective implements OnInit {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly content = inject(IonContent);
  private readonly destroyed = inject(DestroyRef);

  async ngOnInit(): Promise<void> {
    if (CSS.supports('overflow-anchor', 'auto')) return;
    const scroller = await this.content.getScrollElement();
    if (this.destroyed.destroyed) return;
    let { offsetWidth: width, offsetHeight: height } = this.host;
    const size = new ResizeObserver(() => {
      const { offsetWidth, offsetHeight } = this.host;
      // A page that is covered has no height, and one that was turned is laid out anew.
      if (!offsetHeight) return;
      const isSteady = offsetWidth === width && scroller.scrollTop > 0;
      if (isSteady) scroller.scrollTop += offsetHeight - height;
      [width, height] = [offsetWidth, offsetHeight];
    });
    size.observe(this.host);
    this.destroyed.onDestroy(() => size.disconnect());
  }
}

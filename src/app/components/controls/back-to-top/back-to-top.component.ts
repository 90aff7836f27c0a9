import { type AfterViewInit, Component, inject, Input, NgZone, type OnDestroy } from '@angular/core';
import { IonContent } from '#app/platform/kit';
import { painted } from '#app/util/painted';
import { BramwixFabComponent } from './back-to-top-button.component';

/** The way back to the top of the page around it, for readers who have come far enough. It stands below the rest. */
@Component({
  selector: 'way-up',
  imports: [BramwixFabComponent],
  template: `<bramwix-fab [isHide]="!isFar" [parentContent]="content" />`,
  styles: `
    :host {
      position: sticky;
      bottom: 0;
      z-index: 2;
      display: block;
      height: 0;
      /* At the end of the page the button stands below the last line, and covers nothing. */
      margin-top: 60px;
    }
  `,
})
export class WayUpComponent implements AfterViewInit, OnDestroy {
  protected readonly content = inject(IonContent, { optional: true }) ?? undefined;
  private readonly zone = inject(NgZone);

  /** Pixels of scrolling. */
  @Input({ required: true }) from!: number;

  protected isFar = false;
  private scroller?: HTMLElement;
  private isGone = false;

  async ngAfterViewInit(): Promise<void> {
    const scroller = await this.content?.getScrollElement();
    if (!scroller || this.isGone) return;
    this.scroller = scroller;
    this.zone.runOutsideAngular(() => {
      scroller.addEventListener('scroll', this.follow, { passive: true });
      // Asked for earlier, the place would have the browser lay out a page that is still being built.
      void painted().then(this.follow);
    });
  }

  ngOnDestroy(): void {
    this.isGone = true;
    this.scroller?.removeEventListener('scroll', this.follow);
  }

  private readonly follow = (): void => {
    if (this.isGone) return;
    const isFar = this.scroller!.scrollTop >= this.from;
    if (isFar !== this.isFar) this.zone.run(() => (this.isFar = isFar));
  };
}

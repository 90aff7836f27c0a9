import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  DOCUMENT,
  type ElementRef,
  inject,
  type OnInit,
  ViewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';

/*
 * The kit's frames in which pages come and go, and what stands on them. When the children of such a frame change, Safari
 * builds all that it holds anew, and what was scrolled jumps to its top. So each keeps its children: what changes stands
 * in one of them.
 */

/** All pages that are open. */
@Component({
  selector: 'ion-router-outlet',
  template: `<div style="display: contents"><ng-container #outletContent /></div>`,
  // Pages belong to its view: without passes here, there would be none for them.
  changeDetection: ChangeDetectionStrategy.Default,
})
export class SteadyOutlet extends IonRouterOutlet {}

/** Milliseconds after which a page that shows again has all its contents. */
const SETTLING = 500;

/**
 * What scrolls on a page, and is found as it was left.
 *
 * Browsers see to that by themselves. But Safari first lays a page that shows again out without what goes by the width of
 * its container, finds it short, and begins at its top. So the page stays as long as it was until all is back. Nothing
 * scrolls here: reader and page have the last word. Other browsers hold what is read in its place when something above it
 * grows, and must not take what gives the length for it.
 *
 * What it holds stands in a box, else Safari shows whatever is added later at the end of the page. Contents that fill the
 * page by percentages need its height, and set `--box: contents`: they must be one element, which stays.
 */
@Component({
  selector: 'ion-content',
  template: `
    <ng-content select="[slot=fixed]" />
    <div
      #length
      style="position: absolute; top: 0; width: 1px; visibility: hidden; overflow-anchor: none"
    ></div>
    <div style="display: var(--box, block)"><ng-content /></div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SteadyContent extends IonContent implements OnInit {
  private readonly document = inject(DOCUMENT);
  private readonly destroyed = inject(DestroyRef);
  @ViewChild('length', { static: true }) private readonly length!: ElementRef<HTMLElement>;

  ngOnInit(): void {
    this.z.runOutsideAngular(() => {
      this.onPage('ionViewDidLeave', () => this.keepLength());
      this.onPage('ionViewDidEnter', () => setTimeout(() => this.isShown && this.setLength(''), SETTLING));
    });
  }

  private get isShown(): boolean {
    return this.el.clientHeight > 0;
  }

  private keepLength(): void {
    const scroller = this.el.shadowRoot?.querySelector('.inner-scroll');
    if (this.isShown && scroller?.scrollTop) this.setLength(`${scroller.scrollHeight}px`);
  }

  private setLength(height: string): void {
    this.length.nativeElement.style.height = height;
  }

  /** The kit's events don't bubble, but on their way down the document sees those of every page. */
  private onPage(type: string, hear: () => void): void {
    const listener = ({ target }: Event) => (target as Element).contains(this.el) && hear();
    this.document.addEventListener(type, listener, true);
    this.destroyed.onDestroy(() => this.document.removeEventListener(type, listener, true));
  }
}

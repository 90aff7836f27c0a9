import {
  type AfterViewInit,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  NgZone,
  ViewChild,
} from '@angular/core';
import { IonContent, IonHeader } from '#app/platform/kit';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { BasePage } from './base.page';

/**
 * On phones, upright or on their side, the page's `ion-header` lies over its `ion-content` and moves out of sight with
 * what is read; it comes back as soon as the user scrolls up. Tablets keep it where it is.
 */
@Directive()
export abstract class AutoHideHeaderPage extends BasePage implements AfterViewInit {
  protected readonly _events = inject(TempCustomEventService);
  protected readonly _responsiveProvider = inject(ResponsiveProvider);
  private readonly zone = inject(NgZone);
  private readonly destroyed = inject(DestroyRef);

  @ViewChild(IonContent) autoHideHeaderPageContent!: IonContent;
  @ViewChild(IonHeader, { read: ElementRef }) autoHideHeaderPageHeader!: ElementRef<HTMLElement>;

  headerHeight = 0;
  /** How far the header is moved: 0 when it shows, minus its height when it is out of sight. */
  headerOffset = 0;
  startY = 0;
  startHeaderOffset = 0;

  private scroller?: HTMLElement;
  private width = 0;
  private isVirtual = false;

  constructor() {
    super();
    this.shown.live('virtualscroll:scrollStart', this.scrollEventStart);
    this.shown.live('virtualscroll:scrolling', ({ scrollTop }: { scrollTop: number }) => {
      if (this.isVirtual) this.follow(scrollTop);
    });
    this.shown.onResize(() => isPhone(this._responsiveProvider) || this.resetHeader(false));
  }

  ngAfterViewInit(): void {
    if (isPhone(this._responsiveProvider)) this.zone.runOutsideAngular(() => this.attach());
  }

  /** Pages forbid it while their header has something to say. */
  canPageAutoHide(responsive: ResponsiveProvider): boolean {
    return isPhone(responsive);
  }

  /** Where a scroll begins; a virtual list says so itself. */
  readonly scrollEventStart = ({ startY }: { startY?: number } = {}): void => {
    const from = this.isVirtual ? startY : this.scroller?.scrollTop;
    if (from === undefined || !this.canPageAutoHide(this._responsiveProvider)) return;
    this.startY = from;
    this.startHeaderOffset = this.headerOffset;
  };

  readonly scrollEvent = (): void => {
    if (!this.isVirtual && this.scroller) this.follow(this.scroller.scrollTop);
  };

  /** Inside a virtual list's page it is the list that grows as the header leaves. */
  updatePaddingTopForVS(): void {
    if (!this.isVirtual || !this.scroller) return;
    this.scroller.style.paddingTop = `${this.headerHeight + this.headerOffset}px`;
    this._events.publish('virtualscroll:resize');
  }

  /** Brings the header back at once. */
  resetHeader(isScrollTop = true): void {
    const header = this.autoHideHeaderPageHeader?.nativeElement;
    if (!header) return;
    this.headerOffset = 0;
    Object.assign(header.style, {
      transition: 'opacity 0ms, transform 0ms',
      opacity: '1',
      transform: 'translate3d(0, 0px, 0)',
    });
    if (isScrollTop) this.autoHideHeaderPageContent.scrollToTop(0);
    this.moveNames();
    this.measure();
    this.scrollEventStart();
  }

  /**
   * Makes room at once for what the page itself has gone to. The scroll event comes too late: a header that changes its
   * height before it forgets the way.
   */
  hideHeader(): void {
    this.scrollEventStart();
    this.startY -= this.headerHeight;
    this.scrollEvent();
  }

  /** While the content is a virtual list, which scrolls in place of the page. */
  setVirtualScroll(isVirtual: boolean): void {
    this.isVirtual = isVirtual;
    this.measure();
  }

  isVirtualScroll(): boolean {
    return this.isVirtual;
  }

  private async attach(): Promise<void> {
    const header = this.autoHideHeaderPageHeader.nativeElement;
    const scroller = await this.autoHideHeaderPageContent.getScrollElement();
    if (this.destroyed.destroyed) return;
    this.scroller = scroller;
    this.width = scroller.clientWidth;
    header.classList.add('header-over-content');
    const size = new ResizeObserver(() => this.measure());
    size.observe(header);
    const start = () => this.scrollEventStart();
    // A header that the keyboard has reached must be in sight. Under a finger it stays: the tap would miss what it hit.
    const show = ({ target }: FocusEvent) => {
      if (this.headerOffset < 0 && (target as Element).matches(':focus-visible')) this.resetHeader(false);
    };
    scroller.addEventListener('touchstart', start, { passive: true });
    scroller.addEventListener('scroll', this.scrollEvent, { passive: true });
    const keepClear = ({ key }: KeyboardEvent) => key === 'Tab' && this.keepClear();
    scroller.addEventListener('keydown', keepClear);
    header.addEventListener('focusin', show);
    this.destroyed.onDestroy(() => {
      size.disconnect();
      scroller.removeEventListener('touchstart', start);
      scroller.removeEventListener('scroll', this.scrollEvent);
      scroller.removeEventListener('keydown', keepClear);
      header.removeEventListener('focusin', show);
    });
  }

  /** The first line of the content starts just below the header, whatever the header shows. */
  protected measure(): void {
    if (!this.scroller) return;
    const { offsetHeight } = this.autoHideHeaderPageHeader.nativeElement;
    // None while another page covers this one, which must be found as it was left.
    if (!offsetHeight) return;
    const isOther = offsetHeight !== this.headerHeight;
    const wasAway = this.headerHeight > 0 && this.headerOffset <= -this.headerHeight;
    // Further up than it is high, it would take the names of the columns along.
    if (isOther && (wasAway || this.headerOffset < -offsetHeight)) this.moveTo(-offsetHeight);
    this.headerHeight = offsetHeight;
    if (this.isVirtual) this.updatePaddingTopForVS();
    else this.scroller.style.paddingTop = `${this.headerHeight}px`;
    if (isOther && !this.isVirtual) this.startY = this.scroller.scrollTop;
    this.keepClear();
  }

  /** What the keyboard reaches comes out from under the header and the names of the columns. */
  private keepClear(): void {
    const scroller = this.scroller!;
    // What stands at the side covers nothing.
    const above = [...this.columnNames()].filter(({ offsetWidth }) => offsetWidth > scroller.clientWidth / 2);
    const height = Math.max(0, ...above.map(({ offsetHeight }) => offsetHeight));
    scroller.style.scrollPaddingTop = `${this.headerHeight + height}px`;
  }

  /** Moves the header by the way scrolled since the last event, so that any turn upwards brings it back. */
  private follow(scrollTop: number): void {
    if (!this.canPageAutoHide(this._responsiveProvider)) return;
    // Beyond either end the content only bounces.
    const y = Math.max(0, this.isVirtual ? scrollTop : Math.min(scrollTop, this.lowest()));
    this.keepStill(y);
    const offset = this.startHeaderOffset - (y - this.startY);
    this.moveTo(Math.min(0, Math.max(offset, -this.headerHeight, -y)));
    this.startY = y;
    this.updatePaddingTopForVS();
  }

  /** A phone that turns moves its content, too, as does a page whose end comes up; and nobody has scrolled. */
  private keepStill(y: number): void {
    const { clientWidth } = this.scroller!;
    const isCutShort = !this.isVirtual && y < this.startY && y > this.lowest() - 1;
    if (clientWidth !== this.width || isCutShort) this.startY = y;
    this.width = clientWidth;
  }

  private moveTo(offset: number): void {
    this.headerOffset = offset;
    this.startHeaderOffset = offset;
    this.autoHideHeaderPageHeader.nativeElement.style.transform = `translate3d(0, ${offset}px, 0)`;
    this.moveNames();
  }

  /**
   * For names that come while the header is away, too.
   *
   * One by one: a variable for all of them would have every row of the page styled anew at each step.
   */
  protected moveNames(): void {
    for (const { style } of this.columnNames())
      style.top = `calc(var(--stuck-above, 0px) + ${this.headerOffset}px)`;
  }

  private columnNames(): Iterable<HTMLElement> {
    const page = this.autoHideHeaderPageHeader.nativeElement.parentElement;
    return page?.querySelectorAll<HTMLElement>('.sticks-below-header') ?? [];
  }

  private lowest(): number {
    return this.scroller!.scrollHeight - this.scroller!.clientHeight;
  }
}

const isPhone = (responsive: ResponsiveProvider) => responsive.isMobile() || responsive.isFlat();

import { DestroyRef, ElementRef, EventEmitter, inject, Injectable } from '@angular/core';
import { IonContent } from '#app/platform/kit';

/** Pixels above a block that was asked for. */
const GAP = 8;
/** Which one it is, as the last ones cannot reach the top. */
const FLASH = { boxShadow: ['0 0 0 3px var(--brand)', '0 0 0 3px var(--brand)', '0 0 0 3px transparent'] };

interface Block {
  /** 1 to 5 for the runner, 6 to 10 against it. */
  block: number;
  /** Distance from the top of the page's content, as far as it is in view. */
  top: number;
}

/**
 * Keeps the block of alerts that the user looks at where it is on screen, while what stands above it changes: comments
 * that come late, or the next runner's. Blocks have ids "finesseTab-1" to "finesseTab-10".
 */
@Injectable()
export class BlockPlace {
  private readonly section = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyed = inject(DestroyRef);
  /**
   * The page has moved by itself. The header must not take it for the user's scrolling, and gives way to a block that was
   * asked for.
   */
  readonly moved = new EventEmitter<{ wasAskedFor: boolean }>();
  private scroller?: HTMLElement;
  private scrollTop = 0;
  /** Until somebody has scrolled, or asked for a block, there is none to keep, and no need to have the page laid out. */
  private isAtRest = true;
  private held?: Block;
  private isAskedFor = false;
  /** This runner has none of them. The next one may. */
  private isAbsent = false;

  constructor() {
    const content = inject(IonContent, { optional: true });
    void content?.getScrollElement().then((scroller) => this.follow(scroller));
  }

  /** A runner of whom there is more to tell has a higher header: where that lies over the content, all moves down. */
  private follow(scroller: HTMLElement): void {
    this.scroller = scroller;
    if (this.destroyed.destroyed) return;
    const size = new ResizeObserver(() => {
      this.look();
      this.keep(false);
    });
    size.observe(scroller);
    const wake = () => (this.isAtRest = false);
    scroller.addEventListener('scroll', wake, { passive: true, once: true });
    // Browsers that do so by themselves choose a place of their own.
    scroller.style.setProperty('overflow-anchor', 'none');
    this.destroyed.onDestroy(() => {
      size.disconnect();
      scroller.removeEventListener('scroll', wake);
      scroller.style.removeProperty('overflow-anchor');
    });
  }

  /** Brings a block up, as soon as it is there and as far as the page goes. */
  goTo(block: number): void {
    this.isAtRest = false;
    this.scrollTop = this.scroller?.scrollTop ?? 0;
    this.held = { block, top: GAP };
    this.isAskedFor = true;
    this.isAbsent = false;
  }

  /** Before the view changes: who has scrolled since looks at another block, or at none. */
  look(): void {
    const { scroller, isAtRest } = this;
    if (isAtRest || !scroller?.clientHeight || scroller.scrollTop === this.scrollTop) return;
    const { scrollTop, clientHeight, scrollHeight } = scroller;
    const isCutShort = scrollTop < this.scrollTop && scrollTop + clientHeight > scrollHeight - 2;
    this.scrollTop = scrollTop;
    if (isCutShort) return;
    const header = this.section.closest('.ion-page')?.querySelector('ion-header')?.getBoundingClientRect();
    const covered = Math.max(0, (header?.bottom ?? 0) - topOf(scroller));
    this.held = this.blocks().findLast(({ top }) => top <= covered + GAP);
    this.isAskedFor = this.isAbsent = false;
  }

  /** The next runner's alerts are still to come: the page must not shrink, and with it move. */
  wait(): void {
    this.section.style.minHeight = `${this.section.offsetHeight}px`;
    this.isAbsent = false;
  }

  /** After the view has changed. */
  keep(isLoaded: boolean): void {
    const { scroller, section, held, isAtRest } = this;
    if (isAtRest && isLoaded) section.style.minHeight = '';
    if (isAtRest || !scroller?.clientHeight) return;
    // Where the next runner has none of this kind, those that follow.
    const find = () => this.blocks().find(({ block }) => block >= (held?.block ?? Infinity));
    const now = this.isAbsent ? undefined : find();
    const place = scroller.scrollTop + (now && held ? now.top - held.top : 0);
    const isMoving = Math.abs(place - scroller.scrollTop) >= 1;
    if (isLoaded) section.style.minHeight = '';
    if (isMoving) scroller.scrollTop = place;
    this.scrollTop = scroller.scrollTop;
    if (isMoving) this.moved.emit({ wasAskedFor: this.isAskedFor });
    if (!isLoaded) return;
    if (this.isAskedFor) now?.element.animate(FLASH, 2000);
    this.isAskedFor = false;
    this.isAbsent = !now;
    // The page may have ended before. There it stays, whatever comes below it.
    if (now) this.held = { block: held!.block, top: isMoving ? find()!.top : now.top };
  }

  private blocks(): (Block & { element: Element })[] {
    const edge = topOf(this.scroller!);
    return [...this.section.querySelectorAll('[id^="finesseTab-"]')].map((element) => ({
      element,
      block: parseInt(element.id.split('-')[1]!),
      top: topOf(element) - edge,
    }));
  }
}

const topOf = (element: Element) => element.getBoundingClientRect().top;

import { ElementRef, inject, Injectable } from '@angular/core';
import { IonContent } from '@ionic/angular';

/** Pixels between the header and a block that was asked for. */
const GAP = 8;

/**
 * Keeps the block of alerts that the user looks at where it is on screen, while what stands above it changes: comments
 * that come late, or the next runner's. Blocks have ids "finesseTab-1" to "finesseTab-10".
 */
@Injectable()
export class BlockPlace {
  private readonly section = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private scroller?: HTMLElement;
  private scrollTop = 0;
  /** Its distance from the end of the header. */
  private held?: { block: number; top: number };

  constructor() {
    const content = inject(IonContent, { optional: true });
    void content?.getScrollElement().then((scroller) => (this.scroller = scroller));
  }

  /** Brings a block into view as soon as it is there. */
  goTo(block: number): void {
    this.scrollTop = this.scroller?.scrollTop ?? 0;
    this.held = { block, top: GAP };
  }

  /** Before the view changes: who has scrolled since looks at another block, or at none. */
  look(): void {
    const { scroller } = this;
    if (!scroller?.clientHeight || scroller.scrollTop === this.scrollTop) return;
    this.scrollTop = scroller.scrollTop;
    this.held = this.blocks().findLast(({ top }) => top <= GAP);
  }

  /** After the view has changed. Answers whether the page had to move. */
  keep(isLoaded: boolean): boolean {
    const { scroller, held } = this;
    if (!scroller?.clientHeight || !held) return false;
    // Where the next runner has none of this kind, those that follow.
    const here = () => this.blocks().find(({ block }) => block >= held.block);
    const top = here()?.top;
    if (top === undefined) {
      if (isLoaded) this.held = undefined;
      return false;
    }
    if (Math.abs(top - held.top) < 1) return false;
    scroller.scrollTop += top - held.top;
    this.scrollTop = scroller.scrollTop;
    // The end of the page may have come first.
    if (isLoaded && here()!.top > GAP + 1) this.held = undefined;
    return true;
  }

  private blocks() {
    const header = this.section.closest('.ion-page')?.querySelector('ion-header');
    const content = this.scroller!.getBoundingClientRect().top;
    const edge = Math.max(content, header?.getBoundingClientRect().bottom ?? 0);
    return [...this.section.querySelectorAll('[id^="finesseTab-"]')].map((element) => ({
      block: parseInt(element.id.split('-')[1]!),
      top: element.getBoundingClientRect().top - edge,
    }));
  }
}

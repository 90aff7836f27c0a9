import { afterNextRender, ElementRef, EventEmitter, inject, Injectable, Injector } from '@angular/core';
import { IonContent } from '#app/platform/kit';

/** Where the user reads in a list of runs, which are marked with `data-run`, while the list changes under them. */
@Injectable()
export class ReadingPlace {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  /** The page has moved by itself: the header must not take it for the user's scrolling. */
  readonly moved = new EventEmitter<void>();
  private scroller?: HTMLElement;
  private left = 0;

  constructor() {
    const content = inject(IonContent, { optional: true });
    void content?.getScrollElement().then((scroller) => (this.scroller = scroller));
  }

  get isAtTop(): boolean {
    return !this.scroller?.scrollTop;
  }

  /**
   * Another horse's runs come in place of these: the same one, counted from the newest, will stand where it stands now.
   * Answers its number, or 0 at the top of the page, which stays where it is.
   */
  hold(): number {
    const { scroller } = this;
    if (!scroller || this.isAtTop) return 0;
    const edge =
      this.host.closest('.ion-page')?.querySelector('ion-header')?.getBoundingClientRect().bottom ?? 0;
    const runs = this.runs();
    const number = runs.findIndex((run) => run.getBoundingClientRect().top >= edge);
    if (number < 0) return 0;
    const { top } = runs[number]!.getBoundingClientRect();
    this.afterRendering(() => {
      const same = this.runs().at(number) ?? this.runs().at(-1);
      if (same) scroller.scrollTop += same.getBoundingClientRect().top - top;
    });
    return number;
  }

  /** For a short look at something else. */
  leave(): void {
    this.left = this.scroller?.scrollTop ?? 0;
    this.scrollTo(0);
  }

  comeBack(): void {
    this.scrollTo(this.left);
  }

  /** Brings a part up, right below the page's header, or no further than it takes to see it ("nearest"). */
  show(selector: string, block: 'start' | 'nearest' = 'start'): void {
    this.afterRendering(() => this.host.querySelector(selector)?.scrollIntoView({ block }));
  }

  private scrollTo(y: number): void {
    this.afterRendering(() => this.scroller && (this.scroller.scrollTop = y));
  }

  private afterRendering(scroll: () => void): void {
    const write = () => {
      scroll();
      this.moved.emit();
    };
    afterNextRender({ write }, { injector: this.injector });
  }

  private runs(): Element[] {
    return [...this.host.querySelectorAll('[data-run]')];
  }
}

import {
  type AfterViewInit,
  Component,
  DOCUMENT,
  ElementRef,
  inject,
  Input,
  NgZone,
  type OnDestroy,
  ViewChild,
} from '@angular/core';
import { listenForPans, type Pan } from '#app/directives/pans';

type SwipeSide = 'start' | 'end';

/** The share of the way from which a swipe that acts at once is no slip of the thumb. */
const MEANT = 0.6;

/**
 * A row that slides aside and uncovers buttons: those with `slot="start"` lie at its left, those with
 * `slot="end"` at its right. They are real buttons, so keyboard and screen reader reach them without a swipe;
 * the row makes room for the one that has the focus.
 */
@Component({
  selector: 'app-swipe-row',
  templateUrl: './swipe-row.component.html',
  styleUrl: './swipe-row.component.scss',
  host: {
    '(focusin)': 'uncoverFocused($event)',
    '(focusout)': 'coverWhenLeft($event)',
    '(click)': 'done($event)',
  },
})
export class SwipeRowComponent implements AfterViewInit, OnDestroy {
  /** A swipe across most of a button presses it at once. Without it, a swipe only uncovers the buttons. */
  @Input() actsAtOnce = false;

  @ViewChild('front') private readonly front!: ElementRef<HTMLElement>;
  @ViewChild('start') private readonly start!: ElementRef<HTMLElement>;
  @ViewChild('end') private readonly end!: ElementRef<HTMLElement>;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly document = inject(DOCUMENT);
  private readonly zone = inject(NgZone);

  private side: SwipeSide | null = null;
  private stop?: () => void;

  ngAfterViewInit(): void {
    // The row follows the finger without a check of the whole page for each step.
    this.stop = this.zone.runOutsideAngular(() =>
      listenForPans(this.front.nativeElement, 'x', {
        move: (pan) => this.slide(this.offsetOf(pan), false),
        end: (pan, cancelled) => this.finish(this.offsetOf(pan), cancelled),
      }),
    );
  }

  ngOnDestroy(): void {
    this.stop?.();
    this.document.removeEventListener('pointerdown', this.closeFromOutside, true);
  }

  /** Covers the buttons again. */
  close(): void {
    this.settle(null);
  }

  protected uncoverFocused(event: FocusEvent): void {
    const target = event.target as Element;
    if (!target.matches(':focus-visible')) return;
    // The browser scrolls to what has the focus, also in a box that hides what stands out.
    this.host.scrollLeft = 0;
    const side = this.start.nativeElement.contains(target)
      ? 'start'
      : this.end.nativeElement.contains(target)
        ? 'end'
        : null;
    this.settle(side);
  }

  protected coverWhenLeft(event: FocusEvent): void {
    if (this.side && !this.host.contains(event.relatedTarget as Node | null)) this.close();
  }

  /** One tap does the action, and the row goes back; a tap on the open row itself only closes it. */
  protected done(event: Event): void {
    if (this.side && event.target !== this.host) this.close();
  }

  private readonly closeFromOutside = (event: Event): void => {
    if (!this.host.contains(event.target as Node)) this.close();
  };

  private finish(offset: number, cancelled: boolean): void {
    if (!this.actsAtOnce) return this.settle(cancelled ? this.side : this.sideAt(offset));
    const side = offset > 0 ? 'start' : 'end';
    this.settle(null);
    if (!cancelled && offset / this.restOf(side) > MEANT) this.buttonOf(side)?.click();
  }

  private buttonOf(side: SwipeSide): HTMLElement | null {
    return this[side].nativeElement.querySelector('button');
  }

  /** An open row goes no further than shut: one swipe too far must not uncover the other side. */
  private offsetOf({ deltaX }: Pan): number {
    const wanted = this.restOf(this.side) + deltaX;
    const least = this.side === 'start' ? 0 : this.restOf('end');
    const most = this.side === 'end' ? 0 : this.restOf('start');
    return Math.max(least, Math.min(wanted, most));
  }

  private restOf(side: SwipeSide | null): number {
    if (!side) return 0;
    return side === 'start' ? this.start.nativeElement.offsetWidth : -this.end.nativeElement.offsetWidth;
  }

  /** A third of the way is enough to mean it. */
  private sideAt(offset: number): SwipeSide | null {
    const side = offset > 0 ? 'start' : 'end';
    const wasOpen = this.side === side;
    const share = offset / (this.restOf(side) || Infinity);
    return share > (wasOpen ? 0.67 : 0.33) ? side : null;
  }

  private settle(side: SwipeSide | null): void {
    this.slide(this.restOf(side), true);
    if (side === this.side) return;
    this.side = side;
    this.front.nativeElement.classList.toggle('open', !!side);
    if (side) this.document.addEventListener('pointerdown', this.closeFromOutside, true);
    else this.document.removeEventListener('pointerdown', this.closeFromOutside, true);
  }

  private slide(offset: number, smoothly: boolean): void {
    const { style } = this.front.nativeElement;
    style.transition = smoothly ? 'transform var(--quick)' : 'none';
    style.transform = offset ? `translateX(${offset}px)` : '';
  }
}

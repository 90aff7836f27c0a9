import { CdkTrapFocus } from '@angular/cdk/a11y';
import {
  type AfterViewChecked,
  Component,
  DOCUMENT,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  type OnDestroy,
  type OnInit,
  Output,
  ViewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { DismissDirective } from '#app/directives/dismiss.directive';
import { levelOf, topKitOverlay } from '#app/directives/kit-overlays';
import { type Box, placeBeside, type Placement, POINTER } from './place-beside';
import { shieldFromSecondTap } from '#app/directives/ignore-second-tap';

/** A pointer as the screens work it out: its place in pixels, or just left, middle or right. */
export interface PointerPos {
  isTop?: boolean;
  left?: number;
  x?: number;
  isLeft?: boolean;
  isCenter?: boolean;
}

/** With this class, a dialog of the UI kit lets the focus go to what lies over it. */
const FREE_FOCUS = 'ion-disable-focus-trap';

/**
 * The one road for small popovers: whatever stands inside shows beside the thing that was tapped.
 *
 *     <button #title type="button" (click)="tapped = title">…</button>
 *     @if (tapped) {
 *       <app-anchored-overlay [label]="race.RaceTitle" [anchor]="tapped" (closed)="tapped = undefined">
 *         <race-title-info-popover [raceTitle]="race.RaceTitle" />
 *       </app-anchored-overlay>
 *     }
 *
 * It takes the focus and gives it back, and asks to go with `closed`: on a tap outside, Escape, the back button and
 * a change of page. A screen that has worked out the place itself gives `position` and `pointerPos` in place of the
 * anchor, in pixels of the window.
 */
@Component({
  selector: 'app-anchored-overlay',
  imports: [CdkTrapFocus, DismissDirective],
  templateUrl: './anchored-overlay.component.html',
  styleUrl: './anchored-overlay.component.scss',
  host: { '(window:resize)': 'place()' },
})
export class AnchoredOverlayComponent implements OnInit, AfterViewChecked, OnDestroy {
  @Input() anchor?: Element;
  /** Rather than below the anchor: clear of the finger that is still down on it. */
  @Input() isAbove = false;
  @Input() position?: Placement['position'];
  @Input() pointerPos?: PointerPos;
  /** Names the popover for screen readers. */
  @Input({ required: true }) label = '';
  @Output() readonly closed = new EventEmitter<void>();

  @ViewChild(DismissDirective, { static: true }) private readonly dismiss!: DismissDirective;
  @ViewChild('panel', { static: true }) private readonly panel!: ElementRef<HTMLElement>;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly document = inject(DOCUMENT);
  private readonly below = topKitOverlay(this.document);
  /** Of what stands inside, which may come later and be drawn by itself. */
  private readonly sizes = new ResizeObserver(() => this.place());
  private holdsFocus = false;
  private from?: Box;
  /** Keys click too, but nowhere. */
  private lastTap?: MouseEvent;

  constructor() {
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe((event) => event instanceof NavigationStart && this.leave());
  }

  ngOnInit(): void {
    // Out of the page, whose scrolling and stacking would cut it off or shift it; over whatever dialog is open.
    this.host.style.zIndex = String(Math.max(1000, levelOf(this.below)));
    (this.document.querySelector('ion-app') ?? this.document.body).append(this.host);
    this.holdsFocus = !!this.below && !this.below.classList.contains(FREE_FOCUS);
    if (this.holdsFocus) this.below!.classList.add(FREE_FOCUS);
    this.sizes.observe(this.panel.nativeElement);
    this.host.addEventListener('click', (tap) => (this.lastTap = tap.detail ? tap : undefined), true);
  }

  /** The anchor may have moved. */
  ngAfterViewChecked(): void {
    this.place();
  }

  ngOnDestroy(): void {
    this.withdraw();
  }

  /** A page that is covered at once is not drawn again before one comes back to it, so this does not wait for that. */
  private leave(): void {
    this.closed.emit();
    this.dismiss.stop();
    this.withdraw();
  }

  private withdraw(): void {
    this.sizes.disconnect();
    if (this.lastTap) shieldFromSecondTap(this.lastTap, this.document.body);
    this.host.remove();
    if (this.holdsFocus) this.below!.classList.remove(FREE_FOCUS);
  }

  /** The arrow keys go through a menu, round its ends. */
  protected walk(event: KeyboardEvent): void {
    const step = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 }[event.key];
    if (!step) return;
    const items = [...this.panel.nativeElement.querySelectorAll<HTMLElement>('[role^=menuitem]')];
    const index = items.indexOf(this.document.activeElement as HTMLElement);
    const next = items.at(((step < 0 ? Math.max(index, 0) : index) + step) % items.length);
    if (!next) return;
    event.preventDefault();
    next.focus();
  }

  place(): void {
    const panel = this.panel.nativeElement;
    const size = { width: panel.offsetWidth, height: panel.offsetHeight };
    const { clientWidth, clientHeight: height } = this.document.documentElement;
    const { paddingLeft, paddingRight } = getComputedStyle(this.host);
    const left = parseFloat(paddingLeft) || 0;
    const area = { left, width: clientWidth - left - (parseFloat(paddingRight) || 0), height };
    // A strip that is drawn anew leaves the popover where it was.
    if (this.anchor?.isConnected) this.from = this.anchor.getBoundingClientRect();
    const placed = this.from && placeBeside(this.from, size, area, this.isAbove);
    const { position = placed?.position ?? { left: 0, top: 0 } } = this;
    const pointer = this.pointerPos ?? placed?.pointerPos;
    panel.style.translate = `${Math.round(position.left)}px ${Math.round(position.top)}px`;
    panel.style.setProperty('--pointer', `${Math.round(pointerLeft(pointer, size.width))}px`);
    panel.classList.toggle('pointer-top', !!pointer?.isTop);
    panel.classList.toggle('pointer-bottom', pointer?.isTop === false);
  }
}

function pointerLeft(pointer: PointerPos | undefined, width: number): number {
  const given = pointer?.left ?? pointer?.x;
  if (given !== undefined) return given;
  if (pointer?.isCenter) return (width - POINTER) / 2;
  return pointer?.isLeft ? POINTER : width - 2 * POINTER;
}

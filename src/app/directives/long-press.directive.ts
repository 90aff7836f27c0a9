import {
  Directive,
  DOCUMENT,
  ElementRef,
  EventEmitter,
  inject,
  NgZone,
  type OnDestroy,
  Output,
} from '@angular/core';
import { TAP_SLACK } from './taps';

/** Milliseconds until a finger that rests means more than a tap. */
const LONG = 500;

/** `appLongPress` tells of a finger that rests on the element. Lifting it then taps nothing. */
@Directive({
  selector: '[appLongPress]',
  host: { '[style.userSelect]': '"none"', '[style.webkitTouchCallout]': '"none"' },
})
export class LongPressDirective implements OnDestroy {
  @Output() readonly appLongPress = new EventEmitter<void>();

  private readonly zone = inject(NgZone);
  private readonly document = inject(DOCUMENT);
  private timer?: ReturnType<typeof setTimeout>;
  private start?: PointerEvent;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Outside the zone: a touch alone changes nothing that needs checking.
    this.zone.runOutsideAngular(() => {
      element.addEventListener('pointerdown', (event) => this.begin(event));
      element.addEventListener('pointermove', (event) => this.move(event));
      // "pointercancel" comes when the page starts to scroll.
      for (const type of ['pointerup', 'pointercancel'] as const)
        element.addEventListener(type, () => this.end());
      // The browser's own menu for pictures and texts.
      element.addEventListener(
        'contextmenu',
        (event) => this.start?.pointerType === 'touch' && event.preventDefault(),
      );
    });
  }

  ngOnDestroy(): void {
    this.end();
    this.letClicksThrough();
  }

  private begin(event: PointerEvent): void {
    this.end();
    if (!event.isPrimary || event.button !== 0) return;
    this.start = event;
    this.timer = setTimeout(() => {
      // The lifting finger may click; the next touch means what it taps.
      this.document.addEventListener('click', this.swallow, true);
      this.document.addEventListener('pointerdown', this.letClicksThrough, true);
      this.zone.run(() => this.appLongPress.emit());
    }, LONG);
  }

  private move({ clientX, clientY }: PointerEvent): void {
    const { start } = this;
    if (start && Math.hypot(clientX - start.clientX, clientY - start.clientY) > TAP_SLACK) this.end();
  }

  private end(): void {
    clearTimeout(this.timer);
    this.start = undefined;
  }

  private readonly swallow = (click: Event): void => {
    this.letClicksThrough();
    click.stopPropagation();
    click.preventDefault();
  };

  private readonly letClicksThrough = (): void => {
    this.document.removeEventListener('click', this.swallow, true);
    this.document.removeEventListener('pointerdown', this.letClicksThrough, true);
  };
}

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

/** What a lifting finger does to whatever is under it by now: the first gives focus, and with it a keyboard. */
const TAPS = ['mousedown', 'click'];

/** Milliseconds until a finger that rests means more than a tap. */
const LONG = 500;

const BROWSERS_ANSWERS = ['user-select', '-webkit-user-select', '-webkit-touch-callout'];

/**
 * `appLongPress` tells of a finger that rests on the element. Lifting it then taps nothing. Only while a finger is on
 * it does the element keep the browser's own answers to a long touch away: selected text and a menu.
 */
@Directive({ selector: '[appLongPress]' })
export class LongPressDirective implements OnDestroy {
  @Output() readonly appLongPress = new EventEmitter<void>();
  /** False where a mouse has a way of its own: it may rest, and select text. */
  isForMouse = true;

  private readonly zone = inject(NgZone);
  private readonly document = inject(DOCUMENT);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private timer?: ReturnType<typeof setTimeout>;
  private start?: PointerEvent;

  constructor() {
    const { element } = this;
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
    const isMouse = event.pointerType === 'mouse';
    if (!event.isPrimary || event.button !== 0 || (isMouse && !this.isForMouse)) return;
    this.start = event;
    if (!isMouse) this.answer('none');
    this.timer = setTimeout(() => {
      // The next touch means what it taps.
      for (const type of TAPS) this.document.addEventListener(type, this.swallow, true);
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
    this.answer('');
  }

  private answer(value: 'none' | ''): void {
    for (const name of BROWSERS_ANSWERS) this.element.style.setProperty(name, value);
  }

  private readonly swallow = (tap: Event): void => {
    if (tap.type === 'click') this.letClicksThrough();
    tap.stopPropagation();
    tap.preventDefault();
  };

  private readonly letClicksThrough = (): void => {
    for (const type of TAPS) this.document.removeEventListener(type, this.swallow, true);
    this.document.removeEventListener('pointerdown', this.letClicksThrough, true);
  };
}

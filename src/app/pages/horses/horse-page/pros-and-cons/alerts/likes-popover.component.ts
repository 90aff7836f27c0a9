/*
 * Shows the reactions to one alert and reports the chosen one to its parent, which does the
 * storing. show fills in the alert and opens the picker; from there a tap, a pan on the picker or
 * the finger that opened it leads to saveReaction, which emits and closes. Both ways of sliding
 * share trackPan, which notes the reaction under the finger, and panEnded, which takes it.
 */
import {
  Component,
  DOCUMENT,
  type ElementRef,
  EventEmitter,
  inject,
  type OnDestroy,
  Output,
  ViewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { listenForPans, type Pan } from '#app/directives/pans';
import { type FinesseAlert } from '#app/model/pros-and-cons';
import { type FinesseFavType } from '#app/util/enums/pros-and-cons';
import { type Reaction, reactionsTo } from '#app/util/constants/alert-reactions';

/**
 * The reaction is passed on as chosen, even if the alert has it already; the receiver decides what
 * that means.
 */
export interface ReactionChoice {
  alertMessage: FinesseAlert;
  reaction: FinesseFavType;
}

/**
 * Two reactions to an alert, over the control that was tapped. A tap chooses, and so does a finger that slides onto
 * one and lifts, be it the one that opened the picker. It stores nothing.
 */
@Component({
  selector: 'client-finesse-popover',
  imports: [AnchoredOverlayComponent, TranslatePipe],
  templateUrl: './likes-popover.component.html',
  styleUrl: './likes-popover.component.scss',
})
export class ClientFinessePopoverComponent implements OnDestroy {
  @Output() readonly reactionSelected = new EventEmitter<ReactionChoice>();

  isPopup = false;
  protected alertMessage!: FinesseAlert;
  protected reactions: readonly Reaction[] = [];
  protected underFinger?: Reaction;
  protected target!: Element;
  private frame?: HTMLElement;
  private readonly document = inject(DOCUMENT);
  private stopPans?: () => void;
  private finger?: AbortController;

  /**
   * Angular calls this with the element once it is rendered and with undefined once it is gone.
   * The same element again must not get a second set of listeners, and those of the former one are
   * removed first.
   */
  @ViewChild('popover') protected set popover(popover: ElementRef<HTMLElement> | undefined) {
    if (popover?.nativeElement === this.frame) return;
    this.stopPans?.();
    this.frame = popover?.nativeElement;
    this.stopPans =
      this.frame &&
      listenForPans(this.frame, 'all', {
        move: (pan) => this.trackPan(pan),
        end: ({ event }, isCancelled) => !isCancelled && this.panEnded(event),
      });
  }

  ngOnDestroy(): void {
    this.dismiss();
    this.stopPans?.();
  }

  show(target: Element, alertMessage: FinesseAlert, alertType: FinesseAlert['AlertType']): void {
    // dismiss leaves underFinger as it was. Without the reset, a finger lifted before it has moved
    // would choose the reaction of the last time.
    Object.assign(this, { target, alertMessage, reactions: reactionsTo(alertType), underFinger: undefined });
    this.isPopup = true;
  }

  /** The finger that opened the picker is still down. */
  followFinger(): void {
    // One signal takes all three listeners off the document, which outlives the picker. A
    // cancelled pointer ends the following without a choice.
    const finger = (this.finger = new AbortController());
    const { signal } = finger;
    const move = ({ clientX: x, clientY: y }: PointerEvent) => this.trackPan({ center: { x, y } });
    const lift = (event: PointerEvent) => {
      finger.abort();
      this.panEnded(event);
    };
    this.document.addEventListener('pointermove', move, { signal });
    this.document.addEventListener('pointerup', lift, { signal });
    this.document.addEventListener('pointercancel', () => finger.abort(), { signal });
  }

  trackPan({ center: { x, y } }: Pick<Pan, 'center'>): void {
    // Icons are matched by position: the frame's child 0 must be the icon of reaction 0, and so
    // on. Both sides are in viewport coordinates, and edges count, so x = 140 hits an icon that
    // spans 100 to 140. Beside all icons, or before the frame exists, the result is undefined.
    this.underFinger = this.reactions.find((_, i) => {
      const icon = this.frame?.children[i]?.getBoundingClientRect();
      return icon && icon.left <= x && x <= icon.right && icon.top <= y && y <= icon.bottom;
    });
  }

  /** Lifted beside the icons, the finger leaves the choice open. */
  panEnded(event: Event): void {
    if (event.cancelable) event.preventDefault();
    if (this.underFinger) this.saveReaction(this.underFinger.reaction);
  }

  saveReaction(reaction: FinesseFavType): void {
    this.reactionSelected.emit({ alertMessage: this.alertMessage, reaction });
    this.dismiss();
  }

  dismiss(): void {
    this.isPopup = false;
    this.finger?.abort();
  }
}

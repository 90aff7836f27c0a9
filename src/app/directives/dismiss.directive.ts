import { Directive, DOCUMENT, EventEmitter, inject, type OnDestroy, Output } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { levelOf, topKitOverlay } from './kit-overlays';

/** What can be dismissed now, the last opened at the end. */
const open: DismissDirective[] = [];

/** Above the UI kit's own overlays (100) and the app's way back through its pages (105). */
const BACK_PRIORITY = 110;

/**
 * Sits on something that lies over the page. `appDismiss` fires on Escape and on the back button, and only for
 * what was opened last: an alert that came later goes first.
 */
@Directive({ selector: '[appDismiss]' })
export class DismissDirective implements OnDestroy {
  @Output() readonly appDismiss = new EventEmitter<void>();

  private readonly document = inject(DOCUMENT);
  private readonly level = levelOf(topKitOverlay(this.document));
  private readonly back = inject(Platform).backButton.subscribeWithPriority(BACK_PRIORITY, (next) => {
    if (this.isLast()) this.appDismiss.emit();
    else next();
  });

  constructor() {
    open.push(this);
    // Ahead of the UI kit, which closes its top overlay on Escape whatever lies over it.
    this.document.addEventListener('keydown', this.onKey, true);
  }

  ngOnDestroy(): void {
    this.stop();
  }

  /** For what is out of sight before it is destroyed. */
  stop(): void {
    this.back.unsubscribe();
    this.document.removeEventListener('keydown', this.onKey, true);
    if (open.includes(this)) open.splice(open.indexOf(this), 1);
  }

  private readonly onKey = (event: KeyboardEvent): void => {
    if (event.key !== 'Escape' || !this.isLast()) return;
    event.stopImmediatePropagation();
    this.appDismiss.emit();
  };

  private isLast(): boolean {
    return open.at(-1) === this && levelOf(topKitOverlay(this.document)) <= this.level;
  }
}

import { Directive, EventEmitter, inject, type OnDestroy, Output } from '@angular/core';
import { Platform } from '@ionic/angular';

/** What can be dismissed now, the last opened at the end. */
const open: DismissDirective[] = [];

/** Above the UI kit's own overlays, which take the back button at 100. */
const BACK_PRIORITY = 110;

/**
 * Sits on something that lies over the page. `appDismiss` fires on Escape and on the back button, for the one
 * that was opened last only.
 */
@Directive({ selector: '[appDismiss]', host: { '(document:keydown.escape)': 'onEscape($event)' } })
export class DismissDirective implements OnDestroy {
  @Output() readonly appDismiss = new EventEmitter<void>();

  private readonly back = inject(Platform).backButton.subscribeWithPriority(BACK_PRIORITY, (next) => {
    if (open.at(-1) === this) this.appDismiss.emit();
    else next();
  });

  constructor() {
    open.push(this);
  }

  ngOnDestroy(): void {
    this.back.unsubscribe();
    open.splice(open.indexOf(this), 1);
  }

  protected onEscape(event: Event): void {
    if (open.at(-1) !== this || event.defaultPrevented) return;
    // The one below must not take the same key for itself once this one is gone.
    event.preventDefault();
    this.appDismiss.emit();
  }
}

import { CdkTrapFocus } from '@angular/cdk/a11y';
import { type AfterViewChecked, Component, type ElementRef, Input, ViewChild } from '@angular/core';
import { DismissDirective } from '#app/directives/dismiss.directive';

/** A dimmed screen with the host's content in its middle. `label` tells screen readers what the dialog is for. */
@Component({
  selector: 'bramwix-dialog',
  imports: [CdkTrapFocus, DismissDirective],
  templateUrl: './dialog.component.html',
  styleUrl: './dialog.component.scss',
})
export class BramwixDialogComponent implements AfterViewChecked {
  /** Keeps a finger on the backdrop from scrolling the page behind. */
  @Input() preventScroll = false;
  @Input() label = '';

  @ViewChild('background') private readonly background?: ElementRef<HTMLElement>;

  showDialog = false;

  present(): void {
    this.showDialog = true;
  }

  dismiss(): void {
    this.showDialog = false;
  }

  isPresent(): boolean {
    return this.showDialog;
  }

  tap(_event?: Event): void {
    this.dismiss();
  }

  trackByFn(index: number, _item?: unknown): number {
    return index;
  }

  /** A field, so that registering it again on the same element changes nothing. */
  readonly touchMoveController = (event: Event): void => {
    if (event.cancelable) event.preventDefault();
  };

  ngAfterViewChecked(): void {
    if (!this.showDialog || !this.preventScroll) return;
    this.holdStill(this.background?.nativeElement);
  }

  private holdStill(element: Element | null | undefined): void {
    element?.addEventListener('touchmove', this.touchMoveController, { passive: false });
  }
}

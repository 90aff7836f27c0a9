import { Component, Input } from '@angular/core';
import { DismissDirective } from '#app/directives/dismiss.directive';
import { TapDirective } from '#app/directives/tap.directive';

/** Dims the box that it stands in and shows the host's content in its middle. */
@Component({
  selector: 'bramwix-popover',
  imports: [DismissDirective, TapDirective],
  templateUrl: './dialog-in-a-box.component.html',
  styleUrl: './dialog-in-a-box.component.scss',
})
export class BramwixPopoverComponent {
  @Input() showDialog = false;
  /** The backdrop answers to a finger's tap alone, not to a click that follows a drag. */
  @Input() isTap = false;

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
}

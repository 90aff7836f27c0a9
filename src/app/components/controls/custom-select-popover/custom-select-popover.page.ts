import { Component, Input } from '@angular/core';
import { IonContent } from '#app/platform/kit';

/** A list to choose from. The opener's callback decides what becomes of the choice and when the list closes. */
@Component({
  selector: 'app-custom-select-popover',
  imports: [IonContent],
  templateUrl: './custom-select-popover.page.html',
  styleUrl: './custom-select-popover.page.scss',
})
export class CustomSelectPopoverPage<T = unknown> {
  @Input() options: readonly T[] = [];
  @Input() selected?: T;
  @Input() callback?: (option: T) => void;

  selectItem(option: T) {
    this.callback?.(option);
  }
}

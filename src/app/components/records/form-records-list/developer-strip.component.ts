/*
 * Draws a strip with the viewport width and a button for the overseas records. The strip keeps no
 * state of its own: a click calls the storage provider, and the async pipe follows
 * isShowOverseasFormRecords there to choose between "Hide" and "Show".
 */
import { AsyncPipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { ViewportWidthComponent } from '#app/components/controls/viewport-width/viewport-width.component';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';

/** For those who build the app, in the secret mode alone: hence its only language. */
@Component({
  selector: 'developer-strip',
  imports: [AsyncPipe, ViewportWidthComponent],
  template: `
    <viewport-width [isShown]="true" />
    <button type="button" class="ui-button ui-button-quiet" (click)="storage.showHideOverseasFormRecords()">
      {{ (storage.isShowOverseasFormRecords | async) ? 'Hide' : 'Show' }} Overseas Form Records
    </button>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--space-3);
      background: var(--warn-tint);
      font-size: var(--text-s);
    }
  `,
})
export class DeveloperStripComponent {
  /**
   * Protected rather than private, because the template reads it.
   */
  protected readonly storage = inject(CustomStorageProvider);
}

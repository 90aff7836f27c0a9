import { AsyncPipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';

/** For those who build the app, in the secret mode alone: hence its only language. */
@Component({
  selector: 'developer-strip',
  imports: [AsyncPipe],
  template: `
    Viewport: {{ responsive.currentScreenWidth | async }}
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
      padding: 0 var(--space-3);
      background: var(--warn-tint);
      font-size: var(--text-s);
    }
  `,
})
export class DeveloperStripComponent {
  protected readonly storage = inject(CustomStorageProvider);
  protected readonly responsive = inject(ResponsiveProvider);
}

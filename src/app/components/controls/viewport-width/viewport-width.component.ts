import { AsyncPipe } from '@angular/common';
import { Component, inject, Input } from '@angular/core';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { LoggingService } from '#app/services/log-file.service';

/** For those who build the app: hence its only language. */
@Component({
  selector: 'viewport-width',
  imports: [AsyncPipe],
  template: `
    @if (isShown) {
      <p>Viewport: {{ width | async }}</p>
    }
  `,
  styles: `
    p {
      margin: 0;
      padding: 0 var(--space-3);
      background: var(--warn-tint);
      font-size: var(--text-s);
    }
  `,
})
export class ViewportWidthComponent {
  /** By itself with the debug log. */
  @Input() isShown = inject(LoggingService).enableLogging;
  protected readonly width = inject(ResponsiveProvider).currentScreenWidth;
}

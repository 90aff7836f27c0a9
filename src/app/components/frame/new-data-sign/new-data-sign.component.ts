/*
 * Draws a download icon that a screen reader takes as one image with a translated label, and gives
 * it a class of its own on Windows.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** Says, small and in passing, that new data is on its way. */
@Component({
  selector: 'download-indicator',
  imports: [IconComponent, TranslatePipe],
  template: `
    <span role="img" [class.still]="isWindows" [attr.aria-label]="'downloading' | translate">
      <app-icon name="download" />
    </span>
  `,
  styleUrl: './new-data-sign.component.scss',
})
export class DownloadIndicatorComponent {
  /**
   * Asked once, on creation, since the platform stays the same while the app runs.
   */
  readonly isWindows = inject(CustomPlatformService).is('windows');
}

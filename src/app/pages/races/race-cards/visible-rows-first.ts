import { inject, Injectable } from '@angular/core';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { painted } from '#app/util/painted';

/** In rem: the least height of a row on a phone, and of what stands above and below the rows. */
const ROW = 3.5;
const FRAME = 15;

/** When another race comes on screen, a phone paints the rows that fit it before it makes the others. */
@Injectable()
export class VisibleRowsFirst {
  private readonly platform = inject(CustomPlatformService);
  private readonly responsive = inject(ResponsiveProvider);
  private change = 0;

  limit = Infinity;

  async begin(): Promise<void> {
    if (!this.responsive.isMobile()) return;
    const change = ++this.change;
    const rem = parseFloat(getComputedStyle(document.documentElement).fontSize) || 16;
    this.limit = Math.ceil((this.platform.height() / rem - FRAME) / ROW);
    await painted();
    if (change === this.change) this.limit = Infinity;
  }
}

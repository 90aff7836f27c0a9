import { inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { CustomPlatformService } from '../custom-platform/custom-platform';

/** The widths from which each wider layout applies, widest first. */
const VIEWPORTS = [
  [1024, 'wide'],
  [768, 'tablet'],
  [0, 'phone'],
] as const;

export type ViewportClass = (typeof VIEWPORTS)[number][1];

/** The one place that decides between phone and tablet layout, by the width of the window. */
@Injectable({ providedIn: 'root' })
export class ResponsiveProvider {
  private readonly platform = inject(CustomPlatformService);

  /** Follows the resizes that the root component reports. */
  readonly currentScreenWidth = new BehaviorSubject(this.platform.width());
  currentViewport: ViewportClass = viewportOf(this.platform.width());
  displayTextZoom: number | null = null;

  isMobile(): boolean {
    return viewportOf(this.platform.width()) === 'phone';
  }

  updateCurrentScreenWidth(pixels: number): void {
    this.currentScreenWidth.next(pixels);
  }

  setCurrentViewport(): void {
    this.currentViewport = viewportOf(this.platform.width());
  }

  getCurrentViewport(): ViewportClass {
    return this.currentViewport;
  }

  /** The width that a text zoom is applied to. */
  get screeSize(): number {
    return this.platform.width();
  }

  updateDisplayTextZoom(zoom: number): void {
    this.displayTextZoom = zoom;
  }
}

function viewportOf(width: number): ViewportClass {
  return VIEWPORTS.find(([from]) => width >= from)?.[1] ?? 'phone';
}

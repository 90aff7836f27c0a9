import { inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { VIEW_PORT } from '#app/util/enums/index';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';

/** From which window width each class applies, widest first. */
const VIEWPORTS = [
  [1366, VIEW_PORT.SCREEN],
  [1250, VIEW_PORT.SCREEN1250],
  [1200, VIEW_PORT.SCREEN1200],
  [1150, VIEW_PORT.TABLET1150],
  [1100, VIEW_PORT.TABLET1100],
  [768, VIEW_PORT.TABLET],
] as const;

/** Less high, and every line is needed for what the page is about. */
const LEAST_HEIGHT = 480;

/** The one place that decides between phone and tablet layout, by the width of the window. */
@Injectable({ providedIn: 'root' })
export class ResponsiveProvider {
  private readonly platform = inject(CustomPlatformService);

  /** Follows the resizes that the root component reports. */
  readonly currentScreenWidth = new BehaviorSubject(this.platform.width());
  currentViewport: VIEW_PORT = viewportOf(this.platform.width());
  displayTextZoom: number | null = null;

  isMobile(): boolean {
    return viewportOf(this.platform.width()) === VIEW_PORT.MOBILE;
  }

  /** A phone on its side. */
  isFlat(): boolean {
    const [width, height] = [this.platform.width(), this.platform.height()];
    return height < LEAST_HEIGHT && width > height;
  }

  updateCurrentScreenWidth(pixels: number): void {
    this.currentScreenWidth.next(pixels);
  }

  setCurrentViewport(): void {
    this.currentViewport = viewportOf(this.platform.width());
  }

  getCurrentViewport(): VIEW_PORT {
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

function viewportOf(width: number): VIEW_PORT {
  return VIEWPORTS.find(([from]) => width >= from)?.[1] ?? VIEW_PORT.MOBILE;
}

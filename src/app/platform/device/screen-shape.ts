import { Injectable } from '@angular/core';
import { EMPTY, fromEvent, type Observable } from 'rxjs';
import { type WindowState } from './native-shell';

/** Which way the screen is held, and how much of it the window takes. */
@Injectable({ providedIn: 'root' })
export class ScreenShape {
  private readonly turning: ScreenOrientation | undefined = window.screen.orientation;

  readonly turns: Observable<unknown> = this.turning ? fromEvent(this.turning, 'change') : EMPTY;

  /** As in `ScreenOrientationType`. */
  get orientation(): string {
    return this.turning?.type ?? '';
  }

  get windowState(): WindowState {
    const { innerHeight, innerWidth, outerHeight, outerWidth, devicePixelRatio, screen } = window;
    const isFullscreen = outerHeight >= screen.availHeight || outerWidth >= screen.availWidth;
    return { height: innerHeight, width: innerWidth, scale: devicePixelRatio, isFullscreen };
  }
}

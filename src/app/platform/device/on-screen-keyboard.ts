import { DOCUMENT, inject, Injectable } from '@angular/core';
import { distinctUntilChanged, EMPTY, fromEvent, map, type Observable } from 'rxjs';

/** The phone's own keyboard. Browsers tell of it only by what is left of the page. */
@Injectable({ providedIn: 'root' })
export class OnScreenKeyboard {
  private readonly viewport = inject(DOCUMENT).defaultView!.visualViewport;
  private tallest = sizeOf(this.viewport);

  /** Whether it covers or squeezes the page. */
  readonly isShown$: Observable<boolean> = this.viewport
    ? fromEvent(this.viewport, 'resize').pipe(
        map(() => this.isSqueezed(sizeOf(this.viewport))),
        distinctUntilChanged(),
      )
    : EMPTY;

  /** No bar of a browser takes a quarter of the height; turning the device changes the width too. */
  private isSqueezed(size: Size): boolean {
    if (size.width !== this.tallest.width || size.height > this.tallest.height) this.tallest = size;
    return size.height < this.tallest.height * 0.75;
  }
}

interface Size {
  width: number;
  height: number;
}

/** Without the user's own zoom, which shows less of the page but leaves the screen as it is. */
function sizeOf(viewport: VisualViewport | null): Size {
  const { width, height, scale } = viewport ?? { width: 0, height: 0, scale: 1 };
  return { width: Math.round(width * scale), height: height * scale };
}

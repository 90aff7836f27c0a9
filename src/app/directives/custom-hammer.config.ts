import { DOCUMENT, inject, Injectable } from '@angular/core';
import { EventManagerPlugin } from '@angular/platform-browser';

export interface Swipe {
  direction: 'left' | 'right' | 'up' | 'down';
  deltaX: number;
  deltaY: number;
}

declare global {
  /** By this, templates know what `$event` is. */
  interface HTMLElementEventMap {
    swipe: Swipe;
  }
}

/** A finger that is slower, in pixels a millisecond, drags or scrolls. */
const SLOWEST = 0.3;
const SHORTEST = 30;

/**
 * Gives every template `(swipe)`, in all four directions. It watches the finger without holding it: the browser
 * goes on scrolling and zooming, which pointer events would not outlive.
 */
@Injectable()
export class CustomHammerConfig extends EventManagerPlugin {
  constructor() {
    super(inject(DOCUMENT));
  }

  override supports(eventName: string): boolean {
    return eventName === 'swipe';
  }

  override addEventListener(
    element: HTMLElement,
    _name: string,
    handler: (swipe: Swipe) => void,
  ): () => void {
    let start: { x: number; y: number; at: number } | undefined;
    const down = ({ touches, timeStamp }: TouchEvent) => {
      // A second finger zooms.
      start = touches.length > 1 ? undefined : { ...placeOf(touches[0]), at: timeStamp };
    };
    const up = ({ changedTouches, timeStamp }: TouchEvent) => {
      if (!start) return;
      const end = placeOf(changedTouches[0]);
      const [deltaX, deltaY] = [end.x - start.x, end.y - start.y];
      const way = Math.max(Math.abs(deltaX), Math.abs(deltaY));
      const isSwipe = way >= SHORTEST && way >= SLOWEST * (timeStamp - start.at);
      start = undefined;
      if (isSwipe) handler({ direction: directionOf(deltaX, deltaY), deltaX, deltaY });
    };
    element.addEventListener('touchstart', down, { passive: true });
    element.addEventListener('touchend', up, { passive: true });
    return () => {
      element.removeEventListener('touchstart', down);
      element.removeEventListener('touchend', up);
    };
  }
}

const placeOf = ({ clientX, clientY }: Touch) => ({ x: clientX, y: clientY });

function directionOf(x: number, y: number): Swipe['direction'] {
  if (Math.abs(x) > Math.abs(y)) return x < 0 ? 'left' : 'right';
  return y < 0 ? 'up' : 'down';
}

import { TAP_SLACK } from './taps';

export interface Pan {
  /** The finger's way since it came down. */
  deltaX: number;
  deltaY: number;
  /** Where the finger is, in the window. */
  center: { x: number; y: number };
  event: PointerEvent;
}

export interface PanHandlers {
  /** The first move that counts; `false` leaves the gesture to others. */
  start?(pan: Pan): boolean | void;
  move(pan: Pan): void;
  /** `cancelled` when the browser took the gesture over, for scrolling or a system swipe. */
  end(pan: Pan, cancelled: boolean): void;
}

/**
 * Tells a drag with finger, pen or mouse from a tap and, on the axis "x", from scrolling up and down, which
 * stays the browser's. The click that ends a drag is swallowed. Returns the function that stops listening.
 */
export function listenForPans(element: HTMLElement, axis: 'x' | 'all', handlers: PanHandlers): () => void {
  let start: PointerEvent | undefined;
  let panning = false;
  element.style.touchAction = axis === 'x' ? 'pan-y' : 'none';

  const panOf = (event: PointerEvent, from: PointerEvent): Pan => ({
    deltaX: event.clientX - from.clientX,
    deltaY: event.clientY - from.clientY,
    center: { x: event.clientX, y: event.clientY },
    event,
  });

  const down = (event: PointerEvent) => {
    if (!event.isPrimary || event.button > 0) return;
    start = event;
    panning = false;
  };

  const move = (event: PointerEvent) => {
    if (!start || event.pointerId !== start.pointerId) return;
    const pan = panOf(event, start);
    if (!panning) {
      const [along, across] = [Math.abs(pan.deltaX), Math.abs(pan.deltaY)];
      if (Math.max(along, across) <= TAP_SLACK) return;
      if ((axis === 'x' && across > along) || handlers.start?.(pan) === false) {
        start = undefined;
        return;
      }
      panning = true;
      // From here on the drag is ours, wherever the finger goes.
      element.setPointerCapture?.(event.pointerId);
    }
    handlers.move(pan);
  };

  const finish = (event: PointerEvent) => {
    if (!start || event.pointerId !== start.pointerId) return;
    const pan = panOf(event, start);
    start = undefined;
    if (!panning) return;
    handlers.end(pan, event.type === 'pointercancel');
    // A mouse's drag ends with a click at once, a finger's with none: the next click may be a real one.
    setTimeout(() => (panning = false));
  };

  const click = (event: Event) => {
    if (!panning) return;
    panning = false;
    event.preventDefault();
    event.stopPropagation();
  };

  // A link or a picture would otherwise be dragged away by the browser itself.
  const drag = (event: Event) => event.preventDefault();

  const listeners = [
    ['pointerdown', down],
    ['pointermove', move],
    ['pointerup', finish],
    ['pointercancel', finish],
    ['dragstart', drag],
  ] as [string, EventListener][];
  listeners.forEach(([type, listener]) => element.addEventListener(type, listener));
  element.addEventListener('click', click, true);
  return () => {
    listeners.forEach(([type, listener]) => element.removeEventListener(type, listener));
    element.removeEventListener('click', click, true);
  };
}

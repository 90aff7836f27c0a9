/** How far a finger may stray between touching and lifting and still mean a tap. */
export const TAP_SLACK = 10;
/** Milliseconds between two taps that were meant as one. */
const TWICE = 300;

/** The second of two quick taps on one spot. Of fingers, not every browser counts the taps in `detail`. */
export function isSecondTap(tap: MouseEvent, former?: MouseEvent): boolean {
  if (tap.detail > 1 || !former) return tap.detail > 1;
  const way = Math.hypot(tap.clientX - former.clientX, tap.clientY - former.clientY);
  const isFinger = (tap as PointerEvent).pointerType === 'touch';
  return isFinger && tap.timeStamp - former.timeStamp < TWICE && way <= 2 * TAP_SLACK;
}

/**
 * Tells of taps: clicks that began where they ended. What a script or a key "clicks" is no tap, and neither is
 * the click that follows a drag. Returns the function that stops listening.
 *
 * The tap is told with its click, not when the finger lifts: whatever it closes is then still there to take the
 * click, which would otherwise land on the thing below.
 */
export function listenForTaps(target: Node, onTap: (tap: MouseEvent) => void): () => void {
  let start: PointerEvent | undefined;
  const down = (event: Event) => (start = event as PointerEvent);
  const click = (event: Event) => {
    const end = event as MouseEvent;
    const from = start;
    start = undefined;
    if (from && Math.hypot(end.clientX - from.clientX, end.clientY - from.clientY) <= TAP_SLACK) onTap(end);
  };
  // Capturing, so that a control which keeps its click to itself counts too.
  target.addEventListener('pointerdown', down, true);
  target.addEventListener('click', click, true);
  return () => {
    target.removeEventListener('pointerdown', down, true);
    target.removeEventListener('click', click, true);
  };
}

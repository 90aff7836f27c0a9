import { PointerQuarter, PointerSide } from '#app/util/enums/layout';

interface Tap {
  clientX: number;
}

/** Half of the window that was tapped; the middle belongs to the left. */
export function getPointerSide(event?: Tap | null): PointerSide | undefined {
  if (!event) return undefined;
  return event.clientX > windowWidth() / 2 ? PointerSide.Right : PointerSide.Left;
}

/** Quarter of the window that was tapped; a border belongs to the right of it. */
export function getPointerQuarter(event?: Tap | null): PointerQuarter | undefined {
  if (!event) return undefined;
  const quarter = Math.floor((event.clientX / windowWidth()) * 4);
  return Math.min(Math.max(quarter, PointerQuarter.First), PointerQuarter.Fourth) as PointerQuarter;
}

/** Scrolls to an element as soon as it is there. The caller stops the timer if it may never come. */
export function scroll2Div(id: string | number): ReturnType<typeof setInterval> {
  const timer = setInterval(() => {
    const element = document.getElementById(String(id));
    if (!element) return;
    clearInterval(timer);
    element.scrollIntoView(true);
  });
  return timer;
}

const scrolls = new WeakMap<HTMLElement, number>();

/** Moves an element's content sideways, slowing down towards the end. A new movement replaces the one under way. */
export function scrollHorizontal(element: HTMLElement, target: number, duration: number): void {
  const [from, start] = [element.scrollLeft, performance.now()];
  cancelAnimationFrame(scrolls.get(element) ?? 0);
  const step = (now: number) => {
    const done = Math.min(1, Math.max(0, (now - start) / duration));
    element.scrollLeft = from + (target - from) * (1 - (1 - done) ** 3);
    if (done < 1) scrolls.set(element, requestAnimationFrame(step));
  };
  scrolls.set(element, requestAnimationFrame(step));
}

function windowWidth(): number {
  return window.innerWidth || document.documentElement.clientWidth;
}

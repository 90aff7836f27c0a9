/** Columns come and go this many at a time: the finger moves on over several before there is work again. */
const STEP = 4;

/** Columns of a strip from `first` up to but without `end`. */
export interface ColumnWindow {
  first: number;
  end: number;
}

/** What is drawn of a strip that shows `width` pixels from `left` on: the columns in sight, and a step on each side. */
export function columnWindow(left: number, width: number, columnWidth: number, count: number): ColumnWindow {
  const steps = (pixels: number) => pixels / columnWidth / STEP;
  return {
    first: Math.max(0, (Math.floor(steps(left)) - 1) * STEP),
    end: Math.min(count, (Math.ceil(steps(left + width)) + 1) * STEP),
  };
}

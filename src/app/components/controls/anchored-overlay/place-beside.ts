export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

export type Size = Pick<Box, 'width' | 'height'>;

/** Where a popover goes and where its pointer sits: `left` from the popover's edge, on top of it or below. */
export interface Placement {
  position: { left: number; top: number };
  pointerPos: { left: number; isTop: boolean };
}

/** The pointer is this wide and stays clear of the round corners. */
export const POINTER = 12;
const CORNER = 10;
/** The least distance from the edges of the window. */
export const MARGIN = 5;

/**
 * Puts a popover below its anchor or, where that does not fit and above does better, above it; the other way round for
 * one that goes above. One that has to cover the anchor has nothing to point at.
 */
export function placeBeside(
  anchor: Box,
  popover: Size,
  area: Omit<Box, 'top'>,
  goesAbove = false,
): Pick<Placement, 'position'> & Partial<Placement> {
  const gap = POINTER / 2;
  const middle = anchor.left + anchor.width / 2;
  const left = clamp(
    middle - popover.width / 2,
    area.left + MARGIN,
    area.left + area.width - MARGIN - popover.width,
  );
  const below = anchor.top + anchor.height + gap;
  const above = anchor.top - gap - popover.height;
  const roomBelow = area.height - MARGIN - below - popover.height;
  const roomAbove = above - MARGIN;
  const isTop = goesAbove ? roomAbove < 0 && roomBelow > roomAbove : roomBelow >= 0 || roomBelow >= roomAbove;
  const beside = isTop ? below : above;
  const top = clamp(beside, MARGIN, area.height - MARGIN - popover.height);
  if (top !== beside) return { position: { left, top } };
  const pointer = clamp(middle - left - POINTER / 2, CORNER, popover.width - POINTER - CORNER);
  return { position: { left, top }, pointerPos: { left: pointer, isTop } };
}

/** The lower bound wins where nothing fits, so that the beginning stays in sight. */
function clamp(value: number, least: number, most: number): number {
  return Math.max(least, Math.min(value, most));
}

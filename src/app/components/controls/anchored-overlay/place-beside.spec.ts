/*
 * Checks the numbers that placeBeside gives for a popover of 200 by 160, first on an upright area,
 * then on one that starts 47 pixels in, and last for a popover larger than the area.
 */
import { expect, it } from 'vitest';
import { placeBeside } from './place-beside';

const phone = { left: 0, width: 390, height: 844 };
const popover = { width: 200, height: 160 };

it.each([
  ['below the middle of its anchor', [150, 300], { left: 75, top: 356 }, { left: 94, isTop: true }],
  ['above where there is no room below', [150, 780], { left: 75, top: 614 }, { left: 94, isTop: false }],
  [
    'inside the left edge, with the pointer at the anchor',
    [0, 300],
    { left: 5, top: 356 },
    { left: 14, isTop: true },
  ],
  ['inside the right edge', [340, 300], { left: 185, top: 356 }, { left: 174, isTop: true }],
])('goes %s', (_, [left, top], position, pointerPos) => {
  // Anchored at 150, 300, the middle is 175, so left is 175 - 100 = 75, top 300 + 50 + 6 = 356 and
  // the pointer 175 - 75 - 6 = 94.
  const anchor = { left: left!, top: top!, width: 50, height: 50 };
  expect(placeBeside(anchor, popover, phone)).toEqual({ position, pointerPos });
});

it.each([
  ['left', 60, 52],
  ['right', 740, 592],
])('keeps clear of the camera of a phone on its side, on the %s', (_, left, expected) => {
  // Left stays between 47 + 5 = 52 and 47 + 750 - 5 - 200 = 592.
  const area = { left: 47, width: 750, height: 390 };
  const placed = placeBeside({ left, top: 10, width: 50, height: 50 }, popover, area);
  expect(placed.position.left).toBe(expected);
});

it('shows its beginning, and points at nothing, where it fits neither below nor above', () => {
  const anchor = { left: 100, top: 100, width: 50, height: 50 };
  const placed = placeBeside(anchor, { width: 500, height: 900 }, phone);
  expect(placed).toEqual({ position: { left: 5, top: 5 } });
});

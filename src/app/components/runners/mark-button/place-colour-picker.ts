import { type Placement } from '#app/components/controls/anchored-overlay/place-beside';

const PICKER = { width: 164, height: 162 };
const POINTER = 12;
const EDGE = 5;
/** The marker's width as a part of the window's. */
const MARKER = { phone: 0.04347826, tablet: 0.0335 };

/** Puts the colour picker below a marker, or over it where the window ends. */
export function placePicker(
  marker: { top: number; left: number },
  window: { width: number; height: number },
  isMobile: boolean,
): Placement {
  const width = window.width * (isMobile ? MARKER.phone : MARKER.tablet);
  const middle = marker.left + width / 2;
  const left = Math.max(EDGE, Math.min(middle - PICKER.width / 2, window.width - PICKER.width - EDGE));
  const below = marker.top + width;
  const isTop = below + PICKER.height <= window.height - EDGE;
  return {
    position: { left, top: isTop ? below : below - PICKER.height },
    pointerPos: { left: middle - POINTER / 2 - left, isTop },
  };
}

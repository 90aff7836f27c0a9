export interface PopoverPlace {
  /** Pixels within the app's area. */
  position: { top: number; left: number };
  pointerPos: {
    /** The popover stands above the tapped point. */
    isTop: boolean;
    /** It lies to the left of the point. */
    isLeft: boolean;
    isCenter: boolean;
    isSmallPopover: boolean;
    isArrowAtTop: boolean;
    /** How far the arrow stands from the popover's left edge. */
    x: number;
  };
}

const EDGE = 8;
const ARROW = 12;
const SIZES = {
  small: { width: 200, height: 64 },
  phone: { width: 280, height: 150 },
  tablet: { width: 340, height: 150 },
};

/** Puts the favourite popover of a runner beside the tapped point: below it, or above where room is short. */
export function oddsHotTrendFavDetailPositioning(
  event: { clientX: number; clientY: number },
  appHeight: number,
  appWidth: number,
  isMobile: boolean,
  isSmall = false,
): PopoverPlace {
  const { width, height } = SIZES[isSmall ? 'small' : isMobile ? 'phone' : 'tablet'];
  const { clientX: x, clientY: y } = event;
  const isTop = y + ARROW + height > appHeight;
  const centred = x - width / 2;
  const left = Math.max(EDGE, Math.min(centred, appWidth - width - EDGE));
  return {
    position: { top: Math.max(EDGE, isTop ? y - ARROW - height : y + ARROW), left },
    pointerPos: {
      isTop,
      isLeft: left < centred,
      isCenter: left === centred,
      isSmallPopover: isSmall,
      isArrowAtTop: !isTop,
      x: Math.max(ARROW, Math.min(x - left, width - ARROW)),
    },
  };
}

import {
  DEFAULT_SET_LARGE_TEXT_ZOOM,
  DEFAULT_SET_SMALL_TEXT_ZOOM,
  DEFAULT_SET_STANDARD_TEXT_ZOOM,
} from '#app/util/constants/display';
import { listed, numbered, type CodeOf } from './enum';

/** Screen widths, in pixels, at which layouts change. */
export const ScreenBreakpoint = numbered({
  Screen500: 500,
  Screen600: 600,
  Screen720: 720,
  Screen860: 860,
  Screen956: 956,
  Screen1020: 1020,
  Screen1276: 1276,
});
export type ScreenBreakpoint = CodeOf<typeof ScreenBreakpoint>;

export const VIEW_PORT = listed(
  'MOBILE',
  'TABLET',
  'TABLET1100',
  'TABLET1150',
  'SCREEN1200',
  'SCREEN1250',
  'SCREEN',
);
export type VIEW_PORT = CodeOf<typeof VIEW_PORT>;

/** Scale of the page for each text size. */
export const ViewPortScale = { Small: 0.9, Medium: 1, Large: 1.15 } as const;
export type ViewPortScale = (typeof ViewPortScale)[keyof typeof ViewPortScale];

/** Text sizes to choose from, in percent. The second is the standard one. */
export const DisplayTextSizeData = [
  { Value: DEFAULT_SET_SMALL_TEXT_ZOOM, Display: 'textSizeSmall' },
  { Value: DEFAULT_SET_STANDARD_TEXT_ZOOM, Display: 'textSizeStandard' },
  { Value: DEFAULT_SET_LARGE_TEXT_ZOOM, Display: 'textSizeLarge' },
] as const;

/** Footer buttons that the user can switch off. `Key` names the flag in what is stored. */
export const FooterShortcutButtonData = [
  { Key: 'IsDisplayRaceCardStatBtn', Icon: 'ico-stat.svg', Display: 'shortcutRaceCardStat' },
  { Key: 'IsDisplayRaceCardSwitchRaceBtn', Icon: 'ico-switch-race.svg', Display: 'shortcutSwitchRace' },
  { Key: 'IsDisplayHorseDetailsHomeBtn', Icon: 'ico-home.svg', Display: 'shortcutHome' },
  { Key: 'IsDisplayHorseDetailsSwitchHorse', Icon: 'ico-switch-horse.svg', Display: 'shortcutSwitchHorse' },
  { Key: 'IsDisplayHorseDetailsTrackwork', Icon: 'ico-trackwork.svg', Display: 'shortcutTrackwork' },
] as const;
export type FooterShortcutKey = (typeof FooterShortcutButtonData)[number]['Key'];

/** As the screen reports them. */
export const ScreenOrientationType = {
  Portrait: 'portrait-primary',
  PortraitSecondary: 'portrait-secondary',
  Landscape: 'landscape-primary',
  LandscapeSecondary: 'landscape-secondary',
} as const;
export type ScreenOrientationType = (typeof ScreenOrientationType)[keyof typeof ScreenOrientationType];

/** Half and quarter of the window that was tapped. */
export const PointerSide = listed('Left', 'Right');
export type PointerSide = CodeOf<typeof PointerSide>;
export const PointerQuarter = listed('First', 'Second', 'Third', 'Fourth');
export type PointerQuarter = CodeOf<typeof PointerQuarter>;

export const ArrowKeys = listed('Left', 'Right');
export type ArrowKeys = CodeOf<typeof ArrowKeys>;

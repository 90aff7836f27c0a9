/** Separators between running positions. They do not collapse, also where they go in as markup. */
export const SPACE = '\u00a0';
export const DOUBLE_SPACE = '\u00a0\u00a0';

/** Stands in a list of leading horses for the horse being viewed. */
export const CHAR_TRIANGLE = '&#9650;';

/** No odds: larger than any real ones. */
export const DEFAULT_ODDS_VALUE = 99_999_999;

// Text sizes in percent.
export const DEFAULT_SET_SMALL_TEXT_ZOOM = 90;
export const DEFAULT_SET_STANDARD_TEXT_ZOOM = 100;
export const DEFAULT_SET_LARGE_TEXT_ZOOM = 115;

/** Shows the window's width on the statistics page, for work on its layout. */
export const VIEW_PORT_INDICATOR = false;

/** Up to this screen width a notice shows the small one of its two pictures. */
export const LARGE_PROMOION_BANNER_BREAKPOINT = 768;

// Loading overlays without a command. Command codes are positive.
export const LOADING_GRID_MENU = -1;
export const LOADING_ENTRY_CARD = -2;
export const CHANGING_ENTRY_CARD = -3;

// Priority marks beside a horse's name.
export const ICO_AT = 'assets/imgs/ico-change-jockey.svg';
export const ICO_STAR_SVG = 'assets/imgs/ico-star.svg';
export const ICO_PLUS = 'assets/imgs/ico-plus.svg';
export const ICO_BOX2_SVG = 'assets/imgs/ico-box-2.svg';
export const ICO_BOX3_SVG = 'assets/imgs/ico-box-3.svg';
export const ICO_BOX4_SVG = 'assets/imgs/ico-box-4.svg';
export const ICO_ARROW_UP = 'assets/imgs/ico-arrow-up.svg';
export const ICO_ARROW_DOWN = 'assets/imgs/ico-arrow-down.svg';
export const ICO_EXTENSION = 'assets/imgs/ico-extension.svg';
export const ICO_REPLACEH = 'assets/imgs/ico-replaceh.svg';
export const ICO_BONUS = 'assets/imgs/ico-bonus.svg';

/** Medals by finishing place, the winner's first. */
export const raceMedalImages: readonly string[] = [1, 2, 3, 4].map(
  (place) => `./assets/imgs/ico-medals-${place}.svg`,
);
export const raceSmallMedalImages: readonly string[] = [1, 2, 3, 4].map(
  (place) => `./assets/imgs/ico-medals-small-${place}.svg`,
);

// Elements that are looked up by their id.
export const APPID_MAIN_HEADER_RACES = 'main-header-races';
export const APPID_MAIN_HEADER_HORSES = 'main-header-horses';
export const APPID_MAIN_HEADER_ODDS = 'main-header-odds';
export const APPID_MAIN_HEADER_JT = 'main-header-jt';
export const APPID_MAIN_HEADER_TIPS = 'main-header-tips';
export const APPID_MAIN_HEADER_MENU = 'main-header-menu';
export const APPID_LEFTSIDE_USERICON = 'leftside-usericon';
export const APPID_LEFTSIDE_MENU_ENTRYCARD = 'leftside-menu-entrycard';
export const APPID_LEFTSIDE_MENU_STICKER = 'leftside-menu-sticker';
export const APPID_CHANCETABLE_ALL = 'chancetable-all';

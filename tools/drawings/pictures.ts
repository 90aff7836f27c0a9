/*
 * Builds one table from file path to SVG text while the module loads; main.ts writes it to disk.
 * Each function below covers one group of screens and returns a part of the table, made with the
 * shared shapes and the theme's colours. Most groups use short names, which underImgs() turns into
 * paths, while navigation, medals, tips and profits bring full paths and are spread in beside it.
 * Where two parts hold the same path, the later spread wins without a warning, so names must be
 * unique across groups.
 */
import { type Glyph } from './glyphs';
import { medal, recommendations, smallMedal, tickbox, toggle } from './marks';
import { colours, favourites, type Colour } from './palette';
import { appIcon, face, payArrow } from './portraits';
import { ringed } from './stickers/steps';
import { bold, icon, onDisc, onSquare, painted, svg, tile } from './shapes';

/** Every drawing by its place under src/assets. Screens know these names; the drawings behind them are ours to change. */
export const pictures: Record<string, string> = {
  'img/icon.svg': appIcon(),
  ...navigation(),
  ...underImgs({
    ...grades(),
    ...favouriteMarks(),
    ...priorityMarks(),
    ...odds(),
    ...controls(),
    ...raceCard(),
    ...media(),
    ...stickers(),
    ...notes(),
    ...records(),
    ...finesse(),
  }),
  ...Object.fromEntries(
    [1, 2, 3, 4].flatMap((place) => [
      [`img/horse/icon-medals-${place}.svg`, medal(place)],
      [`img/horse/icon-medals-${place}-off.svg`, medal(place, true)],
    ]),
  ),
  ...tips(),
  ...profits(),
};

/**
 * Each section lists just the inks that it gets a file for; a further ink here means a further
 * file.
 */
function navigation() {
  const sections: [string, Glyph, Colour[]][] = [
    ['home', 'raceCard', ['white', 'blue']],
    ['horse-detail', 'horse', ['white', 'blue', 'orange']],
    ['odds-trend', 'odds', ['white', 'blue']],
    ['tips', 'tips', ['white', 'blue']],
    ['jockey-n-trainer', 'jockey', ['white', 'blue']],
    ['stat', 'stats', ['white', 'blue']],
    ['broadcast', 'broadcast', ['white', 'blue', 'yellow']],
  ];
  // Only the home section carries a suffix: its white icon is
  // `img/nav_icon/ico-home-white-mobile.svg`, while that of the odds is
  // `img/nav_icon/ico-odds-trend-white.svg`.
  const files = sections.flatMap(([name, glyph, inks]) =>
    inks.map((ink) => [
      `img/nav_icon/ico-${name}-${ink}${name === 'home' ? '-mobile' : ''}.svg`,
      icon(glyph, ink),
    ]),
  );
  // The inner arrays are typed as plain lists and not as pairs, so the type of the result has to
  // be stated.
  return Object.fromEntries(files) as Record<string, string>;
}

function grades() {
  // Red would pass for hot odds.
  const best = tile('A', { ground: 'gold', ink: 'black' });
  // These three leave the ink to tile(), whereas A sets black itself.
  const ground: Record<string, Colour> = { B: 'brand', C: 'blue', D: 'grey' };
  const files = Object.entries(ground).map(([letter, colour]) => [
    `grade-${letter}`,
    tile(letter, { ground: colour }),
  ]);
  // A is the one grade with a second name, and both names share one drawing.
  return { ...Object.fromEntries(files), 'grade-A': best, 'grade-A_small': best };
}

/** A favourite is a heart in its colour, a hidden horse a crossed-out eye, on every screen. Pink goes by "red" in file names. */
function favouriteMarks() {
  const files = Object.entries(favourites).flatMap(([name, fill]) => {
    // painted() takes a colour value and not a name from `colours`. That matters here, because
    // names such as `green` exist in both tables and the favourite's green comes from a token of
    // its own.
    const heart = painted('heart', fill);
    // The replacement holds for the first two names only. Pink gives `ico-fav-s-red` and
    // `fav_small_icon_red`, but `stat/header-fav-pink`.
    const file = name === 'pink' ? 'red' : name;
    return [
      [`ico-fav-s-${file}`, heart],
      [`fav_small_icon_${file}`, heart],
      [`stat/header-fav-${name}`, heart],
    ];
  });
  // The fixed names use icon(), which takes a colour by its name in `colours`. `ico-heart-red` is
  // thus drawn in the theme's red and is not the pink favourite, whose file is `ico-fav-s-red`.
  return {
    ...Object.fromEntries(files),
    fav_small_icon_grey: icon('eyeOff', 'grey'),
    'ico-fav-s-hide-black2': icon('eyeOff', 'black'),
    'stat/header-fav-hide': icon('eyeOff', 'white'),
    'ico-heart-red': icon('heart', 'red'),
    'ico-eye-red': icon('eyeOff', 'red'),
    'ico-eye-grey': icon('eyeOff', 'grey'),
    'ico-Add_bookmark': icon('heart', 'red'),
    'ico-Hide': icon('eyeOff', 'black'),
    'ico-Unlock': icon('close', 'black'),
  };
}

/** Ten pixels high beside a horse's name, so each is one solid sign. The endings tell the ground they stand on. */
function priorityMarks() {
  // The key is the end of the file name, and the empty one stands for the plain name. `-full` and
  // `-fullred` give equal drawings under two names.
  const inks: Record<string, Colour> = {
    '': 'blue',
    '-full': 'red',
    '-fullred': 'red',
    '-gen': 'green',
    '-hide': 'grey',
    '-white': 'white',
  };
  // Every sign is drawn in every ink, 11 signs by 6 endings, so a new sign adds six files and a
  // new ending eleven. `box-2` with `-hide` becomes `ico-box-2-hide`, a white 2 on grey.
  return Object.fromEntries(
    Object.entries(inks).flatMap(([ending, ink]) => {
      // The figure is white on every ground but white, where it would vanish and turns black.
      const box = (figure: string) => tile(figure, { ground: ink, ink: ink === 'white' ? 'black' : 'white' });
      return Object.entries({
        'change-jockey': bold('swap', ink),
        star: icon('star', ink),
        plus: bold('plus', ink),
        'box-2': box('2'),
        'box-3': box('3'),
        'box-4': box('4'),
        'arrow-up': bold('arrowUp', ink),
        'arrow-down': bold('arrowDown', ink),
        extension: box('E'),
        replaceh: box('R'),
        bonus: bold('dollar', ink),
      }).map(([name, drawing]) => [`ico-${name}${ending}`, drawing]);
    }),
  ) as Record<string, string>;
}

function odds() {
  const up = (ink: Colour) => icon('triangleUp', ink);
  const down = (ink: Colour) => icon('triangleDown', ink);
  // The path runs along the top and down the right side, so it fills the upper right half of the
  // square.
  const corner = (ink: Colour) => svg(`<path d="M0 0h24v24Z" fill="${colours[ink]}"/>`);
  // Without an edge of its own the square is outlined in its ground colour and looks plain. The
  // stroke is centred on the outline, so the square reaches from 1 to 23 and stays inside a field
  // of 24.
  const level = (ground: Colour, edge = ground) =>
    svg(
      `<rect x="2" y="2" width="20" height="20" rx="5" fill="${colours[ground]}" stroke="${colours[edge]}" stroke-width="2"/>`,
    );
  // The marks of recommendations() come first, 24 of them: two pools, four levels and three
  // variants each. The blank pictures hold nothing but a width, which keeps a place free in a row.
  // Several names share a drawing, such as `odds_down_arrow` and `odds_down_arrow_black`; a change
  // to one of them does not reach the other.
  return {
    ...Object.fromEntries(recommendations()),
    'blank-short': svg(''),
    'blank-long': svg('', 50),
    odds_up_arrow: up('black'),
    odds_up_arrow_red: up('red'),
    odds_up_arrow_purple: up('purple'),
    odds_down_arrow: down('black'),
    odds_down_arrow_black: down('black'),
    odds_down_arrow_green: down('green'),
    odds_down_arrow_red: down('red'),
    corner_triangle_light: corner('light'),
    corner_triangle_dark: corner('grey'),
    corner_triangle_red: corner('red'),
    hot_trend_strike_line: svg(`<path d="M0 12h48" stroke="${colours.grey}" stroke-width="2"/>`, 48),
    'overseas-legend-best': level('green'),
    'overseas-legend-good': level('tint', 'green'),
    'overseas-legend-average': level('white', 'grey'),
    'overseas-legend-bad': level('light', 'grey'),
    show_winplace_small: icon('dot', 'grey'),
    'ico-latest-blue': icon('notYet', 'blue'),
    'ico-latest-white': icon('notYet', 'white'),
    'ico-tracking-blue': icon('odds', 'blue'),
    'ico-tracking-white': icon('odds', 'white'),
    'ico-reload-blue': icon('reload', 'blue'),
    'ico-reload-red': icon('reload', 'red'),
    'ico-list-view-blue': icon('list', 'blue'),
    'ico-list-view-white': icon('list', 'white'),
    'ico-thumb-view-blue': icon('thumbs', 'blue'),
    'ico-thumb-view-white': icon('thumbs', 'white'),
    'ico-not-publish': icon('notYet', 'grey'),
    no_odds: icon('notYet', 'grey'),
  };
}

function controls() {
  // State is told by colour or by the mark: the calendar's disc is brand when shown and grey when
  // hidden, and `ico-tickbox-non` is drawn without a tick because its third argument is left out.
  // `ico-sort-down-line` has the fill `none` and a white outline, the counterpart of the solid
  // `ico-sort-down-white`.
  return {
    'ico-back': icon('back', 'white'),
    'ico-next': icon('next', 'white'),
    'ico-close': icon('close', 'black'),
    'ico-arrow-down-black': bold('down', 'black'),
    'ico-arrow-down-blue': bold('down', 'blue'),
    'ico-arrow_down-white': bold('down', 'white'),
    'ico-dropdown-arrow-white': bold('down', 'white'),
    arrowDown: bold('down', 'black'),
    leftArrow: icon('back', 'black'),
    rightArrow: icon('next', 'black'),
    whiteLeftArrow: icon('back', 'white'),
    whiteRightArrow: icon('next', 'white'),
    blue_right_arrow: icon('next', 'blue'),
    'next-grey': icon('next', 'grey'),
    slides_arrow_left: onDisc('back', 'black'),
    slides_arrow_right: onDisc('next', 'black'),
    doubleArrowDown: icon('doubleDown', 'blue'),
    doubleArrowUp: icon('doubleUp', 'blue'),
    'ico-stat-arrow-down': bold('down', 'blue'),
    'ico-stat-arrow-up': bold('up', 'blue'),
    'ico-stat-double-arrow-down': icon('doubleDown', 'blue'),
    'ico-stat-double-arrow-up': icon('doubleUp', 'blue'),
    'ico-sort-down-white': icon('triangleDown', 'white'),
    'ico-sort-down-line': painted('triangleDown', 'none', 'white'),
    'ico-tickbox': tickbox('brand', 'brand', 'white'),
    'ico-tickbox-non': tickbox('white', 'grey'),
    'ico-tickbox-grey': tickbox('light', 'light', 'grey'),
    'ico-toggle-on': toggle(true, 'brand'),
    'ico-toggle-on-red': toggle(true, 'red'),
    'ico-toggle-off': toggle(false, 'grey'),
    'ico-information': icon('info', 'blue'),
    'ico-question-mark': icon('question', 'blue'),
    'ico-spinner': icon('spinner', 'brand'),
    'ico-link': icon('link', 'blue'),
    'ico-form-blue': icon('form', 'blue'),
    'ico-form-blue-rs': icon('form', 'blue'),
    'ico-sticker-blue': icon('sticker', 'blue'),
    'ico-sticker-blue-rs': icon('sticker', 'blue'),
    'ico-chance-blue': icon('table', 'blue'),
    'ico-contact-blue': icon('letter', 'blue'),
    'ico-load-new-race-card': icon('reload', 'orange'),
    'ico-stat': icon('stats', 'blue'),
    'ico-switch-race': icon('swap', 'blue'),
    'ico-home': icon('home', 'blue'),
    'ico-switch-horse': icon('horse', 'blue'),
    'ico-trackwork': icon('stopwatch', 'blue'),
    'ico-fab-bordered-home-white': onDisc('home', 'brand'),
    'ico-bordered-back-to-top': onDisc('up', 'brand'),
    'ico-bordered-filter': onDisc('filter', 'brand'),
    'ico-bordered-calendar-shown': onDisc('calendar', 'brand'),
    'ico-bordered-calendar-hidden': onDisc('calendar', 'grey'),
    'ico-no-data': icon('empty', 'grey'),
  };
}

function raceCard() {
  // The ending stands in each row because the names do not agree: `filterOdds_blue` has an
  // underscore, `filterFav-blue` a hyphen. The white drawing goes by the bare name.
  const orders: [string, string, Glyph][] = [
    ['filterResult', '_blue', 'flag'],
    ['filterDraw', '_blue', 'gate'],
    ['filterOdds', '_blue', 'dollar'],
    ['filterFav', '-blue', 'heart'],
    ['filterHorseNum', '-blue', 'number'],
    ['filterAITips', '_blue', 'sparkle'],
  ];
  // Medals 1 to 4 are drawn here once more, as `imgs/ico-medals-1.svg` and so on, beside the equal
  // ones under `img/horse`. The versions for users who do not take part exist only there.
  return {
    ...Object.fromEntries(
      orders.flatMap(([name, ending, glyph]) => [
        [name, icon(glyph, 'white')],
        [name + ending, icon(glyph, 'blue')],
      ]),
    ),
    'course-sha-tin': onSquare('shaTin', 'green'),
    'course-happy-valley': onSquare('happyValley', 'purple'),
    'course-conghua': onSquare('conghua', 'blue'),
    'tipster-cap-gold': painted('crown', colours.gold),
    'tipster-cap-silver': painted('crown', colours.silver),
    'tipster-cap-bronze': painted('crown', colours.bronze),
    cup_round_Icon: painted('trophy', colours.gold),
    cup_round_Icon_white: icon('trophy', 'white'),
    'speed-article-icon': icon('speed', 'blue'),
    'speedArticleModalClose-green': onDisc('close', 'green'),
    'speedArticleModalClose-brown': onDisc('close', 'brown'),
    'greay-race-colour': painted('silks', colours.light, 'grey'),
    'ico-ellipse-red': icon('dot', 'red'),
    'ico-ellipse-grey': icon('dot', 'grey'),
    'ico-ellipse-white': icon('dot', 'white'),
    ...Object.fromEntries(
      [1, 2, 3, 4].flatMap((place) => [
        [`ico-medals-${place}`, medal(place)],
        [`ico-medals-small-${place}`, smallMedal(place)],
      ]),
    ),
  };
}

function media() {
  // The play buttons all use one glyph and differ in ink alone, so a change to `playRound` alters
  // every one of them, the green one in tips() included.
  return {
    'ico-image': icon('image', 'blue'),
    'ico-image-white': icon('image', 'white'),
    'ico-video': icon('video', 'blue'),
    'ico-video-white': icon('video', 'white'),
    'ico-video-play-white': icon('playRound', 'white'),
    'ico-playreplay-white': icon('playRound', 'white'),
    'ico-play-simple-black': icon('playRound', 'black'),
    'ico-play-simple-purple': icon('playRound', 'purple'),
    'ico-profile-blue-play-btn': icon('playRound', 'blue'),
  };
}

function stickers() {
  // The digits are strings, as they serve both as a part of the file name and as the figure to
  // draw.
  return {
    wechat_search_btn: onDisc('search', 'green'),
    ...Object.fromEntries(
      ['1', '2', '3'].map((number) => [`wechat_step_${number}_number`, ringed(number, colours.brand, 1.4)]),
    ),
  };
}

function notes() {
  // The tick is white unless told otherwise; yellow is the one ground here that asks for black.
  const tag = (ground: Colour, tick: Colour = 'white') => onDisc('tick', ground, tick);
  return {
    'ico-note-open': icon('note', 'blue'),
    'ico-note-open-white': icon('note', 'white'),
    'ico-has-notes': icon('note', 'orange'),
    'ico-bell-disabled': icon('bellOff', 'grey'),
    'ico-notification-on': icon('bell', 'orange'),
    'ico-notification-off': icon('bellOff', 'grey'),
    'ico-notification-white': icon('bell', 'white'),
    'ico-reset-blue': icon('reset', 'blue'),
    'ico-reset-grey': icon('reset', 'grey'),
    'ico-reset-white': icon('reset', 'white'),
    'ico-tick-grey': icon('tick', 'grey'),
    'ico-tick-white': icon('tick', 'white'),
    'color-type-yellow-check': tag('yellow', 'black'),
    'color-type-blue-check': tag('blue'),
    'color-type-red-check': tag('red'),
    'color-type-green-check': tag('green'),
  };
}

function records() {
  // The three rating trends differ in glyph as well as in colour, so they can be told apart
  // without colour. `star-grey` is an outline without a fill, `star-yellow` a fill without a
  // stated outline. The separator is 4 wide, with its line of 2 in the middle.
  return {
    'ico-details': icon('details', 'blue'),
    'ico-details-gray': icon('details', 'grey'),
    'ico-details-white': icon('details', 'white'),
    'ico-blue_details': icon('details', 'blue'),
    'ico-night-wb': icon('moon', 'black'),
    'ico-night-wb-cn': icon('moon', 'black'),
    'ico-less-than': icon('lessThan', 'black'),
    'ico-left-bracket': icon('bracket', 'black'),
    'ico-left-bracket-white': icon('bracket', 'white'),
    'ico-swimming': icon('swim', 'blue'),
    'ico-hfr-swimming-white': icon('swim', 'white'),
    'ico-veterinary-in-race-day-white': icon('vet', 'white'),
    'ico-rating-trend-up': icon('trendUp', 'green'),
    'ico-rating-trend-avg': icon('trendLevel', 'grey'),
    'ico-rating-trend-down': icon('trendDown', 'brown'),
    'ico-tactic-front': icon('runsFirst', 'blue'),
    'ico-tactic-middle': icon('runsMidfield', 'blue'),
    'ico-tactic-rare': icon('runsLast', 'blue'),
    'ico-stat-header-sep': svg(`<path d="M2 2v20" stroke="${colours.light}" stroke-width="2"/>`, 4),
    'star-yellow': painted('star', colours.gold),
    'star-grey': painted('star', 'none', 'grey'),
  };
}

/** The five kinds of pro and con. */
function finesse() {
  // The first column names the solid files, the second the others. They differ in the last row
  // only: `finesse/trophy_solid_blue` goes with `finesse/ico-finesse-race-blue`.
  const kinds: [string, string, Glyph][] = [
    ['run', 'run', 'run'],
    ['trackwork', 'trackwork', 'stopwatch'],
    ['horse', 'horse', 'horse'],
    ['jockeyTrainer', 'jockeyTrainer', 'jockey'],
    ['trophy', 'race', 'trophy'],
  ];
  // Six files for each kind, 30 in all. The three blue ones of a kind are the same drawing under
  // three names.
  const files = kinds.flatMap(([solid, name, glyph]) => [
    [`finesse/${solid}_solid_white`, icon(glyph, 'white')],
    [`finesse/${solid}_solid_blue`, icon(glyph, 'blue')],
    [`finesse/ico-finesse-${name}-white`, icon(glyph, 'white')],
    [`finesse/ico-finesse-${name}-blue`, icon(glyph, 'blue')],
    [`finesse/finesse_${name}_blue`, icon(glyph, 'blue')],
    [`finesse/finesse_${name}_red`, icon(glyph, 'red')],
  ]);
  // Names without `finesse/` land directly in `imgs`, so `star` here becomes `imgs/star.svg`,
  // apart from the `ico-star` files of priorityMarks(). The red line is a field of 48 by 14 that
  // the stroke crosses from lower left to upper right.
  return {
    ...Object.fromEntries(files),
    'finesse/tips_solid_white': icon('tips', 'white'),
    'finesse/tips_solid_blue': icon('tips', 'blue'),
    'finesse/finesse-red-line': svg(
      `<path d="M2 10 46 4" stroke="${colours.red}" stroke-width="2" stroke-linecap="round"/>`,
      48,
      14,
    ),
    'ico-finesse-blue-heart': icon('heart', 'blue'),
    'ico-finesse-white-heart': icon('heart', 'white'),
    'ico-finesse-thumbs-down': icon('dislike', 'red'),
    'ico-heart-dark-blue': icon('heart', 'blue'),
    'ico-dislike-red': icon('dislike', 'red'),
    'ico-heart-pop-big': icon('heart', 'blue'),
    'ico-like-pop-big': icon('like', 'blue'),
    'ico-black-heart-pop-big': icon('heart', 'black'),
    'ico-dislike-pop-big': icon('dislike', 'red'),
    'ico-compare-total': icon('compare', 'blue'),
    'bg-blue': icon('dot', 'blue'),
    star: icon('star', 'orange'),
  };
}

function tips() {
  // These keys are complete paths in two folders, so they must stay out of underImgs(), which
  // would add a second folder and a second ending.
  return {
    'imgs/noTipsterIcon.svg': onDisc('person', 'grey'),
    'imgs/tipsterProfileTitleIcon.svg': icon('person', 'white'),
    'imgs/no_article.svg': icon('article', 'grey'),
    'img/common/thinkingEmoji.svg': face(2),
    'img/common/hammer-white.svg': icon('hammer', 'white'),
    'img/common/hammer-blue.svg': icon('hammer', 'blue'),
    'img/common/ico-play-green.svg': icon('playRound', 'green'),
    'img/common/ico-tipster-article.svg': icon('article', 'blue'),
    'img/common/ico-tipster-article-grey.svg': icon('article', 'grey'),
  };
}

function profits() {
  // Seven levels with four files each: a face and an arrow, both in colour and in grey. The grey
  // face is asked for with a colour name, the grey arrow with a flag.
  const levels = [0, 1, 2, 3, 4, 5, 6].flatMap((level) => [
    [`img/horse/emoji-${level}.svg`, face(level)],
    [`img/horse/emoji-${level}-grey.svg`, face(level, 'light')],
    [`img/horse/arrow-up-${level}.svg`, payArrow(level)],
    [`img/horse/arrow-up-${level}-grey.svg`, payArrow(level, true)],
  ]);
  // The neutral face is that of level 2, which tips() uses for `thinkingEmoji.svg` too.
  return { ...Object.fromEntries(levels), 'img/horse/emoji-neutral.svg': face(2) } as Record<string, string>;
}

function underImgs(drawings: Record<string, string>): Record<string, string> {
  // Names come without an ending and may contain a folder: `stat/header-fav-blue` becomes
  // `imgs/stat/header-fav-blue.svg`.
  return Object.fromEntries(Object.entries(drawings).map(([name, drawing]) => [`imgs/${name}.svg`, drawing]));
}

/*
 * Builds, once at load, the groups of signs that explain the app's icons, each sign pairing a
 * translation key with something to look at. That is either a list of pictures, a glyph or styled
 * sample texts. Two small helpers make most signs, while others are put together from the
 * constants that the rest of the app uses for marks, running styles, reactions and categories, so
 * the legend follows when those change.
 */
import { type IconName } from '#app/components/controls/icon/icon.component';
import { RUNNING_STYLES } from '#app/components/horses/enlarged-head/running-styles';
import { REACTIONS } from '#app/util/constants/alert-reactions';
import { raceMedalImages } from '#app/util/constants/display';
import { FINESSE_CATEGORIES } from '#app/util/constants/pros-and-cons-categories';
import { members, names } from '#app/util/enums/enum';
import { AlertGrade } from '#app/util/enums/pros-and-cons';
import { OrderByType } from '#app/util/enums/screens';
import { FavColor, HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { getMarkedIcon, PRIORITY_MARKS } from '#app/util/helpers/mark-icons';

/** Pictures that mean the same, and the translation key of what that is. */
export interface Sign {
  /**
   * Empty for a sign that shows a glyph or samples instead.
   */
  icons: readonly string[];
  /** Drawn in the colour of the text, in place of pictures. */
  glyph?: IconName;
  /** Figures and names as they look on the card; `text` is a translation key where it has letters. */
  samples?: readonly { text: string; look: string }[];
  meaning: string;
}

const IMGS = 'assets/imgs/';
/**
 * Takes file names with or without the ending: 'ico-image' and 'ico-image.svg' both give
 * 'assets/imgs/ico-image.svg'. Only SVG files fit, since any other name gets .svg added. Lists
 * that are used as they come, such as the medals, bypass this helper. It must stand above LEGEND,
 * which calls it while the module loads.
 */
const sign = (meaning: string, ...files: string[]): Sign => ({
  meaning,
  icons: files.map((file) => IMGS + (file.endsWith('.svg') ? file : `${file}.svg`)),
});

/**
 * Each pair is a text and its look: ['4.5', 'drop'] becomes { text: '4.5', look: 'drop' }. Several
 * pairs share one meaning.
 */
const samples = (meaning: string, ...looks: [text: string, look: string][]): Sign => ({
  meaning,
  icons: [],
  samples: looks.map(([text, look]) => ({ text, look })),
});

/**
 * One heart for each colour, in the order of the enum; a colour without an icon adds nothing.
 */
const hearts = members(FavColor).flatMap(
  ({ value }) => getMarkedIcon({ Type: HORSE_FAV_TYPE.FAV, Color: value }) ?? [],
);
/**
 * This mark must have an icon: sign() calls endsWith on it during loading, so undefined would stop
 * the whole module.
 */
const hidden = getMarkedIcon({ Type: HORSE_FAV_TYPE.HIDE })!;
/**
 * Several marks may share a meaning. The set keeps each meaning once, at its first place: marks
 * meaning a, b, a give the signs a and b, and the sign for a then collects both icons.
 */
const meanings = [...new Set(PRIORITY_MARKS.map(({ meaning }) => meaning))];

/** All that stands without words on the race card and on a horse's page, by what it speaks of. */
export const LEGEND: readonly { title: string; signs: readonly Sign[] }[] = [
  {
    title: 'legendRunner',
    signs: [
      ...meanings.map((meaning) => ({
        meaning,
        icons: PRIORITY_MARKS.filter((mark) => mark.meaning === meaning).map(({ icon }) => icon),
      })),
      sign('rowNewTrainer', 'ico-ellipse-red'),
      sign('legendRating', ...['up', 'avg', 'down'].map((trend) => `ico-rating-trend-${trend}`)),
      { icons: raceMedalImages, meaning: 'legendMedals' },
      samples('legendLeading', ['remarkPerson', 'best']),
      samples('legendGearNew', ['B1', 'gear']),
      samples('legendGearOff', ['B-', 'gear']),
    ],
  },
  {
    title: 'OrderBy_Odds',
    signs: [
      samples('oddsHotTrendNote2', ['2.8', 'favourite']),
      samples('legendDrop', ['4.5', 'drop'], ['3.5', 'dropDouble']),
      samples('legendRise', ['12', 'rise'], ['15', 'riseDouble']),
      samples('legendNewOdds', ['6.5', 'shorter'], ['7.5', 'longer']),
      sign('legendAbroad', 'win-most-recommended', 'win-recommended', 'win', 'win-not-recommended'),
    ],
  },
  {
    title: 'legendOwn',
    signs: [
      sign('legendFavourite', ...hearts),
      sign('legendHidden', hidden),
      sign('remarkAlert', 'ico-notification-on'),
      sign('legendNoteOnRuns', 'ico-note-open'),
      { icons: [], glyph: 'words', meaning: 'legendNoteWords' },
      { icons: [], glyph: 'microphone', meaning: 'legendNoteMemo' },
      { icons: [], glyph: 'bell', meaning: 'legendNoteAlert' },
      ...REACTIONS.flatMap((reaction) => (reaction ? sign(reaction.label, reaction.icon) : [])),
    ],
  },
  {
    title: 'FINESSE',
    signs: [
      sign('legendGrades', ...names(AlertGrade).map((grade) => `grade-${grade}`)),
      ...FINESSE_CATEGORIES.map(({ name, order }) =>
        sign(OrderByType[order]!, `finesse/ico-finesse-${name}-blue`),
      ),
      sign('finesseCountsDouble', 'ico-heart-dark-blue', 'ico-dislike-red'),
    ],
  },
  {
    title: 'legendForm',
    signs: [
      ...RUNNING_STYLES.map(({ icon, label }) => ({ icons: [icon], meaning: label })),
      sign('legendStars', 'star-yellow', 'star-yellow', 'star-grey'),
      sign('Swim', 'ico-swimming'),
      sign('vetNews', 'ico-ellipse-red'),
      sign('legendVet', 'ico-veterinary-in-race-day-white'),
      samples('remarkReplacement', ['R', 'reserve']),
    ],
  },
  {
    title: 'raceScore',
    signs: [
      sign('legendKeyRace', 'cup_round_Icon'),
      sign('legendSpeed', 'speed-article-icon'),
      sign('raceReplay', 'ico-video', 'ico-play-simple-black'),
      sign('runningPhoto', 'ico-image'),
      sign('legendDetails', 'ico-details'),
    ],
  },
];

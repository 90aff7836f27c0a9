/*
 * Picks the pictures and text classes that show a tipster's performance. A profit margin is looked
 * up in an ordered list of bands, which gives the arrow's name, the text class and, by its
 * position, a level from 0 to 6 used in file names. Scores choose a cap from a second ordered
 * list, and finishing positions choose a medal.
 */
import { TIPSTER_SCORE_WITH_EXPERT_CAP } from '#app/util/constants/limits';

// How well a tipster does, in pictures.

const FOLDER = 'assets/img/horse/';

/** Bands of the profit margin in percent, the best first. The last one takes the rest. */
const BANDS = [
  { holds: (margin: number) => margin > 1500, arrow: 'up-large', textClass: 5 },
  { holds: (margin: number) => margin > 800, arrow: 'up', textClass: 5 },
  { holds: (margin: number) => margin > 250, arrow: 'up', textClass: 5 },
  { holds: (margin: number) => margin >= 50, arrow: 'up-small', textClass: 4 },
  { holds: (margin: number) => margin >= 0, arrow: 'level', textClass: 3 },
  { holds: (margin: number) => margin > -100, arrow: 'down-small', textClass: 2 },
  { holds: () => true, arrow: 'down', textClass: 1 },
];

/** A margin, or the empty text where there is no figure. */
type ProfitMargin = number | '';

export function getEmojiImageUrl(profitMargin: ProfitMargin): string {
  return `${FOLDER}emoji-${profitMargin === '' ? 'neutral' : levelOf(profitMargin)}.png`;
}

export function getEmojiSvgUrl(profitMargin: ProfitMargin, isOptOut: boolean): string {
  if (profitMargin === '') return `${FOLDER}emoji-neutral.svg`;
  return `${FOLDER}emoji-${levelOf(profitMargin)}${isOptOut ? '-grey' : ''}.svg`;
}

export function getArrowImgUrl(profitMargin: ProfitMargin): string {
  return profitMargin === '' ? '' : `${FOLDER}arrow-${bandOf(profitMargin).arrow}.png`;
}

/**
 * Here the level numbers the arrow, whereas the PNG arrows go by the band's name.
 */
export function getArrowSvgUrl(profitMargin: ProfitMargin, isOptOut: boolean): string {
  return profitMargin === ''
    ? ''
    : `${FOLDER}arrow-up-${levelOf(profitMargin)}${isOptOut ? '-grey' : ''}.svg`;
}

export function getProfitMarginClass(profitMargin: ProfitMargin): string {
  // The empty text becomes 0 and so takes the class of the level band, 3.
  return `text-returnRate-${bandOf(Number(profitMargin)).textClass}`;
}

/**
 * The first entry that the score reaches wins, so the order must stay descending: 70 gives
 * '5-king', 69 gives '4-master'.
 */
const CAPS = [
  { from: 90, picture: '6-god' },
  { from: 70, picture: '5-king' },
  { from: 50, picture: '4-master' },
  { from: TIPSTER_SCORE_WITH_EXPERT_CAP, picture: '3-expert' },
  { from: -Infinity, picture: '2-amateur' },
];

/** The cap over a tipster's picture, by score. */
export function getProfileCap(tipsterScore: number, size?: string): string {
  const { picture } = CAPS.find(({ from }) => tipsterScore >= from)!;
  return `${FOLDER}pic-tag-${picture}${size === 'small' ? '-list' : ''}.png`;
}

export function getWinningIndicatorImg(position: number, isOptOut = false): string | undefined {
  return [1, 2, 3, 4].includes(position)
    ? `${FOLDER}icon-medals-${position}${isOptOut ? '-off' : ''}.svg`
    : undefined;
}

function bandOf(margin: number) {
  // The last band accepts everything, so a band is found for any margin.
  return BANDS.find(({ holds }) => holds(margin))!;
}

function levelOf(margin: number): number {
  // Counts from the worst band upwards: a margin of 300 is in the band at index 2 and gives 6 - 2
  // = 4. Adding or removing a band shifts the numbers in the file names.
  return BANDS.length - 1 - BANDS.indexOf(bandOf(margin));
}

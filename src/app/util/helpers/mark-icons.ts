import * as icons from '#app/util/constants/display';
import { AlertGrade } from '#app/util/enums/pros-and-cons';
import { ReminderColorType } from '#app/util/enums/notes';
import { FavColor, HORSE_FAV_TYPE } from '#app/util/enums/preferences';

interface Marked {
  Type?: number | null;
  Color?: number | null;
}

/** Word for each favourite colour in file names; the style class says pink where the files say red. */
const COLOUR_WORDS: Readonly<Record<number, string>> = {
  [FavColor.Yellow]: 'yellow',
  [FavColor.Pink]: 'red',
  [FavColor.Green]: 'green',
  [FavColor.Orange]: 'orange',
  [FavColor.Blue]: 'blue',
  [FavColor.Purple]: 'purple',
};

/** File name of the mark of a favourite or hidden horse; null for any other. */
export function getMarkedIcon(horse: Marked): string | null | undefined {
  return markOf(horse, 'ico-fav-s-');
}

export function getFavouriteIcon(horse: Marked): string | null | undefined {
  return markOf(horse, 'fav_small_icon_');
}

/** Style class of a favourite or hidden horse. */
export function getFavouriteType(horse: Marked): string | undefined {
  if (horse.Type === HORSE_FAV_TYPE.HIDE) return 'favourite-hide';
  if (horse.Type !== HORSE_FAV_TYPE.FAV) return '';
  const word = COLOUR_WORDS[horse.Color ?? -1];
  return word && `favourite-${word === 'red' ? 'pink' : word}`;
}

/** The same of a runner, as most rows carry the user's mark; empty without one. */
export function tintOf(runner?: { FavType?: number | null; favColor?: number | null }): string {
  return getFavouriteType({ Type: runner?.FavType, Color: runner?.favColor }) ?? '';
}

function markOf({ Type, Color }: Marked, prefix: string): string | null | undefined {
  if (Type === HORSE_FAV_TYPE.HIDE) return 'fav_small_icon_grey.svg';
  if (Type !== HORSE_FAV_TYPE.FAV) return null;
  const word = COLOUR_WORDS[Color ?? -1];
  return word && `${prefix}${word}.svg`;
}

/** Letter of a grade's picture. */
export function getGradeIcon(grade?: number | null): string {
  return AlertGrade[grade ?? AlertGrade.C] ?? 'C';
}

export function getGradeIconSmall(grade?: number | null): string {
  return grade === AlertGrade.A ? 'A_small' : getGradeIcon(grade);
}

/** Style class of a note's colour. */
export function getReminderClass(reminderColor?: number | null): string {
  const colour = reminderColor ? ReminderColorType[reminderColor] : undefined;
  return colour ? `${colour.toLowerCase()}Reminder` : '';
}

export interface PriorityIcon {
  src: string;
  display: boolean;
  id?: number;
}

/** What a horse row says of its priority marks. */
export interface PriorityMarks {
  IsChangeJockey?: number | null;
  Priority?: number | null;
  Trump?: number | null;
  Preference?: number | null;
  ClassChange?: number | null;
  Extension?: number | null;
  IsReplaced?: number | null;
  Bonus?: number | null;
}

/** The small marks of a horse row, in their order. `meaning` is a translation key. */
export const PRIORITY_MARKS: readonly {
  icon: string;
  meaning: string;
  isOn: (horse: PriorityMarks) => boolean;
}[] = [
  { icon: icons.ICO_AT, meaning: 'remarkJockey', isOn: (horse) => horse.IsChangeJockey === 1 },
  { icon: icons.ICO_STAR_SVG, meaning: 'remarkPriority', isOn: (horse) => horse.Priority === 1 },
  { icon: icons.ICO_PLUS, meaning: 'remarkTrump', isOn: (horse) => horse.Trump === 1 },
  { icon: icons.ICO_BOX2_SVG, meaning: 'remarkPreference', isOn: (horse) => horse.Preference === 2 },
  { icon: icons.ICO_BOX3_SVG, meaning: 'remarkPreference', isOn: (horse) => horse.Preference === 3 },
  { icon: icons.ICO_BOX4_SVG, meaning: 'remarkPreference', isOn: (horse) => horse.Preference === 4 },
  { icon: icons.ICO_ARROW_UP, meaning: 'remarkClassUp', isOn: (horse) => (horse.ClassChange ?? 0) >= 1 },
  { icon: icons.ICO_ARROW_DOWN, meaning: 'remarkClassDown', isOn: (horse) => (horse.ClassChange ?? 0) <= -1 },
  { icon: icons.ICO_EXTENSION, meaning: 'remarkExtension', isOn: (horse) => horse.Extension === 1 },
  { icon: icons.ICO_REPLACEH, meaning: 'remarkReplacement', isOn: (horse) => horse.IsReplaced === 1 },
  { icon: icons.ICO_BONUS, meaning: 'remarkBonus', isOn: (horse) => (horse.Bonus ?? 0) > 0 },
];

/** The picture of a mark on a tipster's pick: it tells how sure the tipster is, and whom the user likes or hides. */
export function getIconConfidence(icon: string, keyRace: number, favType: number): string {
  return icon.replace('.svg', `${confidenceOf(keyRace, favType)}.svg`);
}

function confidenceOf(keyRace: number, favType: number): string {
  if (favType === HORSE_FAV_TYPE.HIDE) return '-hide';
  if (keyRace === -1) return '-gen';
  if (keyRace !== 1) return '';
  return favType === HORSE_FAV_TYPE.FAV ? '-fullred' : '-full';
}

/** Those of a horse in columns of `count`. */
export function getHorsePriorityImageSrc(
  horse: PriorityMarks | null | undefined,
  count: number,
): PriorityIcon[][] | undefined {
  if (!horse) return undefined;
  return iconGrid(
    PRIORITY_MARKS.map(({ icon, isOn }) => [icon, isOn(horse)]),
    count,
  );
}

/** The same for rides and entries, whose rows hold the pictures themselves. */
export function processPriorityImageSrc(
  data: Partial<Record<(typeof ROW_ICONS)[number], string | null>> | null | undefined,
  count: number,
): PriorityIcon[][] | undefined {
  if (!data) return undefined;
  const marks = ROW_ICONS.map((field): [string, boolean] => [data[field] ?? '', !!data[field]]);
  return iconGrid(marks, count);
}

const ROW_ICONS = [
  'sPriorityImgSrc',
  'sPreferenceImgSrc',
  'sTrumpImgSrc',
  'sExtensionImgSrc',
  'bonusSrc',
] as const;

/** Columns of `count` icons. Of several columns the last is filled up with blanks, so that all begin at the top. */
export function setImageRowsAndColumns(images: readonly PriorityIcon[], count: number): PriorityIcon[][] {
  const columns = Math.ceil(images.length / count);
  return Array.from({ length: columns }, (_, i) => {
    const column = images.slice(i * count, (i + 1) * count);
    while (columns > 1 && column.length < count) column.push({ src: '', display: false });
    return column;
  });
}

function iconGrid(marks: readonly [src: string, isShown: boolean][], count: number): PriorityIcon[][] {
  const shown = marks
    .map(([src, display], i) => ({ src, display, id: i + 1 }))
    .filter(({ display }) => display);
  return setImageRowsAndColumns(shown, count);
}
